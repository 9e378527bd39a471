#pragma once

#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace presentation {

// Makes a thing follow an object at a distance, like the cart of a trader.
class FollowAI : public engine::Component {
 public:
  engine::Ref<engine::Object> Target;
  float MoveSpeed = 5;    // share of the remaining distance covered in a second
  float Distance = 0.6f;  // smallest distance to the target, in metres
  bool IsStartFollowing = false;
  FIELDS(Target, MoveSpeed, Distance, IsStartFollowing)

  void SetTarget(engine::Ref<engine::Object> target, const engine::Vector3& position);

  void OnEnable() override;
  void OnFixedStep() override;
};

}  // namespace presentation
