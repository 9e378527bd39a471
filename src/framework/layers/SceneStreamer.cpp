/*
 * Registers the streamer base class with the engine by name.
 */
#include "framework/layers/SceneStreamer.h"

#include "engine/reflect/Describe.h"

namespace framework {

REGISTER_CLASS(SceneStreamer, "Zarn.Core.Layer.SceneStreamer");

}  // namespace framework
