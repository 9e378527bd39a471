/*
 * Declares the records for chat, expressions, channel changes and warnings. A ChatRequest carries
 * just text and a category, while the ChatBroadcast adds the author as a nested ChatUserBroadcast.
 */
#pragma once

#include <string>

#include "net/protocol/base/BaseRecords.h"

namespace engine {
// A forward declaration is enough, because this header just holds a Shared to it.
class Sprite;
}

namespace net {

// Counts from World = 1 to Preset = 10, so a category left at {} is 0 and matches no entry.
ENUM(ZarnChatCategory, int32_t, World = 1, CommunityHall, Channel, System, Party, Guild, Whisper,
     Emotion, Action, Preset);

// The author of a chat message.
struct ChatUserBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  std::string UserName;
  std::string AvatarURL;
  uint8_t Gender = 0;
  // Lists just the four members above. Those below stay out of the described record and exist for
  // local use.
  FIELDS(UserId, UserName, AvatarURL, Gender)
  // For display. The receiver sets it.
  std::string DateTime;
  bool IsSelf = false;
  Shared<engine::Sprite> Avatar;
};

struct ChatRequest : ZarnIUdpRakNetMessage {
  std::string Message;
  ZarnChatCategory Channel = {};
  FIELDS(Message, Channel)
};

struct ChatBroadcast : ZarnIUdpRakNetMessage {
  std::string Message;
  ZarnChatCategory Category = {};
  Shared<ChatUserBroadcast> User;
  FIELDS(Message, Category, User)
};

// A prepared phrase or an emotion.
struct ExpressionRequest : ZarnIUdpRakNetMessage {
  int32_t MessageId = 0;
  FIELDS(MessageId)
};

struct ExpressionResponse : EmptyResponse {
  FIELDS(BASE(EmptyResponse))
};

struct ExpressionBroadcast : ZarnIUdpRakNetMessage {
  // The author is an id here, not a nested ChatUserBroadcast, so the receiver must look up the
  // name itself.
  int32_t UserId = 0;
  int32_t MessageId = 0;
  FIELDS(UserId, MessageId)
};

// Never sent.
struct ChangeChannelRequest : ZarnIUdpRakNetMessage {
  int16_t ChannelNo = 0;
  FIELDS(ChannelNo)
};

struct ChangeChannelResponse : EmptyResponse {
  int16_t ChannelNo = 0;
  FIELDS(BASE(EmptyResponse), ChannelNo)
};

// A warning for bad behaviour, with its text.
struct WarningResponse : EmptyResponse {
  uint8_t BehaviorRating = 0;
  std::string SystemMessage;
  FIELDS(BASE(EmptyResponse), BehaviorRating, SystemMessage)
};

}  // namespace net
