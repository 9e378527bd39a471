#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace battle {

// Hands the trigger events of its own object to somebody else.
class ChildTriggerRelay : public engine::Component {
 public:
  engine::Callback<engine::Collider&> OnEnter;
  engine::Callback<engine::Collider&> OnStay;
  engine::Callback<engine::Collider&> OnExit;

  void OnTriggerEnter(engine::Collider& other) override { OnEnter(other); }
  void OnTriggerStay(engine::Collider& other) override { OnStay(other); }
  void OnTriggerExit(engine::Collider& other) override { OnExit(other); }
};

// Takes the shell off a house while a friendly character is inside. The trigger colliders of the
// object's children make up the inside.
class InsideHouseSingleTrigger : public engine::Component {
 public:
  engine::Ref<engine::Object> TriggerHouseObject;
  FIELDS(TriggerHouseObject)

  void OnStart() override;

 private:
  void OnEnter(engine::Collider& other);
  void OnExit(engine::Collider& other);
  void SetDoorOpen();

  // Once for each child that they touch. Sides change when a spectator follows somebody else, so a
  // leaver is looked up here rather than asked.
  std::vector<const engine::Collider*> m_Friends;
};

}  // namespace battle
