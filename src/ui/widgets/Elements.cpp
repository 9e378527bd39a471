/*
 * Sets texts, pictures and bars on elements that a template may omit; a missing element is
 * ignored.
 */
#include "ui/widgets/Elements.h"

#include "engine/graphics/Texture.h"
#include "engine/math/Mathf.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace ui {

using engine::Clamp01;
using engine::Image;
using engine::Object;
using engine::Ref;
using engine::Shared;
using engine::Sprite;

void SetText(const engine::Ref<engine::Label>& label, std::string_view text) {
  if (label) label->Text = text;
}

void ShowSprite(const Ref<Image>& image, const Shared<Sprite>& sprite) {
  if (!image) return;
  image->Sprite = sprite;
  SetShown(image, bool(sprite));
}

void SetBarRatio(const Ref<Object>& bar, float ratio) {
  // A ratio of 1.3 is drawn as 1 and -0.2 as 0, so the bar is never longer than full or mirrored.
  if (bar) bar->SetLocalScale({Clamp01(ratio), 1, 1});
}

}  // namespace ui
