#pragma once

#include <cstdint>
#include <unordered_set>

#include "framework/actor/ZarnCharacterType.h"
#include "framework/core/ZarnBaseSystem.h"
#include "net/protocol/map/ViewRecords.h"

namespace data {
class VornUserCache;
}
namespace battle {
class VornActorCharacter;
class VornMapSystem;
}  // namespace battle

namespace battle::client {

// The characters that a client shows: creates those that come into view, and removes those that
// leave it. As a service, it receives the server's records from the start of the program.
class ShownActors : public framework::ZarnBaseSystem {
 public:
  void Init(engine::Shared<framework::ZarnBaseConfig> config) override;

  // Stores the record, and creates the user's character or dresses the existing one again.
  void CreateActorCommand(const engine::Shared<net::UserFullDetail>& detail);
  void CreateActorCommand(const engine::Shared<net::UserFullDetail>& detail,
                          framework::ZarnCharacterType characterType);
  // Takes the character's place and state from the record, after messages about them were missed.
  void ReloadActor(VornActorCharacter& actor, const net::UserFullDetail& detail,
                   const net::Position& userPosition);
  void ForceRemoveActor(int32_t targetUserId);
  // Applies the statuses in the record to the user's character.
  void UpdateActorStatus(int32_t userId, const net::UserFullDetail& detail);
  // Whether the user's body is being built.
  bool CheckIdLoadActor(int32_t userId) const { return m_ListIdLoadActor.contains(userId); }
  // Call it at the end of a match.
  void Clear() { m_ListIdLoadActor.clear(); }

  void OnEnterAreaBroadcast(const engine::Shared<net::EnterAreaBroadcast>& broadcast);
  void OnLeaveAreaBroadcast(const engine::Shared<net::LeaveAreaBroadcast>& broadcast);
  void OnSendActiveCellsResponse(const engine::Shared<net::SendActiveCellsResponse>& response);

 private:
  engine::Shared<net::UserFullDetail> UpdateDetail(const net::UserGameDetail& seen);
  // Removes all other characters, except those of the player's party.
  void ShowOnly(const engine::List<engine::Shared<net::UserGameDetail>>& users);
  void LoadActor(const engine::Shared<net::UserFullDetail>& detail);
  framework::ZarnCharacterType RelationOf(const net::UserFullDetail& detail) const;
  void OnCreateActor(VornActorCharacter& actor);
  void OnBakeActor(VornActorCharacter& actor);

  engine::Ref<data::VornUserCache> m_UserCache;
  engine::Ref<VornMapSystem> m_Map;
  std::unordered_set<int32_t> m_ListIdLoadActor;
};

}  // namespace battle::client
