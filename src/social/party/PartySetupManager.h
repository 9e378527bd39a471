#pragma once

#include <memory>

#include "data/cache/VornPartySetupCache.h"
#include "framework/core/ZarnSingleton.h"
#include "social/party/FindMatchState.h"
#include "social/party/PartyEvents.h"

namespace social {

// Manages party membership, invitations and matchmaking on the client. It has no screens. Like the
// party, it exists in every scene. During the search for a match, it ignores everything that would
// change the party.
class PartySetupManager : public framework::ZarnSingleton<PartySetupManager>, public PartyEvents {
 public:
  PartySetupManager();
  ~PartySetupManager() override;

  // Every scene controller calls these two. Init ends a search and drops pending requests. Shutdown
  // removes all handlers.
  void Init() override;
  void Shutdown();
  // Raises the messages that have arrived while no scene listened.
  void TellMissedMessages();

  data::VornPartySetupCache& PartyCache() const;
  bool IsOwner() const { return PartyCache().IsOwner(); }  // True without a party.
  // The same for what the player has pressed: members are told that only the leader may do it.
  bool MayLead() const;
  bool IsOwnerById(int32_t userId) const { return PartyCache().OwnerId == userId; }
  const engine::Shared<net::GameMode>& GetGameMode() const { return PartyCache().GameMode; }
  const Users& GetMemberList() const { return PartyCache().TeamDataList; }
  void LeaveParty();
  void KickMember(int32_t userId);
  void UpdatePartyGameMode(const engine::Shared<net::GameMode>& gameMode);

  void OpenInviteBoard();
  void GetInvitationList() { OpenInviteBoard(); }
  void InviteParty(int32_t userId);
  // The time of the last invitation to this player, in seconds since the program's start; 0 if
  // there was none.
  float GetInviteTime(int32_t userId) const;
  // False for some time after this player was invited.
  bool CanInviteAgain(int32_t userId) const;
  bool CanAcceptInvites() const;
  void AcceptInviteEvent(int32_t inviterId);

  FindMatchState GetFindMatchState() const;
  void SetFindMatchState(FindMatchState state);
  bool IsFindingMatch() const { return GetFindMatchState() == FindMatchState::FindMatch; }
  bool HasMatch() const { return GetFindMatchState() >= FindMatchState::MatchFound; }
  void FindMatchRequest();
  void CancelFindMatch();

 private:
  struct Parts;

  bool CanChangeParty() const { return IsOwner() && !IsFindingMatch(); }

  std::unique_ptr<Parts> m_Parts;
};

}  // namespace social
