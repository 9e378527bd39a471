#pragma once

#include <vector>

#include "data/catalogue/AnimationType.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"

// The assets for the rows of QuickChatMessage.
namespace data {

class ChatObject : public engine::Asset {
 public:
  engine::Ref<engine::Object> Template;  // The expression's button.
  FIELDS(Template)
};

// An animated picture above the sender's head.
class ChatEmotionObject : public ChatObject {
 public:
  std::vector<engine::Shared<engine::Sprite>> Sprites;
  FIELDS(BASE(ChatObject), Sprites)
};

// An animation of the sender's body.
class ChatEmoteObject : public ChatObject {
 public:
  AnimationType Key = AnimationType::None;
  engine::Shared<engine::Sprite> Sprite;  // The button's picture.
  FIELDS(BASE(ChatObject), Key, Sprite)
};

// A prepared phrase.
class ChatPresetObject : public ChatObject {
 public:
  engine::Shared<engine::Sprite> Sprite;  // The picture beside the phrase in a match.
  FIELDS(BASE(ChatObject), Sprite)
};

}  // namespace data
