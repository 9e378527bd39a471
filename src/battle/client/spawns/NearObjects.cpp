/*
 * Sorts objects within reach into two lists by their type and raises the matching events.
 * CheckObjectStatus takes the present state of one object and hands it to Leave when it is out of
 * reach. Leave raises an event only if the object was listed, so repeated calls are harmless.
 */
#include "battle/client/spawns/NearObjects.h"

#include <algorithm>

#include "battle/client/spawns/SpawnedObjects.h"

namespace battle::client {

using net::ZarnDropItemType;

namespace {

// False if it was already in the list.
bool Enlist(std::vector<engine::Ref<VornSpawnObject>>& list, VornSpawnObject& object) {
  if (std::find(list.begin(), list.end(), &object) != list.end()) return false;
  list.push_back(&object);
  return true;
}

}  // namespace

void NearObjects::CheckObjectStatus(VornSpawnObject& object, bool isNear, bool isBusy,
                                    bool isReady) {
  const ZarnDropItemType type = object.DropItemType();
  // A shop counts as left as soon as the character is not ready, even if it is still near.
  if (!isNear || (type == ZarnDropItemType::Shop && !isReady)) return Leave(object);

  if (IsBox(type)) {
    // Returns without calling Leave, so a box that was listed before stays listed.
    if (object.IsOpened() || isBusy) return;
    Enlist(m_NearBoxAndShopList, object);
    // Raised on each check that gets here, even for a listed box, whereas an item is announced
    // only when it is new.
    m_Events.OnTriggerToOpenBox(object, m_OpenBox);
  } else if (type == ZarnDropItemType::Item) {
    if (object.OwnUID() < 1 && Enlist(m_NearItemList, object))
      m_Events.OnTriggerToSearchItem(object);
  } else if (type == ZarnDropItemType::Shop) {
    Enlist(m_NearBoxAndShopList, object);
    m_Events.OnTriggerToOpenShop(object);
  }
}

void NearObjects::Leave(VornSpawnObject& object) {
  if (std::erase(m_NearItemList, &object) != 0) {
    m_Events.OnRemoveNearItem(object);
  } else if (std::erase(m_NearBoxAndShopList, &object) != 0) {
    if (IsBox(object.DropItemType())) {
      m_Events.OnTriggerExitBox(object);
    } else {
      m_Events.OnTriggerExitShop(object);
    }
  }
}

void NearObjects::AddItem(VornSpawnObject& item) {
  Enlist(m_NearItemList, item);
}

void NearObjects::Clear() {
  m_NearItemList.clear();
  m_NearBoxAndShopList.clear();
}

}  // namespace battle::client
