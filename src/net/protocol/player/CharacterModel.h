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

// The body of a character of one gender. The names are those of templates. It is never sent.
struct CharacterModel {
  CharacterGender Gender = {};
  engine::Shared<engine::AnimatorController> AnimationState;
  std::string BaseObject;  // skeleton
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
