/*
 * Registers the chat assets' classes for reflection under their full type names, with the shared
 * base class first.
 */
#include "data/catalogue/ChatObjects.h"

#include "engine/reflect/Describe.h"

namespace data {

REGISTER_CLASS(ChatObject, "Zarn.Vorn.Chat.ChatObject");
REGISTER_CLASS(ChatEmotionObject, "Zarn.Vorn.Chat.ChatEmotionObject");
REGISTER_CLASS(ChatEmoteObject, "Zarn.Vorn.Chat.ChatEmoteObject");
REGISTER_CLASS(ChatPresetObject, "Zarn.Vorn.Chat.ChatPresetObject");

}  // namespace data
