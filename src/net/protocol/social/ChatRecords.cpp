/*
 * Registers the records for chat messages, expressions, channel changes and behaviour warnings, so
 * that the reflection layer knows them by type.
 */
#include "net/protocol/social/ChatRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(ChatUserBroadcast);
REGISTER_RECORD(ChatRequest);
REGISTER_RECORD(ChatBroadcast);
REGISTER_RECORD(ExpressionRequest);
REGISTER_RECORD(ExpressionResponse);
REGISTER_RECORD(ExpressionBroadcast);
REGISTER_RECORD(ChangeChannelRequest);
REGISTER_RECORD(ChangeChannelResponse);
REGISTER_RECORD(WarningResponse);

}  // namespace net
