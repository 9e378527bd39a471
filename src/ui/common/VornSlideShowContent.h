#pragma once

#include "engine/ui/LoopingScroller.h"

namespace engine {
class Image;
}

namespace ui {

// A picture of a slide show. It is as wide as the screen, and keeps its proportions.
class VornSlideShowContent : public engine::LoopingCell {
 public:
  void ScrollCellContent(const engine::Shared<engine::Asset>& content) override;
  void OnEnable() override { Fit(); }

  FIELDS(BASE(LoopingCell), m_Image)

 private:
  void Fit();

  engine::Ref<engine::Image> m_Image;
};

}  // namespace ui
