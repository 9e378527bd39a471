#pragma once

#include <unordered_set>

#include "battle/actors/BattleTypes.h"
#include "engine/core/Event.h"
#include "engine/reflect/OrderedMap.h"

namespace net {
struct GameStateUpdateBroadcast;
struct JoinLobbyBroadcast;
struct JoinLobbyResponse;
struct LeaveLobbyBroadcast;
struct MoveCommandBroadcast;
struct UserFullData;
struct UserFullDetail;
}  // namespace net

namespace hall {

struct HallScene;

// The players of the channel as walking figures, kept in the user cache's actor map. Until the room
// is loaded they are only listed.
class Avatars : public engine::Tracked {
 public:
  static constexpr float DefaultMoveSpeed = 3;

  int32_t MaxShowingActor = 0;  // friends and the party are drawn beyond it
  bool IsFrozen = false;        // moves are only recorded
  engine::Event<battle::VornActorCharacter&> OnLoaded;
  engine::Event<int32_t> OnRemoving;  // its body is about to go back to the pool
  engine::Event<int32_t> OnLeft;      // the player has left the channel, and the avatar is gone

  explicit Avatars(const HallScene& scene);

  // Lists who is there by the lobby's answer, in place of all who were listed.
  void Expect(const net::JoinLobbyResponse& response);
  // Makes the avatars match the list, and from then on builds newcomers at once. Bodies whose look
  // has not changed are kept.
  void LoadAllActors();
  bool IsLoading() const;
  void RemoveAllActor();
  // Chooses which avatars are drawn.
  void UpdateVisibleActor() const;
  // Puts an avatar where its record says, facing the recorded way.
  static void PutBack(battle::VornActorCharacter& avatar);

  void OnJoinLobbyBroadcast(const engine::Shared<net::JoinLobbyBroadcast>& broadcast);
  void OnLeaveLobbyBroadcast(const engine::Shared<net::LeaveLobbyBroadcast>& broadcast);
  void OnMoveCommandBroadcast(const engine::Shared<net::MoveCommandBroadcast>& broadcast);
  void OnGameStateUpdateBroadcast(const engine::Shared<net::GameStateUpdateBroadcast>& broadcast);

 private:
  using Detail = engine::Shared<net::UserFullDetail>;

  void LoadCurrentActor(const net::UserFullData& fullData);
  void Load(const Detail& detail);
  void LoadActor(const Detail& detail, battle::CharacterRef reuseBase);
  void RemoveActor(int32_t userId);
  // The record of an avatar, or of somebody who is only listed; none for a stranger.
  net::UserFullDetail* DetailOf(int32_t userId);
  std::unordered_set<int32_t> AlwaysShown() const;

  const HallScene& m_Scene;
  engine::Shared<net::UserFullData> m_Own;
  engine::OrderedMap<int32_t, Detail> m_CreateActorQueue;
  bool m_IsRoomLoaded = false;
};

}  // namespace hall
