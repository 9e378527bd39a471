/*
 * Turns the server's rescue and item-use messages into the timed interaction on the controls HUD,
 * and records in the target's RescuerDict who is busy with it. Both kinds of start meet in
 * StartInteract, which enters the acting user there. A cancel takes that entry out again, while a
 * finished rescue raises OnRescued and ends in ApplyRescue. Characters are looked up anew for each
 * message, and actor and target are handled apart because either may be out of view.
 */
#include "battleground/Interactions.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/client/BattleLink.h"
#include "battleground/hud/ControlsHud.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "net/protocol/inventory/MatchInventoryRecords.h"
#include "ui/hud/controls/VornLayerInteract.h"

namespace battleground {

using battle::CharacterRef;
using battle::FindCharacter;
using battle::client::Listen;

Interactions::Interactions(ControlsHud& controls) : m_Controls(controls) {
  using net::Gameplay::Manager;
  using Id = net::Gameplay::MessageId;
  Listen<Manager>(Id::StartRescueBroadcast, this, &Interactions::OnStartRescueBroadcast);
  Listen<Manager>(Id::FinishRescueBroadcast, this, &Interactions::OnRescueBroadcast);
  Listen<Manager>(Id::CancelInteractBroadcast, this, &Interactions::OnCancelInteractBroadcast);
  Listen<net::Inventory::ClientManager>(net::Inventory::MessageId::StartUseItemBroadcast, this,
                                        &Interactions::OnInventoryStartUseItemBroadcast);
}

void Interactions::OnStartRescueBroadcast(const net::StartRescueBroadcast& record) {
  StartInteract(record.RescuerUid, record.TargetUid, record.Time, data::AnimationType::Interact);
}

void Interactions::OnInventoryStartUseItemBroadcast(const net::StartUseItemBroadcast& record) {
  StartInteract(record.UserId, record.TargetUid, record.DelayTime, data::AnimationType::UseItemEat);
}

void Interactions::StartInteract(int32_t userId, int32_t targetUid, float seconds,
                                 data::AnimationType animation) {
  if (const CharacterRef actor = FindCharacter(userId))
    m_Controls.LayerInteract()->StartInteract(actor, seconds, animation);
  if (const CharacterRef target = FindCharacter(targetUid))
    target->ActorStatistics().RescuerDict.insert(userId);
}

void Interactions::OnRescueBroadcast(const net::FinishRescueBroadcast& record) {
  // Raised before the lookup, so listeners hear of the rescue even if the target has no character
  // here.
  OnRescued(record.TargetUid);
  const CharacterRef target = FindCharacter(record.TargetUid);
  if (!target) return;
  const CharacterRef rescuer = FindCharacter(record.RescuerUid);
  if (rescuer) Interrupt(rescuer);
  // If the rescuer is out of view, ApplyRescue gets a null reference and only the interrupt is
  // left out.
  target->ApplyRescue(rescuer, 0);
}

void Interactions::OnCancelInteractBroadcast(const net::CancelInteractBroadcast& record) {
  if (const CharacterRef actor = FindCharacter(record.Uid)) {
    Interrupt(actor);
    actor->RecheckTriggerRewards();
  }
  if (const CharacterRef target = FindCharacter(record.TargetUid))
    target->ActorStatistics().RescuerDict.erase(record.Uid);
}

void Interactions::Forget() {
  // A call while there is no layer does nothing.
  if (m_Controls.LayerInteract()) m_Controls.LayerInteract()->Interrupt(nullptr, true);
}

// The actor must not be null, because it is dereferenced to find out whether it is the local
// character. Both callers test it first.
void Interactions::Interrupt(CharacterRef actor) {
  m_Controls.LayerInteract()->Interrupt(actor, battle::IsLocalCharacter(*actor));
}

}  // namespace battleground
