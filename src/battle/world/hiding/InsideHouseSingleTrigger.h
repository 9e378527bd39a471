#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace battle {

// Passes the trigger events of its object on to another component.
class ChildTriggerRelay : public engine::Component {
 public:
  engine::Callback<engine::Collider&> OnEnter;
  engine::Callback<engine::Collider&> OnStay;
  engine::Callback<engine::Collider&> OnExit;

  void OnTriggerEnter(engine::Collider& other) override { OnEnter(other); }
  void OnTriggerStay(engine::Collider& other) override { OnStay(other); }
  void OnTriggerExit(engine::Collider& other) override { OnExit(other); }
};

// Hides the roof and walls of a house while a friendly character is inside. The trigger colliders
// of the child objects define the inside.
class InsideHouseSingleTrigger : public engine::Component {
 public:
  engine::Ref<engine::Object> TriggerHouseObject;
  FIELDS(TriggerHouseObject)

  void OnStart() override;

 private:
  void OnEnter(engine::Collider& other);
  void OnExit(engine::Collider& other);
  void SetDoorOpen();

  // The friendly characters inside, once for each trigger that they touch. Whoever leaves is
  // searched for here, because a character may have changed sides since, when a spectator follows
  // somebody else.
  std::vector<const engine::Collider*> m_Friends;
};

}  // namespace battle
