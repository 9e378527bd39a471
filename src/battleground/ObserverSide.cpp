/*
 * Runs a match for a user who only watches. A player is first chosen, by a click or automatically,
 * and requested from the server; m_ChosenId holds that request. When the answer arrives,
 * OnLoadActorInObserverMode rebuilds the shown characters around this player and stores his id as
 * CurrentObserverId, so the two ids differ while an answer is pending. The other handlers keep the
 * user cache and the observer panel up to date, and those that need characters wait until
 * m_CanBuild is set.
 */
#include "battleground/ObserverSide.h"

#include <utility>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/BattleTypes.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/client/BattleLink.h"
#include "battle/client/world/ShownActors.h"
#include "battleground/ActorEffects.h"
#include "battleground/MatchSession.h"
#include "battleground/MatchState.h"
#include "battleground/PlayerRecords.h"
#include "battleground/hud/HudVisibility.h"
#include "data/cache/VornUserCache.h"
#include "framework/actor/ZarnCharacterType.h"
#include "framework/core/ZarnFramework.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "net/protocol/gameplay/SkillRecords.h"
#include "net/protocol/inventory/MatchInventoryRecords.h"
#include "net/protocol/player/UserFullDetail.h"
#include "ui/hud/notices/KillNames.h"
#include "ui/hud/notices/VornLayerKillAnnouncement.h"
#include "ui/hud/party/ObserverPlayer.h"
#include "ui/hud/party/VornLayerObserver.h"

