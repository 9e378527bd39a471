#pragma once

#include <functional>
#include <vector>

#include "battle/client/spawns/SpawnEvents.h"
#include "engine/core/Ref.h"

namespace battle::client {

// Keeps track of the boxes, items and shops within the local character's reach, and informs the HUD
// of changes.
class NearObjects {
 public:
  using OpenBox = std::function<void(VornSpawnObject&)>;

  NearObjects(SpawnEvents& events, OpenBox openBox)
      : m_Events(events), m_OpenBox(std::move(openBox)) {}

  // No box is offered while the character is busy, and a shop only while the character is ready.
  void CheckObjectStatus(VornSpawnObject& object, bool isNear, bool isBusy, bool isReady);
  void Leave(VornSpawnObject& object);

  // These two do not inform the HUD.
  void AddItem(VornSpawnObject& item);
  void ForgetItem(VornSpawnObject& item) { std::erase(m_NearItemList, &item); }

  void Clear();

 private:
  using Objects = std::vector<engine::Ref<VornSpawnObject>>;

  SpawnEvents& m_Events;
  OpenBox m_OpenBox;
  Objects m_NearItemList;  // The items, in order of arrival.
  Objects m_NearBoxAndShopList;
};

}  // namespace battle::client
