/*
 * Handles input that lies over other screens: copies of their buttons, a block that can be
 * switched, and a button that must be held. DummyButton lays a copy exactly over the original, and
 * Listen makes it report its key to the common callback. The copies stay until their key is used
 * again or the layer is cleared, hidden or deleted.
 */
#include "ui/common/guides/InputOverlays.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Toggle.h"
#include "ui/widgets/items/InteractiveItemButton.h"

namespace ui {

using engine::Object;
using engine::Ref;
using std::string;

REGISTER_CLASS(VornLayerDummyButton, "Zarn.Vorn.Layer.VornLayerDummyButton");
REGISTER_CLASS(VornLayerBlockUI, "Zarn.Vorn.Layer.VornLayerBlockUI");
REGISTER_CLASS(HoldButton, "Zarn.Vorn.Layer.HoldButton");

void VornLayerDummyButton::DummyButton(Object& objButton, engine::Callback<const string&> onClick,
                                       const string& pathChild, const string& keyId) {
  // All copies share this callback and read it when tapped, so a new call also changes what the
  // older ones do.
  m_OnClick = std::move(onClick);
  Ref<Object>& copy = m_DataDummyDict[keyId];
  // Each key has one copy at most; a new one replaces it.
  if (copy) copy->Destroy();
  copy = Object::Copy(&objButton, m_ButtonParent);
  // The copy has another parent, so the original's anchors would place it wrongly.
  engine::RectOf(*copy).SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  engine::RectOf(*copy).SetSize(engine::RectOf(objButton).Size());
  // The scale of the original's parents must be added for the same reason.
  const float scale = objButton.LossyScale().x / m_ButtonParent->LossyScale().x;
  // An original with a total scale of 1.5 under a parent of 0.5 gets 3, since 3 * 0.5 is 1.5
  // again. The x scale serves for all axes.
  copy->SetLocalScale(engine::Vector3::One * scale);
  copy->SetPosition(objButton.Position());
  Listen(*copy, pathChild, keyId);
}

void VornLayerDummyButton::Listen(Object& copy, const string& pathChild, const string& keyId) {
  // Without a path, the copy itself is searched. If the child is not found, only a toggle on the
  // copy can still match, as toggles are not looked for at the path.
  const Ref<Object> holder = pathChild.empty() ? Ref(&copy) : copy.Find(pathChild);
  if (const auto cell = holder ? holder->GetComponent<InteractiveItemButton>() : nullptr) {
    cell->OnPointerClickMode = [this, keyId](int) { m_OnClick(keyId); };
  } else if (const auto button = holder ? holder->GetComponent<engine::Button>() : nullptr) {
    // The copy must run nothing but the common callback, and must react even if the original is
    // disabled.
    button->OnClick = {};
    button->IsInteractable = true;
    button->OnClick.Add(this, [this, keyId] { m_OnClick(keyId); });
  } else if (const auto toggle = copy.GetComponent<engine::Toggle>()) {
    toggle->OnChange = {};
    // Outside the group, a change of the copy does not switch the other toggles.
    toggle->SetGroup(nullptr);
    toggle->OnChange.Add(this, [this, toggle, keyId](bool) {
      toggle->OnChange.RemoveAll(this);
      m_OnClick(keyId);
    });
  } else {
    engine::LogError(copy.Path() + " is neither a button nor a toggle");
  }
}

Ref<engine::RectTransform> VornLayerDummyButton::GetDummyRect(const string& keyId) const {
  const auto entry = m_DataDummyDict.find(keyId);
  // Null for an unknown key.
  return entry == m_DataDummyDict.end() ? nullptr : engine::FindRect(*entry->second);
}

void VornLayerDummyButton::ClearData() {
  m_OnClick = nullptr;
  // The map is emptied first, so nothing can find a copy that is being destroyed.
  for (const auto& [keyId, copy] : std::exchange(m_DataDummyDict, {})) copy->Destroy();
}

void VornLayerDummyButton::DialogHide() {
  ClearData();
  ZarnBaseDialog::DialogHide();
}

void VornLayerDummyButton::DialogDelete() {
  ClearData();
  ZarnBaseDialog::DialogDelete();
}

bool VornLayerBlockUI::IsBlock() const {
  return m_Block->IsActive();
}

void VornLayerBlockUI::SetIsBlock(bool isBlock) {
  m_Block->SetActive(isBlock);
}

void HoldButton::OnPointerDown(engine::PointerEvent& event) {
  IsHolding = true;
  // The event goes on from here, so the button does not keep it to itself.
  engine::Pointers::PassOn(*this, engine::HookPointerDown, &Component::OnPointerDown, event);
}

void HoldButton::OnPointerUp(engine::PointerEvent& event) {
  IsHolding = false;
  engine::Pointers::PassOn(*this, engine::HookPointerUp, &Component::OnPointerUp, event);
}

void HoldButton::OnUpdate() {
  // Letting go resets the time, so the button must be held without a break.
  m_Timer = IsHolding ? m_Timer + engine::Time::Delta() : 0;
  // Shows the progress: 0.5 of 2 seconds fills a quarter.
  m_FillImage->SetFillAmount(engine::InverseLerp(0, m_HoldTime, m_Timer));
  if (!IsHolding || m_Timer < m_HoldTime) return;
  // Reports one press only once, even if the finger stays down; the next update empties the
  // picture.
  IsHolding = false;
  OnPointerHold();
}

}  // namespace ui
