/*
 * Runs a match for a user who plays. The constructor connects the inventory, item HUD and shop to
 * the session and subscribes to its events and to server records. Entry events create the
 * character and fill the inventory, and kill records lead to announcements, the kill count or the
 * death display. After death the user may watch team mates; m_WatchedId keeps the one requested,
 * so that UpdateGame can restore the view after a reconnection.
 */
#include "battleground/PlayerSide.h"

#include <string>
#include <utility>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/BattleTypes.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/client/BattleLink.h"
#include "battle/client/world/ShownActors.h"
#include "battleground/ClassChange.h"
#include "battleground/MatchSession.h"
#include "battleground/MatchState.h"
#include "battleground/MatchView.h"
#include "battleground/PlayerRecords.h"
#include "battleground/hud/MapHud.h"
#include "battleground/hud/NoticesHud.h"
#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "data/tables/ItemTables.h"
#include "engine/core/Object.h"
#include "framework/core/ZarnFramework.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "net/protocol/gameplay/SkillRecords.h"
#include "ui/common/guides/VornLayerTutorialHideUI.h"
#include "ui/hud/map/VornLayerMinimap.h"
#include "ui/hud/notices/KillNames.h"
#include "ui/hud/notices/VoiceAnnouncementManager.h"
#include "ui/hud/notices/VornLayerKillAnnouncement.h"
#include "ui/hud/notices/VornLayerMatchInformation.h"

