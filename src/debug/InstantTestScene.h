#pragma once

#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace debug {

// Lets a scene be tried without the way through login and hall: loads the tables' versions,
// puts a nameless character in place of the player's, starts the scene controller beside it, and
// then hides the loading picture.
class InstantTestScene : public engine::Component {
 public:
  engine::Ref<engine::Object> Loading;
  FIELDS(Loading)

  void OnStart() override;

 private:
  engine::Routine Prepare();
};

}  // namespace debug
