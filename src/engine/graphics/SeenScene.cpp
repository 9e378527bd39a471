/*
 * Reaches the application's shared SeenScene through Local.
 */
#include "engine/graphics/SeenScene.h"

#include "engine/core/Application.h"

namespace engine {

SeenScene& SeenScene::Current() {
  return Local<SeenScene>();
}

}  // namespace engine
