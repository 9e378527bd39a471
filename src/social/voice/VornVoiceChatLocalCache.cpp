/*
 * Registers the voice chat cache and its data record under their names for reflection.
 */
#include "social/voice/VornVoiceChatLocalCache.h"

#include "engine/reflect/Describe.h"

namespace social {

REGISTER_CLASS(VornVoiceChatLocalCache::SerializableData, "Zarn.Vorn.Cache.VoiceChatData");
REGISTER_CLASS(VornVoiceChatLocalCache, "Zarn.Vorn.Cache.VornVoiceChatLocalCache");

}  // namespace social
