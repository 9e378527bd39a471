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

// The avatars of the players in the channel, which are also in the user cache's actor map. Until a
// list of players is loaded, whoever arrives is only added to it.
class Avatars : public engine::Tracked {
 public:
  static constexpr float DefaultMoveSpeed = 3;

  int32_t MaxShowingActor = 0;  // most avatars drawn, without friends and the party
  bool IsFrozen = false;        // movements are only stored
  engine::Event<battle::VornActorCharacter&> OnLoaded;
  engine::Event<int32_t> OnRemoving;  // raised before its body returns to the pool
  engine::Event<int32_t> OnLeft;      // the player has left the channel, and the avatar was removed

  explicit Avatars(const HallScene& scene);

  // Replaces the list of players by that in the lobby's answer.
  void Expect(const net::JoinLobbyResponse& response);
  // Creates and removes avatars according to the list. From then on, new players get their avatar
  // at once. Bodies whose look has not changed are kept.
  void LoadAllActors();
  bool IsLoading() const;
  void RemoveAllActor();
  // Chooses which avatars are drawn.
  void UpdateVisibleActor() const;
  // Moves an avatar to the position and direction in its record.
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
  // The record in the list that waits to be loaded, or else that of the avatar. None for anybody
  // else.
  net::UserFullDetail* DetailOf(int32_t userId);
  std::unordered_set<int32_t> AlwaysShown() const;

  const HallScene& m_Scene;
  engine::Shared<net::UserFullData> m_Own;
  engine::OrderedMap<int32_t, Detail> m_CreateActorQueue;
  // Who has come since the hall was last joined, and none for those who have left. The lobby's
  // answer may be older.
  engine::OrderedMap<int32_t, Detail> m_News;
  bool m_IsListLoaded = false;
};

}  // namespace hall
