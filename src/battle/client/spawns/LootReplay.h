#pragma once

#include <cstdint>

#include "battle/client/spawns/SpawnEvents.h"
#include "engine/core/Tracked.h"

namespace battle::client {

class NearObjects;
class SpawnedObjects;

// Sends the requests to open, search and loot, and applies the answers.
class LootReplay : public engine::Tracked {
 public:
  LootReplay(SpawnEvents& events, SpawnedObjects& objects, NearObjects& near);

  void PlayerOpenBoxRequest(VornSpawnObject& box);
  void PlayerSearchItemRequest(VornSpawnObject& item);
  void LootItemRequest(const net::SlotData& slot);
  // For a dropped item that has flown to the local character.
  void Claim(VornSpawnObject& item);
  void DoLootItem(int32_t uid, int32_t itemId, framework::ObjectType objectType, int32_t parentUid);

  // Whether a box within reach is being opened, or a request to do so waits for its answer.
  bool IsProcessing() const;
  void EndProcessing() { m_ProcessingUntil = 0; }

 private:
  void BeginProcessing(float extraSeconds = 0);
  void Remove(VornSpawnObject& object);
  void OnPlayerLootItem(const engine::Shared<net::PlayerLootItemResponse>& response);
  void OnPlayerSearchItemResponse(const engine::Shared<net::PlayerSearchItemResponse>& response);
  void OnPlayerStartOpenBoxBroadcast(
      const engine::Shared<net::PlayerStartOpenBoxBroadcast>& broadcast);
  void OnPlayerOpenBagResponse(const engine::Shared<net::PlayerOpenBagResponse>& response);
  void OnPlayerFinishOpenBoxBroadcast(
      const engine::Shared<net::PlayerFinishOpenBoxBroadcast>& broadcast);
  void OnTrapStepResponse(const engine::Shared<net::TrapStepResponse>& response);

  SpawnEvents& m_Events;
  SpawnedObjects& m_Objects;
  NearObjects& m_Near;
  engine::Ref<VornSpawnObject> m_Opening;  // the last box that was requested
  // Requests get no answer if the server refuses them, so the wait has a limit.
  double m_ProcessingUntil = 0;
};

}  // namespace battle::client
