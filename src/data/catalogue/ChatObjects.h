#pragma once

#include <vector>

#include "data/catalogue/AnimationType.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"

// What the rows of QuickChatMessage look like.
namespace data {

class ChatObject : public engine::Asset {
 public:
  engine::Ref<engine::Object> Template;  // The expression's button.
  FIELDS(Template)
};

// An animated picture over the sender's head.
class ChatEmotionObject : public ChatObject {
 public:
  std::vector<engine::Shared<engine::Sprite>> Sprites;
  FIELDS(BASE(ChatObject), Sprites)
};

// A motion of the sender's body.
class ChatEmoteObject : public ChatObject {
 public:
  AnimationType Key = AnimationType::None;
  engine::Shared<engine::Sprite> Sprite;  // The button's picture.
  FIELDS(BASE(ChatObject), Key, Sprite)
};

// A ready phrase.
class ChatPresetObject : public ChatObject {
 public:
  engine::Shared<engine::Sprite> Sprite;  // The picture beside the phrase in a match.
  FIELDS(BASE(ChatObject), Sprite)
};

}  // namespace data
