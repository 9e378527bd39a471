#pragma once

#include <string>

#include "net/protocol/base/BaseRecords.h"

namespace engine {
class Sprite;
}

namespace net {

ENUM(ZarnChatCategory, int32_t, World = 1, CommunityHall, Channel, System, Party, Guild, Whisper,
     Emotion, Action, Preset);

// Who wrote a line.
struct ChatUserBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  std::string UserName;
  std::string AvatarURL;
  uint8_t Gender = 0;
  FIELDS(UserId, UserName, AvatarURL, Gender)
  // For display, filled by the receiver.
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

// A ready phrase or emotion.
struct ExpressionRequest : ZarnIUdpRakNetMessage {
  int32_t MessageId = 0;
  FIELDS(MessageId)
};

struct ExpressionResponse : EmptyResponse {
  FIELDS(BASE(EmptyResponse))
};

struct ExpressionBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  int32_t MessageId = 0;
  FIELDS(UserId, MessageId)
};

// Nobody sends it.
struct ChangeChannelRequest : ZarnIUdpRakNetMessage {
  int16_t ChannelNo = 0;
  FIELDS(ChannelNo)
};

struct ChangeChannelResponse : EmptyResponse {
  int16_t ChannelNo = 0;
  FIELDS(BASE(EmptyResponse), ChannelNo)
};

// The player behaved badly; the text says so.
struct WarningResponse : EmptyResponse {
  uint8_t BehaviorRating = 0;
  std::string SystemMessage;
  FIELDS(BASE(EmptyResponse), BehaviorRating, SystemMessage)
};

}  // namespace net
