#pragma once

#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace debug {

// Starts a scene directly, without login and hall. It loads the versions of the tables, uses a
// nameless character for the player, starts the scene controller on the same object, and then hides
// the loading picture.
class InstantTestScene : public engine::Component {
 public:
  engine::Ref<engine::Object> Loading;
  FIELDS(Loading)

  void OnStart() override;

 private:
  engine::Routine Prepare();
};

}  // namespace debug
