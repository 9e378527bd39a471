#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Image;
}

namespace ui {

// A picture for the profile. The selected one has a mark.
class ProfileUI : public engine::Component {
 public:
  engine::Ref<engine::Image> m_Image;

  void ChangeImage(bool isSelected);

  FIELDS(m_Image, m_SelectedUI)
  OPERATIONS(&ProfileUI::ChangeImage)

 private:
  engine::Ref<engine::Image> m_SelectedUI;
};

}  // namespace ui
