#pragma once

#include <cstdint>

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

// The characters that a client shows: creates those that come into view, refreshes those that are
// shown already, and removes those that leave it. Whenever the server's record of a character
// arrives, the character becomes what it says, whatever the client believed before. As a service,
// it receives the records from the start of the program.
class ShownActors : public framework::ZarnBaseSystem {
 public:
  void Init(engine::Shared<framework::ZarnBaseConfig> config) override;

  // Stores the record and creates the user's character from it. An existing one is replaced.
  void CreateActorCommand(const engine::Shared<net::UserFullDetail>& detail);
  void CreateActorCommand(const engine::Shared<net::UserFullDetail>& detail,
                          framework::ZarnCharacterType characterType);
  void ForceRemoveActor(int32_t targetUserId);
  void RemoveAll();

  void OnEnterAreaBroadcast(const engine::Shared<net::EnterAreaBroadcast>& broadcast);
  void OnLeaveAreaBroadcast(const engine::Shared<net::LeaveAreaBroadcast>& broadcast);
  void OnSendActiveCellsResponse(const engine::Shared<net::SendActiveCellsResponse>& response);

 private:
  engine::Shared<net::UserFullDetail> UpdateDetail(const net::UserGameDetail& seen);
  // Removes all other characters, except those of the player's party.
  void ShowOnly(const engine::List<engine::Shared<net::UserGameDetail>>& users);
  framework::ZarnCharacterType RelationOf(const net::UserFullDetail& detail) const;
  void OnCreateActor(VornActorCharacter& actor);
  // Moves a shown character and sets its state. Whoever has selected it keeps it as the target.
  void Refresh(VornActorCharacter& actor, const net::UserGameDetail& seen);
  void TakeOverState(VornActorCharacter& actor, const net::UserGameDetail& seen);
  void OnBakeActor(VornActorCharacter& actor);

  engine::Ref<data::VornUserCache> m_UserCache;
  engine::Ref<VornMapSystem> m_Map;
};

}  // namespace battle::client
