/*
 * Fills a name plate and keeps it over its player. ShowPlayer sets the contents once, while
 * SetScreen runs in each late update and projects two world points onto the screen.
 */
#include "ui/hud/result/UIField.h"

#include <string>

#include "engine/core/Object.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/PlayerText.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"

namespace ui {

using engine::Format;
using engine::Object;
using engine::RectOf;
using engine::Shared;
using engine::Sprite;
using engine::Vector2;

REGISTER_CLASS(UIField, "Zarn.Vorn.Widget.UIField");

void UIField::ShowPlayer(bool isMvp, const Shared<Sprite>& classSprite, int lvl,
                         const std::string& name, int32_t userId) {
  // The ui:: prefix is needed because the member SetShown hides the free function of the same
  // name.
  ui::SetShown(Mvp, isMvp);
  ui::SetShown(MvpEffect, isMvp);
  ShowSprite(ClassIcon, classSprite);
  Lvl->Text = Format("Lv {0}\n{1}", lvl, engine::SafeName(name));
  UID = userId;
}

void UIField::SetShown(bool isShown) {
  Root->SetActive(isShown);
}

void UIField::SetScreen() {
  const auto follow = [this](Object& element, const Object& point) {
    // Viewport coordinates run from 0 to 1 across the view, as anchors do across their parent.
    // Equal minimum and maximum anchors pin the element to that point.
    const Vector2 seen = Camera->WorldToViewport(point.Position()).XY();
    RectOf(element).SetAnchors(seen, seen);
  };
  follow(*Mvp, *MvpWorldPoint);
  follow(*NameGroup, *NameGroupPoint);
}

}  // namespace ui