namespace battleground {

using battle::CharacterRef;
using battle::client::Listen;
using framework::ZarnCharacterType;
using net::eActorType;
using ui::VornLayerObserver;

namespace {

battle::client::ShownActors& Shown() {
  return *framework::ZarnFramework::GetSystem<battle::client::ShownActors>();
}

}  // namespace

ObserverSide::ObserverSide(MatchSession& session) : m_Session(session) {
  using net::Gameplay::Manager;
  using Id = net::Gameplay::MessageId;
  // The answer to a Spectate command has the same record type as the broadcast for a new player,
  // but it gets its own handler because it replaces the watched character.
  Listen<Manager>(Id::SpectatorResponse, this, &ObserverSide::OnLoadActorInObserverMode);
  Listen<Manager>(Id::RegisterBroadcast, this, &ObserverSide::OnRegisterBroadcast);
  Listen<Manager>(Id::PartyInfoBroadcast, this, &ObserverSide::OnPartyInfoBroadcast);
  Listen<Manager>(Id::UserLeaveBroadcast, this, &ObserverSide::OnUserLeaveBroadcast);
  Listen<Manager>(Id::KillBroadcast, this, &ObserverSide::OnKillBroadcast);
  Listen<net::Inventory::ClientManager>(net::Inventory::MessageId::PickupCurrencyResponse, this,
                                        &ObserverSide::OnInventoryPickupCurrencyResponse);

  // -1 means that nobody is watched yet.
  data::UserCache()->CurrentObserverId = -1;
  session.Visibility.Set(Observing, true);
  session.Entry.OnRegistered.Add(this, [this](const net::RegisterResponse& response) {
    m_LayerObserver->SetObserverCount(response.ObserverNumber);
  });
  session.Entry.OnLoadCharacterEquipment.Add(this, &ObserverSide::LoadCharacterEquipment);
  // Departures reported by the entry take the same path as those broadcast by the server.
  session.Entry.OnUserLeft.Add(this, &ObserverSide::OnUserLeaveBroadcast);
  session.Entry.OnRejoined.Add(this, &ObserverSide::UpdateGame);
  session.Characters.OnLoaded.Add(this, &ObserverSide::OnCharacterLoaded);
  // BindPanel sets m_LayerObserver, which the handlers use without a check, so the panel must be
  // bound before the first record is handled.
  session.Screens.Add("BattleGround/VornLayerObserver", framework::Hidden, *this,
                      &ObserverSide::BindPanel);
}

void ObserverSide::BindPanel(VornLayerObserver& panel) {
  m_LayerObserver = &panel;
  panel.PrepareObserver();
  panel.PrepareNextPlayerObserver({this, &ObserverSide::OnClickChangeTargetMemberObserver});
  battle::CombatSystem& combat = battle::CombatSystem::I();
  // The panel itself is the owner of these handlers, not this object, as the calls go straight to
  // it.
  combat.OnUpdateHitinObserver.Add(&panel, &VornLayerObserver::OnHitPointChange);
  combat.OnUpdateLevelInObserver.Add(&panel, &VornLayerObserver::OnCurrentLevelChange);
  m_Session.Interact.OnRescued.Add(&panel, &VornLayerObserver::OnRescueFinish);
  m_Session.Characters.OnClassChangedOutOfView.Add(&panel, &VornLayerObserver::OnClassChange);
  m_Session.Visibility.ShowUnless(panel, OutOfMatch | FullMapOpen);
}

void ObserverSide::LoadCharacterEquipment(const net::RegisterResponse& response) {
  // Set before the players are listed, because List may already request one, and
  // OnLoadActorInObserverMode drops the answer while this is false.
  m_CanBuild = true;
  for (const auto& player : response.AnotherUserFullDetails) List(*player);
}

// The new connection does not watch anybody yet.
void ObserverSide::UpdateGame(const net::RegisterResponse& response) {
  for (const auto& player : response.AnotherUserFullDetails) List(*player);
  // The request is sent directly, since OnClickChangeTargetMemberObserver would refuse a player
  // who is already chosen. For player 7 it sends 7 both as the new and as the previous one.
  if (m_ChosenId >= 0) m_Session.Commands.Spectate(m_ChosenId, m_ChosenId);
}

void ObserverSide::List(const net::UserFullDetail& player) {
  m_LayerObserver->AddItem(player);
  // The first living player is chosen automatically. If 4 is dead and 7 and 9 are alive, 4 is
  // refused and m_ChosenId stays -1, 7 is requested, and 9 is just added to the panel.
  if (m_ChosenId < 0)
    OnClickChangeTargetMemberObserver(m_LayerObserver->FindRow(player.Data->UserId));
}

void ObserverSide::OnCharacterLoaded(battle::VornActorCharacter& actor) {
  // The row has to exist before FindRow can return it for the character to be attached.
  m_LayerObserver->AddItem(*actor.UserDetail);
  m_LayerObserver->FindRow(actor.UID())->Follow(&actor);
}

void ObserverSide::OnClickChangeTargetMemberObserver(engine::Ref<ui::ObserverPlayer> row) {
  // A missing row, the player already chosen and dead players are ignored, which leaves the
  // current choice as it is.
  if (!row || row->UserId == m_ChosenId || !row->IsAlive()) return;
  // Stores the new choice and passes the old one along: a change from 7 to 9 sends 9 and 7. The
  // first choice sends -1 as the previous player.
  m_Session.Commands.Spectate(row->UserId, std::exchange(m_ChosenId, row->UserId));
}

void ObserverSide::OnLoadActorInObserverMode(const net::RegisterBroadcast& record) {
  // RememberNewcomer comes last because it writes to the user cache; nothing is stored if the map
  // is not ready or the match is over.
  if (!m_CanBuild || MatchState::IsOver() || !RememberNewcomer(record)) return;
  const engine::Shared<net::UserFullDetail>& watched = record.UserFullDetail;
  const int32_t userId = watched->Data->UserId;
  data::VornUserCache& cache = *data::UserCache();
  // The server sends everybody whom this player sees next.
  Shown().RemoveAll();
  // The old character has just been removed, so the cache must not keep pointing to him.
  cache.CurrentCharacter = nullptr;
  cache.CurrentObserverId = userId;
  // From here on the cache's own record is that of the watched player. The user of this device is
  // found in State.myDetail instead. Both this and the id are set before the character is created
  // as Self.
  cache.SetFullDetail(watched);
  Shown().CreateActorCommand(watched, ZarnCharacterType::Self);
  m_LayerObserver->SetObserverCount(record.ObserverNumber);
  m_LayerObserver->SpectatorBar(m_LayerObserver->FindRow(userId));
  m_LayerObserver->OnCurrentMoneyChange(userId, watched->Inventory->Currency);
}

void ObserverSide::OnRegisterBroadcast(const net::RegisterBroadcast& record) {
  // The record is stored even while m_CanBuild is false; only the listing further down waits for
  // the map.
  if (MatchState::IsOver() || !data::UserCache()->FullDetail() || !RememberNewcomer(record)) return;
  m_LayerObserver->SetObserverCount(record.ObserverNumber);
  // Another observer changes the observer count, but is neither counted as a player nor listed.
  if (record.PlayerState == net::EnterMode::Observer) return;
  if (MatchState::IsSparring(data::UserCache()->TimeState))
    m_Session.Notices.UpdatePlayerCount(record.TotalPlayer);
  if (m_CanBuild) List(*record.UserFullDetail);
}

// Friends and enemies are those of the watched player.
void ObserverSide::OnPartyInfoBroadcast(const net::PartyInfoBroadcast& record) {
  // Compared with the player whose character is shown, not with m_ChosenId, which may still be
  // waiting for an answer.
  if (record.UserIds && record.UserIds.Contains(data::UserCache()->CurrentObserverId))
    m_Session.Characters.SetParty(record);
}

void ObserverSide::OnUserLeaveBroadcast(const net::UserLeaveBroadcast& record) {
  data::VornUserCache& cache = *data::UserCache();
  if (!m_CanBuild || MatchState::IsOver()) return;
  // The cache describes the watched player, so the user's own departure is recognised by myDetail.
  if (record.UserId == m_Session.State.myDetail->UserId) {
    m_Session.Exit.OnClientDisconnect();
    return;
  }
  m_LayerObserver->SetObserverCount(record.ObserverNumber);
  m_LayerObserver->SetPlayerLeave(record.UserId, cache.TimeState);
  m_Session.Characters.OnUserLeft(record);
  // Another player is chosen only before the drop, and only if the one who left was the chosen
  // one.
  if (!MatchState::IsSparring(cache.TimeState) || record.UserId != m_ChosenId) return;

  // The watched character no longer exists, so another one is chosen.
  cache.CurrentCharacter = nullptr;
  // Clearing the choice first makes List and the loop below free to pick again. If no living
  // player is found it stays -1, and the next player who is listed is tried.
  m_ChosenId = -1;
  for (const auto& [userId, detail] : cache.UserDetailDict) {
    // The first accepted row sets m_ChosenId, which turns the remaining passes into no-ops.
    if (m_ChosenId < 0) OnClickChangeTargetMemberObserver(m_LayerObserver->FindRow(userId));
  }
}

void ObserverSide::OnKillBroadcast(const net::KillBroadcast& record) {
  if (!m_Session.State.m_IsLoggedIn || MatchState::IsOver()) return;
  // Whoever is down may die without an opponent. His fall has already been announced.
  if (!ui::KillerOf(record).empty()) m_Session.Notices.KillAnnouncement().AnnounceKill(record);
  // Records of players who were merely knocked down end here; what follows is for deaths of
  // characters.
  if (record.ActionType != net::ZarnActionType::Dead || record.VictimType != eActorType::Character)
    return;
  const CharacterRef victim = battle::FindCharacter(record.VictimId);
  // The victim may be out of the watched player's view and have no character. His cached record
  // and his row are still updated below.
  if (victim && !victim->GetIsDead()) battle::CombatSystem::I().PerformDead(victim, nullptr);
  if (const auto* detail = data::UserCache()->UserDetailDict.Find(record.VictimId))
    (*detail)->IsDead = true;
  m_LayerObserver->OnPlayerDead(record.VictimId);
  if (record.VictimId == data::UserCache()->CurrentObserverId) m_Session.Notices.ClearTints();
  // Kills by anything other than a character are not credited to a row.
  if (record.KillerType == eActorType::Character)
    m_LayerObserver->OnCurrentKillChange(record.KillerId);
}

void ObserverSide::OnInventoryPickupCurrencyResponse(const net::PickupCurrencyResponse& record) {
  if (!m_CanBuild) return;
  // The record carries the new total, not the amount picked up: with 50 held and 20 collected it
  // says 70, which replaces the 50. The cached value is what the panel shows when this player is
  // watched later.
  if (const auto* detail = data::UserCache()->UserDetailDict.Find(record.UserId))
    (*detail)->Inventory->Currency = record.TotalMoney;
  m_LayerObserver->OnCurrentMoneyChange(record.UserId, record.TotalMoney);
  ShowMoneyCollected(record);
}

}  // namespace battleground
