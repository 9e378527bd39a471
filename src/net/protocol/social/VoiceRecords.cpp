/*
 * Registers the voice server broadcast and the voice data request for reflection.
 */
#include "net/protocol/social/VoiceRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(SendVoiceBroadcast);
REGISTER_RECORD(SendVoiceRequest);

}  // namespace net
