#pragma once

#include <memory>

#include "data/cache/VornPartySetupCache.h"
#include "framework/core/ZarnSingleton.h"
#include "social/party/FindMatchState.h"
#include "social/party/PartyEvents.h"

namespace social {

// The client's one owner of party membership, invitations and matchmaking. It shows nothing, and
// outlives every scene, as the party does. While a match is being searched, it ignores all that
// would change the party.
class PartySetupManager : public framework::ZarnSingleton<PartySetupManager>, public PartyEvents {
 public:
  PartySetupManager();
  ~PartySetupManager() override;

  // Every scene controller calls these two. The first ends a search and forgets open requests, the
  // second removes all listeners.
  void Init() override;
  void Shutdown();
  // For the controller that has just subscribed: raises a match start that came between scenes.
  void DeliverMissedStart();
  // Subscribes, and calls the operation at once while the player is in a party.
  template <class Owner, class Operation>
  void SetOnPartyJoined(Owner* owner, Operation operation) {
    OnPartyJoined.Add(owner, operation);
    const data::VornPartySetupCache& party = PartyCache();
    if (!party.IsInParty()) return;
    (owner->*operation)(party.SelfData, party.TeamDataList, party.OwnerId, party.GameMode);
  }

  data::VornPartySetupCache& PartyCache() const;
  bool IsOwner() const { return PartyCache().IsOwner(); }  // True without a party.
  bool IsOwnerById(int32_t userId) const { return PartyCache().OwnerId == userId; }
  const engine::Shared<net::GameMode>& GetGameMode() const { return PartyCache().GameMode; }
  const Users& GetMemberList() const { return PartyCache().TeamDataList; }
  void LeaveParty();
  void KickMember(int32_t userId);
  void UpdatePartyGameMode(const engine::Shared<net::GameMode>& gameMode);

  void SetCanInvite(bool canInvite);
  void OpenInviteBoard();
  void GetInvitationList() { OpenInviteBoard(); }
  void InviteParty(int32_t userId);
  // Seconds since the program's start at which the player was last invited; 0: never.
  float GetInviteTime(int32_t userId) const;
  // False for a while after an invitation to this player.
  bool CanInviteAgain(int32_t userId) const;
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
