#pragma once

#include <string>

#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace engine {
class AnimatorController;
class Sprite;
}  // namespace engine

namespace net {

// The body that one gender has. Models are named by their templates. It never travels.
struct CharacterModel {
  CharacterGender Gender = {};
  engine::Shared<engine::AnimatorController> AnimationState;
  std::string BaseObject;  // the skeleton
  std::string ModelHair;
  std::string ModelFace;
  std::string ModelBody;
  engine::Shared<engine::Sprite> ItemSprite;
  engine::Shared<engine::Sprite> ClassImageSprite;
  engine::Shared<engine::Sprite> ClassIconSprite;
  FIELDS(Gender, AnimationState, BaseObject, ModelHair, ModelFace, ModelBody, ItemSprite,
         ClassImageSprite, ClassIconSprite)
};

}  // namespace net
