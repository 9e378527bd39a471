#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace presentation {

// Informs a screen when an animation clip reaches a certain point. The clip must have an event
// "StartCallback".
class AnimationCallback : public engine::Component {
 public:
  engine::Callback<> Callback;

  void StartCallback() { Callback(); }
  OPERATIONS(&AnimationCallback::StartCallback)
};

}  // namespace presentation
