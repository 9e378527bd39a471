#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace presentation {

// Lets a clip tell its screen that it has come to some point: the clip calls "StartCallback".
class AnimationCallback : public engine::Component {
 public:
  engine::Callback<> Callback;

  void StartCallback() { Callback(); }
  OPERATIONS(&AnimationCallback::StartCallback)
};

}  // namespace presentation
