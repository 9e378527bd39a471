/*
 * Points the player at controls by showing a copy of each and an arrow on two overlay screens.
 * Control finds the part of an element that can be pressed, and presses it or listens to it. The
 * caller awaits Open, then calls Show and perhaps ShowTip, awaits Hold, and calls Clear. Hold also
 * returns when a control has moved or gone, so the caller must check why it ended and may find and
 * show the controls again. What is shown is kept in m_Shown by key, which the methods share.
 */
#include "tutorial/tour/Spotlight.h"

#include <set>

#include "data/localize/LocalizeSystem.h"
#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Toggle.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "ui/widgets/items/InteractiveItemButton.h"

namespace tutorial {

using engine::Button;
using engine::Toggle;
using framework::ZarnDialogSystem;
using framework::ZarnFramework;
using ui::InteractiveItemButton;

REGISTER_RECORD(DataNPCTip);

namespace {

constexpr const char* PopUps[] = {"Prefab/Layer/CommunityHall/VornLayerRankedUp",
                                  "Prefab/Layer/CommunityHall/VornLayerLevelUp",
                                  "Prefab/Layer/CommunityHall/VornLayerGetItem"};

// The number of enabled images serves as a cheap sign that an element's look has changed since it
// was copied.
std::ptrdiff_t CountPictures(const engine::Object& element) {
  return std::ranges::count_if(element.GetComponentsInChildren<engine::Image>(),
                               [](const auto& image) { return image->IsEnabled(); });
}

}  // namespace

bool IsPopUpOpen() {
  const auto screens = ZarnFramework::GetSystem<ZarnDialogSystem>();
  return std::ranges::any_of(PopUps, [&](const char* path) {
    const auto popUp = screens->FindTypeFirst(path);
    return popUp && popUp->IsVisible();
  });
}

Control::Control(const engine::Ref<engine::Object>& element, const std::string& childPath)
    : m_Element(element), m_ChildPath(childPath) {
  if (element) m_Holder = childPath.empty() ? element : element->Find(childPath);
  const bool isButton = m_Holder && (m_Holder->GetComponent<Button>() ||
                                     m_Holder->GetComponent<InteractiveItemButton>());
  // If the child has neither kind of button, a toggle on the element itself is used, not one on
  // the child. Without that the control counts as false.
  if (m_Holder && !isButton) m_Holder = element->GetComponent<Toggle>() ? element : nullptr;
}

Control::operator bool() const {
  return m_Element && m_Holder && m_Element->IsActiveInScene();
}

// Needs a control that tests true, as there must be a holder. A holder without a Selectable counts
// as ready.
bool Control::CanInteract() const {
  const auto selectable = m_Holder->GetComponent<engine::Selectable>();
  return !selectable || selectable->CanInteract();
}

void Control::Press() const {
  // The item button is tried before the plain one, so it wins if the holder has both. Listen keeps
  // the same order.
  if (const auto cell = m_Holder->GetComponent<InteractiveItemButton>()) {
    cell->OnPointerClickMode(cell->Index());
  } else if (const auto button = m_Holder->GetComponent<Button>()) {
    // Not during the player's own click, which may be too hurried to pay for something.
    engine::Application::Current().Post([button] {
      // The click runs later, when the button may have been deleted.
      if (button) button->Click();
    });
  } else {
    // Pressing never switches a toggle off; one that is on stays on.
    m_Holder->GetComponent<Toggle>()->SetOn(true);
  }
}

void Control::Listen(engine::Tracked& owner, engine::Callback<> onPress) const {
  if (const auto cell = m_Holder->GetComponent<InteractiveItemButton>()) {
    cell->OnPointerClickMode = [cell, onPress, own = cell->OnPointerClickMode,
                                listener = engine::Ref(&owner)](int index) {
      cell->OnPointerClickMode = own;
      own(index);
      if (listener) onPress();
    };
  } else if (const auto button = m_Holder->GetComponent<Button>()) {
    button->OnClick.Add(&owner, [button, &owner, onPress] {
      button->OnClick.RemoveAll(&owner);
      onPress();
    });
  } else {
    const auto toggle = m_Holder->GetComponent<Toggle>();
    // Any change counts as a press, whichever way the toggle goes.
    toggle->OnChange.Add(&owner, [toggle, &owner, onPress](bool) {
      toggle->OnChange.RemoveAll(&owner);
      onPress();
    });
  }
}

engine::Routine Spotlight::Open() const {
  // HasCome also turns true when a screen could not be created, so this does not wait for ever.
  // Show and ShowTip then do nothing.
  co_await m_Copies.HasCome();
  co_await m_Guide.HasCome();
  if (m_Guide) m_Guide->Init();
}

void Spotlight::Show(const std::string& key, const Control& control,
                     ui::TypeArrowPoint arrowPoint) {
  if (!m_Copies || !m_Guide) return;
  // Records the place and the picture count that IsStale and RenewCopies compare with later. The
  // whole entry is replaced, tip included, so ShowTip has to follow Show.
  m_Shown[key] = {control, control.Element().Position(), CountPictures(control.Element())};
  m_Copies->DummyButton(control.Element(), OnPress, control.ChildPath(), key);
  m_Guide->CallArrowFocus(arrowPoint, engine::RectOf(control.Element()), key);
}

void Spotlight::ShowTip(const std::string& key, const DataNPCTip& tip) {
  if (!m_Copies || !m_Guide) return;
  // A point of (0, 0) leaves the tip without a copy to stand by, and no tip is stored. With (120,
  // 0) it is placed by the copy's rectangle, and its address is kept, so the tip must live until
  // Clear.
  const bool isAtHome = tip.PointX == 0 && tip.PointY == 0;
  m_Shown[key].Tip = isAtHome ? nullptr : &tip;
  m_Guide->CallNPCTipsDialog(
      data::LocalizeSystem::Get(tip.HeaderKey, engine::EnumText(tip.NpcName)),
      data::LocalizeSystem::Get(tip.DialogKey, tip.DialogDefault), tip.NpcName, 0, nullptr,
      {tip.PointX, tip.PointY}, isAtHome ? nullptr : m_Copies->GetDummyRect(key));
}

engine::Routine Spotlight::Hold(std::function<bool()> isOver) {
  const auto screens = ZarnFramework::GetSystem<ZarnDialogSystem>();
  std::set<std::string> raised;  // the pop-ups that are open
  // An open pop-up keeps this going even if isOver is true, so the caller goes on only after it
  // has closed. A stale control ends it regardless.
  while (!(raised.empty() && isOver()) && !IsStale()) {
    RenewCopies();
    for (const std::string path : PopUps) {
      const auto popUp = screens->FindTypeFirst(path);
      if (!popUp || !popUp->IsVisible()) {
        raised.erase(path);
      } else if (raised.insert(path).second) {
        // Insert succeeds only in the first frame of a pop-up's opening, so the order is changed
        // once for each opening.
        screens->CommandChangeSort(path, popUp->DialogSort());
      }
    }
    co_await engine::NextFrame();
  }
}

bool Spotlight::IsStale() const {
  return std::ranges::any_of(m_Shown, [](const auto& entry) {
    const Shown& shown = entry.second;
    // The places are compared exactly, so even a small move makes the whole set stale.
    return !shown.Target || shown.Target.Element().Position() != shown.Place;
  });
}

void Spotlight::RenewCopies() {
  // Uses the elements without a check. Hold calls it only after IsStale has found each target
  // still there.
  for (auto& [key, shown] : m_Shown) {
    engine::Object& element = shown.Target.Element();
    // The new count is stored at once: going from 3 to 4 renews the copy in this frame, and the
    // next frame finds 4 and 4.
    const auto before = std::exchange(shown.Pictures, CountPictures(element));
    if (shown.Pictures == before || !m_Copies || !m_Guide) continue;
    // The tip was placed by the old copy, so it is closed first and shown again beside the new
    // one.
    if (shown.Tip != nullptr) m_Guide->CloseNPCTipsDialog();
    m_Copies->DummyButton(element, OnPress, shown.Target.ChildPath(), key);
    if (shown.Tip != nullptr) ShowTip(key, *shown.Tip);
  }
}

void Spotlight::Clear() {
  // The overlay screens themselves stay, so Show can be called again without another Open.
  m_Shown.clear();
  if (m_Guide) m_Guide->CloseAllDialog();
  if (m_Copies) m_Copies->ClearData();
}

}  // namespace tutorial