namespace battleground {

using battle::CharacterRef;
using battle::client::Listen;
using net::eActorType;
using Cause = net::ZarnExtendedDeadByEnvironment;

namespace {

// The id is compared only for characters, since another type of victim might carry the same
// number.
bool IsOwnFall(const net::KillBroadcast& record) {
  return record.VictimType == eActorType::Character &&
         record.VictimId == data::UserCache()->UserId();
}

}  // namespace

PlayerSide::PlayerSide(MatchSession& session)
    : Items(Inventory, session.Visibility),
      m_Session(session),
      m_InventoryReplay(Inventory, session.Characters),
      m_Shop(Inventory, Items.Requests(), session.Visibility, session.Notices) {
  using net::Gameplay::Manager;
  using Id = net::Gameplay::MessageId;
  Listen<Manager>(Id::RegisterBroadcast, this, &PlayerSide::OnRegisterBroadcast);
  Listen<Manager>(Id::PartyInfoBroadcast, this, &PlayerSide::OnPartyInfoBroadcast);
  Listen<Manager>(Id::UserLeaveBroadcast, this, &PlayerSide::OnUserLeaveBroadcast);
  Listen<Manager>(Id::KillBroadcast, this, &PlayerSide::OnKillBroadcast);

  // The party is known from the registration onwards; later changes arrive through
  // OnPartyInfoBroadcast.
  session.Entry.OnRegistered.Add(this, [&session](const net::RegisterResponse& response) {
    session.Characters.SetParty(response.PartyUserIds.Items());
  });
  session.Entry.OnLoadCharacterEquipment.Add(this, &PlayerSide::LoadCharacterEquipment);
  session.Entry.OnRejoined.Add(this, &PlayerSide::UpdateGame);
  // Departures found by the entry are handled like those that the server broadcasts.
  session.Entry.OnUserLeft.Add(this, &PlayerSide::OnUserLeaveBroadcast);
  session.OnLoggedIn.Add(this, &PlayerSide::OnLoggedIn);
  session.Party.OnClickChangeTargetMember.Add(this, &PlayerSide::OnClickChangeTargetMember);
  session.OnFrame.Add(&Items, &ItemsHud::Update);
  session.Characters.OnOwnClassChanged.Add(this, &PlayerSide::OnOwnClassChanged);
  session.Result.Materials = Inventory.BackpackMaterialList;
  Items.Connect(session.Controls, session.Notices, session.Characters);
  m_Shop.AddScreens(session.Screens);  // behind the area where quick slots are discarded
  Items.AddScreens(session.Screens);
  session.Screens.Add("Common/VornLayerTutorialHideUI", framework::Hidden, *this,
                      &PlayerSide::BindHideButton);
}

void PlayerSide::BindHideButton(ui::VornLayerTutorialHideUI& overlay) {
  overlay.Init(ui::VornLayerTutorialHideUI::InBattle);
  // Behind the stick, which still works while it is invisible.
  overlay.GetObject().SetAsFirstSibling();
  // Holds a reference that is checked on use, because the overlay may call this after the player
  // side is gone.
  const auto showHud = [self = engine::Ref(this)] {
    if (self) self->m_Session.Visibility.Set(HudHidden, false);
  };
  overlay.OnClickHide = [this] { m_Session.Visibility.Set(HudHidden, true); };
  overlay.OnShowUI = showHud;
  // Without the overlay, a double tap could not show the HUD again.
  overlay.OnHide = [&overlay, showHud] {
    // If the HUD was not hidden through the overlay, there is nothing to bring back.
    if (!overlay.IsHiding()) return;
    overlay.Reset();
    showHud();
  };
  // Opening a window hides the overlay, which in turn runs OnHide and brings a hidden HUD back.
  m_Session.Visibility.ShowUnless(overlay, NotInControl | WindowOpen);
}

void PlayerSide::LoadCharacterEquipment(const net::RegisterResponse& response) {
  framework::ZarnFramework::GetSystem<battle::client::ShownActors>()->CreateActorCommand(
      response.UserFullDetail);
  // Classes are offered only if the configuration allows a selection.
  if (data::GameConfigModel::I().EnableClassSelection)
    m_Session.Controls.OfferClasses(response.WeaponList.Items());
  m_InventoryReplay.LoadInventory(*response.UserFullDetail);
}

void PlayerSide::UpdateGame(const net::RegisterResponse& response) {
  // The inventory is loaded again from the server's record, as it may have changed while the
  // connection was down.
  m_InventoryReplay.LoadInventory(*response.UserFullDetail);
  if (response.UserFullDetail->IsDead) ShowDeath();
  // A negative id means that no team mate was being watched, so the view stays on the own
  // character.
  if (m_WatchedId < 0) return;
  // The new connection has to be told again whom to watch. The command is sent directly, because
  // OnClickChangeTargetMember ignores the player who is already watched.
  m_Session.Commands.Spectate(m_WatchedId, m_WatchedId);
  ShowWatched();
}

void PlayerSide::OnLoggedIn(battle::VornActorCharacter& self) {
  // OnKillBroadcast ignores records before the login, so a character who is already dead by then
  // gets his death display here.
  if (self.GetIsDead()) ShowDeath();
}

void PlayerSide::OnOwnClassChanged(const data::Equipment& weapon, int32_t newMaxSlot) {
  // A slot count of zero or less leaves the capacity unchanged.
  if (newMaxSlot > 0) Inventory.SetCapacity(newMaxSlot, CartSlotsOf(weapon));
}

void PlayerSide::OnRegisterBroadcast(const net::RegisterBroadcast& record) {
  // The order matters: the newcomer is stored first, even if the player count below is not updated
  // because the registration is pending or the drop has begun.
  if (!RememberNewcomer(record) || !m_Session.HasRegistered() ||
      !MatchState::IsSparring(data::UserCache()->TimeState)) {
    return;
  }
  m_Session.Notices.MatchBar().ResetScore();
  m_Session.Notices.UpdatePlayerCount(record.TotalPlayer);
}

void PlayerSide::OnPartyInfoBroadcast(const net::PartyInfoBroadcast& record) {
  const auto& own = data::UserCache()->FullDetail();
  // Before the own record exists there is no party to compare with, and broadcasts about other
  // parties are ignored.
  if (own && record.PartyId == own->RoomId) m_Session.Characters.SetParty(record);
}

void PlayerSide::OnUserLeaveBroadcast(const net::UserLeaveBroadcast& record) {
  // After the end of the match departures no longer matter, not even the user's own.
  if (MatchState::IsOver() || !data::UserCache()->FullDetail()) return;
  if (record.UserId == data::UserCache()->UserId()) {
    m_Session.Exit.OnClientDisconnect();
  } else {
    m_Session.Characters.OnUserLeft(record);
  }
}

void PlayerSide::OnKillBroadcast(const net::KillBroadcast& record) {
  const CharacterRef self = battle::LocalCharacter();
  // Without a local character there is nobody to compare the victim and the killer with.
  if (!m_Session.State.m_IsLoggedIn || MatchState::IsOver() || !self) return;
  // Bleeding out is not announced, but the death itself is still handled below.
  if (record.ExtendedDeadByEnvironment != Cause::BleedOut) Announce(record);
  if (record.ActionType != net::ZarnActionType::Dead || record.VictimType != eActorType::Character)
    return;

  const CharacterRef victim = battle::FindCharacter(record.VictimId);
  // A character who already counts as dead is not killed a second time.
  if (victim && !victim->GetIsDead()) battle::CombatSystem::I().PerformDead(victim, nullptr);
  // The local character is known to exist here, so a victim without a character cannot match. As
  // this is tested first, causing one's own death does not count as a kill.
  if (victim == self) {
    ShowDeath();
  } else if (record.KillerType == eActorType::Character && record.KillerId == self->UID()) {
    // The count is kept in the character and raised before it is shown: the third kill turns 2
    // into 3 and displays 3.
    m_Session.Notices.MatchBar().SetKillCount(++self->Dynamic().Kill);
  }
}

void PlayerSide::Announce(const net::KillBroadcast& record) {
  NoticesHud& notices = m_Session.Notices;
  ui::VoiceAnnouncementManager& announcer = ui::VoiceAnnouncementManager::I();
  const bool isOwnFall = IsOwnFall(record);
  // A knockdown is only written to the chat log, without the headline. For the user's own fall the
  // cause is remembered in m_FellTo for the death record that may follow.
  if (record.ActionType == net::ZarnActionType::Beatdown) {
    if (isOwnFall) m_FellTo = record.ExtendedDeadByEnvironment;
    announcer.BeatDownBroadcast(
        record, [&](const std::string&, const std::string& line) { notices.OnChatLog(line); });
    return;
  }
  if (record.ActionType != net::ZarnActionType::Dead) return;
  // A copy, because the cause and the headline are changed for display while OnKillBroadcast goes
  // on using the original. If the user is knocked down by cause A and then dies with
  // ForceDefeated, the copy names A.
  net::KillBroadcast entry = record;
  // Players who are all down are out at once. What had knocked them down is only in the record
  // before.
  if (isOwnFall && record.ExtendedDeadByEnvironment == Cause::ForceDefeated)
    entry.ExtendedDeadByEnvironment = m_FellTo;
  // Others who fall without an opponent are no news.
  if (record.KillerType != eActorType::Character && (!isOwnFall || ui::KillerOf(entry).empty()))
    return;
  // The headline has to be in the entry before the panel gets it; the chat log receives the longer
  // line.
  announcer.KillBroadcast(entry, [&](const std::string& headline, const std::string& line) {
    entry.VoiceAnnounce = headline;
    notices.KillAnnouncement().AnnounceKill(entry);
    notices.OnChatLog(line);
  });
}

// Reached from a kill record, from the login and from a reconnection, so it may run more than once
// in a match.
void PlayerSide::ShowDeath() {
  m_Session.Visibility.Set(Dead, true);
  m_Session.Notices.MatchBar().OnClickSkillInfo = nullptr;
  m_Session.Party.ShowAfterDeath();
}

void PlayerSide::OnClickChangeTargetMember(int32_t userId) {
  const CharacterRef mate = battle::FindCharacter(userId);
  // Ignores team mates who have no character here or are dead, and the one already watched, so no
  // needless command is sent.
  if (!mate || mate->GetIsDead() || userId == m_WatchedId) return;
  // Stores the new choice and sends the old one with it: changing from 5 to 8 sends 8 and 5.
  // ShowWatched then reads the stored id.
  m_Session.Commands.Spectate(userId, std::exchange(m_WatchedId, userId));
  ShowWatched();
}

void PlayerSide::ShowWatched() {
  const CharacterRef mate = battle::FindCharacter(m_WatchedId);
  // After a reconnection the team mate's character may not exist; map and camera then stay where
  // they are.
  if (!mate) return;
  // The minimap has its own target, which Follow does not change, so both must be switched
  // together.
  m_Session.Map.Minimap().SetMainTarget(&mate->GetObject());
  m_Session.View.Follow(*mate);
}

}  // namespace battleground
