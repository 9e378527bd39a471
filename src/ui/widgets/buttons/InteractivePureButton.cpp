/*
 * Forwards the click of the engine button on the same object to one replaceable callback. The
 * handler from OnCreate reads m_OnPointerClick when the click comes, so the callback can be set
 * before or after creation.
 */
#include "ui/widgets/buttons/InteractivePureButton.h"

#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

namespace ui {

using engine::Image;
using engine::Ref;

REGISTER_CLASS(InteractivePureButton, "Zarn.Vorn.Widget.InteractivePureButton");

void InteractivePureButton::OnCreate() {
  const Ref<engine::Button> button = EngineButton();
  if (!button) return;
  // Drops the handlers added before creation. Those added later stay beside this one.
  button->OnClick.Clear();
  button->OnClick.Add(this, [this] { m_OnPointerClick(); });
}

void InteractivePureButton::UnsetCallback() {
  m_OnPointerClick = nullptr;
  if (const Ref<engine::Button> button = EngineButton()) button->OnClick.Clear();
}

bool InteractivePureButton::Interactable() const {
  const Ref<engine::Button> button = EngineButton();
  return button && button->IsInteractable;
}

void InteractivePureButton::SetInteractable(bool isInteractable) {
  if (const Ref<engine::Button> button = EngineButton()) button->IsInteractable = isInteractable;
}

void InteractivePureButton::Active(bool isActive) {
  // Changes the image alone: Interactable() keeps its value.
  if (const Ref<Image> image = GetObject().GetComponent<Image>()) image->TakesTouches = isActive;
}

Ref<engine::Button> InteractivePureButton::EngineButton() const {
  return GetObject().GetComponent<engine::Button>();
}

}  // namespace ui
