/*
 * Puts the party manager together from membership, invitations and matchmaking, which share one
 * PartyLink, and checks whether an action is allowed before passing it on. Init has to run before
 * anything that reads the party, because it fetches the record. The events are the manager's own
 * base class, so the parts raise them directly on this object.
 */
#include "social/party/PartySetupManager.h"

#include "data/config/GameConfigModel.h"
#include "data/localize/ErrorMessageSystem.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "online/requests/Requests.h"
#include "social/party/Invitations.h"
#include "social/party/Matchmaking.h"
#include "social/party/Membership.h"
#include "social/rooms/CustomModeManager.h"

namespace social {

constexpr int32_t NotTheLeader = 2020008;

REGISTER_CLASS(PartySetupManager, "Zarn.Vorn.PartySetup.PartySetupManager");

// The link comes first because members are built in the order of declaration and the three parts
// keep a reference to it.
struct PartySetupManager::Parts {
  explicit Parts(PartyEvents& events) : Link{events} {}

  PartyLink Link;
  Membership Members{Link};
  Invitations Invites{Link};
  Matchmaking Search{Link};
};

PartySetupManager::PartySetupManager() : m_Parts(std::make_unique<Parts>(*this)) {}
// Defined here because the header only declares Parts, and unique_ptr needs the complete type to
// delete it.
PartySetupManager::~PartySetupManager() = default;

void PartySetupManager::Init() {
  PartyLink& link = m_Parts->Link;
  m_Parts->Search.State = FindMatchState::Idle;
  link.Guard.Reset();
  // A party record that is already set marks a later call. Such a call resets the search and the
  // guard but does not register the callbacks a second time.
  if (link.Party) return;
  GetObject().KeepAcrossScenes();
  link.Party = framework::ZarnCacheSystem::GetCacheMemory<data::VornPartySetupCache>();
  link.Room = online::ManagerOf<net::Room::Manager>();
  if (!link.Room) return;
  m_Parts->Members.Bind();
  m_Parts->Invites.Bind();
  m_Parts->Search.Bind();
}

void PartySetupManager::Shutdown() {
  // Only the events are replaced by empty ones. The party, the room callbacks and the missed
  // messages stay for the next scene.
  static_cast<PartyEvents&>(*this) = {};
}

void PartySetupManager::TellMissedMessages() {
  m_Parts->Link.TellMissed();
}

data::VornPartySetupCache& PartySetupManager::PartyCache() const {
  return *m_Parts->Link.Party;
}

bool PartySetupManager::MayLead() const {
  if (!IsOwner()) OnMessage(data::ErrorMessageSystem::I().Get(NotTheLeader));
  return IsOwner();
}

void PartySetupManager::LeaveParty() {
  if (!IsFindingMatch()) m_Parts->Members.Leave();
}

void PartySetupManager::KickMember(int32_t userId) {
  if (CanChangeParty()) m_Parts->Members.Kick(userId);
}

void PartySetupManager::UpdatePartyGameMode(const engine::Shared<net::GameMode>& gameMode) {
  if (!IsFindingMatch() && PartyCache().IsInParty()) m_Parts->Members.UpdateGameMode(gameMode);
}

void PartySetupManager::OpenInviteBoard() {
  if (CanChangeParty()) m_Parts->Invites.OpenBoard();
}

void PartySetupManager::InviteParty(int32_t userId) {
  // MayLead is asked first, so a member is told that only the leader may invite, even during a
  // search. Without a party it is true, so a lone player can invite.
  if (MayLead() && !IsFindingMatch()) m_Parts->Invites.Invite(userId);
}

float PartySetupManager::GetInviteTime(int32_t userId) const {
  return m_Parts->Invites.GetInviteTime(userId);
}

bool PartySetupManager::CanInviteAgain(int32_t userId) const {
  const float invitedAt = GetInviteTime(userId);
  // With a PartyInviteTime of 30, a player invited at 100 can be invited again from 130 on. The
  // value 0 means never invited, or refused.
  return invitedAt == 0 ||
         engine::Time::UnscaledNow() - invitedAt >= data::GameConfigModel::I().PartyInviteTime;
}

bool PartySetupManager::CanAcceptInvites() const {
  return !PartyCache().IsInParty() && !HasNextMatch();
}

void PartySetupManager::AcceptInviteEvent(int32_t inviterId) {
  m_Parts->Members.AcceptInvite(inviterId);
}

FindMatchState PartySetupManager::GetFindMatchState() const {
  return m_Parts->Search.State;
}

void PartySetupManager::SetFindMatchState(FindMatchState state) {
  // Sets the state without sending anything or raising an event.
  m_Parts->Search.State = state;
}

void PartySetupManager::FindMatchRequest() {
  m_Parts->Search.Find();
}

void PartySetupManager::CancelFindMatch() {
  m_Parts->Search.Cancel();
}

}  // namespace social
