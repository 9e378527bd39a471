/*
 * Sizes one picture of a slide show to the width of its canvas, both when it gets new content and
 * when it is enabled.
 */
#include "ui/common/VornSlideShowContent.h"

#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

namespace ui {

REGISTER_CLASS(VornSlideShowContent, "Zarn.Vorn.Layer.VornSlideShowContent");

void VornSlideShowContent::ScrollCellContent(const engine::Shared<engine::Asset>& content) {
  m_Image->Sprite = content.As<engine::Sprite>();
  // With another scale, the size set by Fit would not match the screen.
  GetObject().SetLocalScale({1, 1, 1});
  Fit();
}

void VornSlideShowContent::Fit() {
  const engine::Ref<engine::Canvas> canvas = GetObject().GetComponentInParent<engine::Canvas>(true);
  if (!canvas) return;
  const engine::RectTransform& screen = engine::RectOf(canvas->GetObject());
  const engine::Vector2 picture = m_Image->NaturalSize();
  // On a screen 1080 wide, a picture of 1600 x 900 becomes 607.5 high. A picture without width
  // takes the height of the screen, which avoids a division by zero.
  const float height = picture.x > 0 ? screen.Width() * picture.y / picture.x : screen.Height();
  engine::RectOf(GetObject()).SetSize({screen.Width(), height});
}

}  // namespace ui
