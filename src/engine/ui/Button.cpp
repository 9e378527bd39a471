/*
 * Completes a button with a default shape and a caption label where these are missing, and raises
 * OnClick for a click unless the button is disabled or ignores it as hurried.
 */
#include "engine/ui/Button.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Theme.h"
#include "engine/ui/WidgetParts.h"

namespace engine {

REGISTER_CLASS(Button, "Engine.Button");

void Button::OnCreate() {
  if (!HasGraphic(GetObject())) AddShape(GetObject(), "Button");
  // With an empty caption, an existing label keeps its text.
  if (!Caption.empty()) SetCaption(Caption);
}

void Button::SetCaption(std::string caption) {
  // The parameter is a copy, so OnCreate can pass Caption itself.
  Caption = std::move(caption);
  Ref<Label> label = GetObject().GetComponentInChildren<Label>(true);
  // A label that already exists keeps its style; only its text changes.
  if (!label) {
    label = &AddLabel(GetObject(), "Caption", "");
    label->Color = Theme::Current().ButtonText;
    label->IsBold = true;
    label->Overflow = TextOverflow::Ellipsis;
    label->MinFontSize = label->FontSize * 0.6f;
    label->GetRectTransform().SetOffsetMin({10, 6});  // above the lower rim of the shape
    label->GetRectTransform().SetOffsetMax({-10, 0});
  }
  label->Text = Caption;
}

void Button::OnPointerClick(PointerEvent&) {
  if (IgnoresHurriedClicks && Pointers::Current().IsHurried()) return;
  if (CanInteract()) OnClick();
}

}  // namespace engine
