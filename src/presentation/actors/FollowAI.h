#pragma once

#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace presentation {

// Lets a thing trail behind an object, as a cart does behind its trader.
class FollowAI : public engine::Component {
 public:
  engine::Ref<engine::Object> Target;
  float MoveSpeed = 5;    // the share of the way that a second would cover
  float Distance = 0.6f;  // The least distance to the target, in metres.
  bool IsStartFollowing = false;
  FIELDS(Target, MoveSpeed, Distance, IsStartFollowing)

  void SetTarget(engine::Ref<engine::Object> target, const engine::Vector3& position);

  void OnEnable() override;
  void OnFixedStep() override;
};

}  // namespace presentation
