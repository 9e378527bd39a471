#pragma once

#include <vector>

#include "framework/layers/ZarnBaseDialog.h"
#include "ui/common/guides/GuideCategory.h"

namespace engine {
class PageScroller;
}

namespace ui {

class BannerBox;
class PagePoint;

// Explains the game to new players on a few pages, which are taken from the screen guide.
class VornLayerHowToPlay : public framework::ZarnBaseDialog {
 public:
  void OnCloseWindowPointerUp();
  // Always starts with the first page.
  void DialogShow() override;

  FIELDS(BASE(ZarnBaseDialog), m_Topics, m_PageTemplate, m_Pager, m_PagePoint, m_LeftArrow,
         m_RightArrow)
  OPERATIONS(&VornLayerHowToPlay::OnCloseWindowPointerUp)

 private:
  void MakePages();
  void OnPage(int page);
  static void Fill(engine::Ref<BannerBox> page, GuideSubCategory topic);

  std::vector<GuideSubCategory> m_Topics;
  engine::Ref<engine::Object> m_PageTemplate;
  engine::Ref<engine::PageScroller> m_Pager;
  engine::Ref<PagePoint> m_PagePoint;
  engine::Ref<engine::Object> m_LeftArrow;
  engine::Ref<engine::Object> m_RightArrow;
};

}  // namespace ui
