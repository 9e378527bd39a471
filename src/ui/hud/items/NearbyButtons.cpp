/*
 * Ties one on-screen button to one object on the map. SetOnOpen stores the object with its action,
 * IsNearer lets a caller decide whether another object should take its place, and Open runs the
 * action on the stored object.
 */
#include "ui/hud/items/NearbyButtons.h"

#include <utility>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/ObjectManager.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/client/spawns/VornSpawnObject.h"
#include "engine/reflect/Describe.h"

namespace ui {

REGISTER_CLASS(NearbyButton, "Zarn.Vorn.Layer.NearbyButton");
REGISTER_CLASS(VornLayerSearchItem, "Zarn.Vorn.Layer.VornLayerSearchItem");
REGISTER_CLASS(VornLayerShopButton, "Zarn.Vorn.Layer.VornLayerShopButton");

void NearbyButton::SetOnOpen(battle::client::VornSpawnObject& thing, Action action) {
  m_Thing = &thing;
  m_Action = std::move(action);
}

bool NearbyButton::IsNearer(const battle::client::VornSpawnObject& thing) const {
  // Without a current object, any candidate wins. An equal distance does not, so the button keeps
  // what it has.
  if (!m_Thing) return true;
  const auto distanceTo = [own = battle::LocalCharacter()->Position()](const auto& other) {
    return Distance(other.GetObject().Position(), own);
  };
  return distanceTo(thing) < distanceTo(*m_Thing);
}

void NearbyButton::OnCreate() {
  ZarnBaseDialog::OnCreate();
  m_Button = GetObject().GetComponentInChildren<engine::Button>(true);
}

void NearbyButton::OnUpdate() {
  // Checked on every update, because the character's state can change while the button is visible.
  m_Button->IsInteractable = battle::ObjectManager::CanAct(battle::LocalCharacter());
}

void NearbyButton::Open() {
  // The object can vanish or lose its data between SetOnOpen and the tap.
  if (m_Thing && m_Thing->Data()) m_Action(*m_Thing);
}

}  // namespace ui
