#pragma once

#include <cstdint>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "net/protocol/spawn/SpawnRecords.h"

namespace data {
class VornActorItemObject;
}
namespace battle {
class VornActorBase;
}

namespace battle::client {

// A box, shop or item on a client's map. Those who listen to its events add look and sound.
class VornSpawnObject : public engine::Component {
 public:
  engine::Callback<VornSpawnObject&> MoveToBoxCallback;  // called when the player taps the object
  engine::Callback<> OnEndMoveToOwner;
  engine::Event<int32_t, net::ZarnDropItemType> OnOpenRewardBox;
  engine::Event<> OnDisposed;

  void Init(engine::Shared<net::SpawnData> data,
            engine::Shared<data::VornActorItemObject> itemObject);
  // Call it before the object returns to its pool.
  void Dispose();
  // Shows the box as open.
  void ActiveBox();
  // Lets the item fly to the character after a moment, and then calls OnEndMoveToOwner.
  void SetOwner(engine::Ref<VornActorBase> owner);

  const engine::Shared<net::SpawnData>& Data() const { return m_Data; }
  const engine::Shared<data::VornActorItemObject>& ItemObject() const { return m_ItemObject; }
  int32_t UID() const { return m_Data->UID; }
  int32_t OwnUID() const { return m_Data->OwnUid; }
  framework::ObjectType ObjectType() const { return m_Data->ObjectType; }
  net::ZarnDropItemType DropItemType() const { return m_Data->DropItemType; }
  bool IsOpened() const { return m_Data->IsOpened; }

  void OnPointerDown(engine::PointerEvent& event) override;

 private:
  engine::Routine MoveToOwner(engine::Ref<VornActorBase> owner);

  engine::Shared<net::SpawnData> m_Data;
  engine::Shared<data::VornActorItemObject> m_ItemObject;
};

}  // namespace battle::client
