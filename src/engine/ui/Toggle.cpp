/*
 * Keeps a toggle's value, its mark and its group in step. Clicks and the public setters meet in
 * Set, which applies the group's rule, stores the value, shows the mark, turns the others off and
 * raises the event last. OnEnable enters the toggle in its group's list and OnDisable takes it out
 * again.
 */
#include "engine/ui/Toggle.h"

#include <algorithm>

#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Polyline.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ToggleGroup.h"
#include "engine/ui/WidgetParts.h"

namespace engine {

REGISTER_CLASS(Toggle, "Engine.Toggle");

namespace {

constexpr float BoxSize = 40;

}  // namespace

void Toggle::SetGroup(Ref<ToggleGroup> group) {
  // A running toggle leaves the old list before m_Group changes, then joins the new group under
  // the same rules as one that has just appeared.
  const bool isRunning = IsActiveAndEnabled();
  if (isRunning) OnDisable();
  m_Group = group;
  if (isRunning) OnEnable();
}

void Toggle::OnCreate() {
  if (!HasGraphic(GetObject())) {
    GetObject().AddComponent<Image>()->Color = Color::Clear;  // the caption can be tapped too
    RectTransform& box = AddPart(GetObject(), "Box");
    box.SetAnchors({0, 0.5f}, {0, 0.5f});
    box.SetPivot({0, 0.5f});
    box.SetSize({BoxSize, BoxSize});
    Target = &AddShape(box.GetObject(), "Field");
    Mark = &AddPart(box.GetObject(), "Mark").GetObject();
    AddShape(*Mark, "Check");
    AddTick(*Mark, "Tick", BoxSize * 0.6f);
    Label& label = AddLabel(GetObject(), "Caption", Caption);
    label.Alignment = Alignment::Left;
    // The caption starts right of the box: 40 units plus a gap of 12 makes 52.
    label.GetRectTransform().SetOffsetMin({BoxSize + 12, 0});
  }
  ShowMark();
}

void Toggle::OnEnable() {
  if (!m_Group) return;
  m_Group->m_Toggles.push_back(this);
  if (!m_IsOn) return;
  const Ref<Toggle> latest = m_Group->m_Latest;
  // The newcomer stays on unless another toggle that is still on was switched on later. In that
  // case it goes off itself.
  if (!latest || latest == this || !latest->IsOn()) return m_Group->SwitchOffOthers(*this, true);
  m_IsOn = false;
  ShowMark();
  OnChange(false);
}

void Toggle::OnDisable() {
  Selectable::OnDisable();
  if (m_Group) std::erase(m_Group->m_Toggles, Ref<Toggle>(this));
}

void Toggle::OnPointerClick(PointerEvent&) {
  if (CanInteract()) SetOn(!m_IsOn);
}

void Toggle::Set(bool isOn, bool tells) {
  if (m_IsOn == isOn) return;
  // An inactive toggle is not bound by the group, but m_Latest below still remembers it for
  // OnEnable.
  const Ref<ToggleGroup> group = IsActiveAndEnabled() ? m_Group : nullptr;
  if (group && !isOn && !group->AllowsAllOff && group->Active() == this) {
    const auto isOther = [this](const Ref<Toggle>& toggle) {
      return toggle && toggle->IsOn() && !(toggle == this);
    };
    const std::vector<Ref<Toggle>>& toggles = group->Toggles();
    if (std::none_of(toggles.begin(), toggles.end(), isOther)) return;
  }
  // Stored before the others are switched off: their own call of Set must find this toggle on, or
  // the rule above would keep them on.
  m_IsOn = isOn;
  ShowMark();
  if (m_Group && isOn) m_Group->m_Latest = this;
  if (group && isOn) group->SwitchOffOthers(*this, true);
  // A handler of another toggle in the group may have switched this one again.
  if (tells && m_IsOn == isOn) OnChange(isOn);
}

void Toggle::ShowMark() {
  if (Mark) Mark->SetActive(m_IsOn);
}

}  // namespace engine
