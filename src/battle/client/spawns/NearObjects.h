#pragma once

#include <functional>
#include <vector>

#include "battle/client/spawns/SpawnEvents.h"
#include "engine/core/Ref.h"

namespace battle::client {

// Which boxes, items and shops are within the own character's reach. It tells the HUD of each that
// comes and goes.
class NearObjects {
 public:
  using OpenBox = std::function<void(VornSpawnObject&)>;

  NearObjects(SpawnEvents& events, OpenBox openBox)
      : m_Events(events), m_OpenBox(std::move(openBox)) {}

  // While the character is busy, no further box is offered; shops need it ready.
  void CheckObjectStatus(VornSpawnObject& object, bool isNear, bool isBusy, bool isReady);
  void Leave(VornSpawnObject& object);

  // These three tell nobody.
  void AddItem(VornSpawnObject& item);
  void ForgetItem(VornSpawnObject& item) { std::erase(m_NearItemList, &item); }
  void ForgetBoxes();

  bool HasItems() const { return !m_NearItemList.empty(); }
  void Clear();

 private:
  using Objects = std::vector<engine::Ref<VornSpawnObject>>;

  void LeaveBox();

  SpawnEvents& m_Events;
  OpenBox m_OpenBox;
  Objects m_NearItemList;  // The items, in order of arrival.
  Objects m_NearBoxAndShopList;
};

}  // namespace battle::client
