#pragma once

#include <string>

#include "engine/graphics/Texture.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/transport/Message.h"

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

// Send a chat line to a category.
struct ChatRequest : ZarnIUdpRakNetMessage {
  std::string Message;
  ZarnChatCategory Channel = {};
  FIELDS(Message, Channel)
};

// A chat line and its sender.
struct ChatBroadcast : ZarnIUdpRakNetMessage {
  std::string Message;
  ZarnChatCategory Category = {};
  Shared<ChatUserBroadcast> User;
  FIELDS(Message, Category, User)
};

// Send a quick-chat expression.
struct ExpressionRequest : ZarnIUdpRakNetMessage {
  int32_t MessageId = 0;
  FIELDS(MessageId)
};

struct ExpressionResponse : EmptyResponse {
  FIELDS(BASE(EmptyResponse))
};

// A player sent an expression.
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

// The chat channel now joined.
struct ChangeChannelResponse : EmptyResponse {
  int16_t ChannelNo = 0;
  FIELDS(BASE(EmptyResponse), ChannelNo)
};

// A behaviour warning: the player's behaviour rating and the text to show.
struct WarningResponse : EmptyResponse {
  uint8_t BehaviorRating = 0;
  std::string SystemMessage;
  FIELDS(BASE(EmptyResponse), BehaviorRating, SystemMessage)
};

}  // namespace net
