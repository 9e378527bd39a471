/*
 * Registers CharacterModel, whose header only forward-declares the engine types it points to.
 */
#include "net/protocol/player/CharacterModel.h"

#include "engine/animation/AnimatorController.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(CharacterModel);

}  // namespace net
