#pragma once

#include <functional>
#include <vector>

#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace debug {

// Lets a scene be tried without the way through login and hall: waits for the services, puts a
// nameless character in place of the player's, and hides the loading picture when all is ready.
class InstantTestScene : public engine::Component {
 public:
  // What others must have done first, in this order: the tables' versions, the scene's controller.
  using Step = std::function<engine::Routine(InstantTestScene&)>;
  static std::vector<Step>& Preparations();

  engine::Ref<engine::Object> Loading;
  FIELDS(Loading)

  void OnStart() override;

 private:
  engine::Routine Prepare();
};

}  // namespace debug
