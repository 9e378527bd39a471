#pragma once

#include <string>
#include <string_view>

#include "economy/AccountGuard.h"
#include "engine/core/Event.h"
#include "framework/core/ZarnSingleton.h"
#include "net/protocol/social/ChatRecords.h"
#include "social/chat/SpeechBubbles.h"

namespace battle {
class VornActorCharacter;
}
namespace data {
struct QuickChatMessage;
}

namespace social {

// The chat service of the client. In the hall it sends and receives text messages. In the hall and
// in matches it also sends and shows expressions. A message is only shown when the server has sent
// it back.
class VornChatMessageManager : public framework::ZarnSingleton<VornChatMessageManager> {
 public:
  using Row = engine::Shared<data::QuickChatMessage>;
  using Picture = engine::Shared<engine::Sprite>;

  engine::Event<const std::string&> OnError;  // text of a refusal or a time-out
  engine::Event<const net::ChatBroadcast&> OnMessage;
  engine::Event<const std::string&, net::ZarnChatCategory> OnSystemMessage;
  engine::Event<const std::string&> OnWarning;  // the behaviour rating has changed
  engine::Event<> OnMegaphoneSpent;
  engine::Event<int32_t> OnChangeChannel;  // present channel, after a change or a refusal
  // A phrase in a match: the sender, the key of the text, and the picture.
  engine::Event<const battle::VornActorCharacter&, const std::string&, const Picture&>
      OnNotification;

  // The channel for expressions: that of the lobby or the battle server. Other values disable them.
  int32_t Network = 0;

  void Init() override;
  // Changes to this channel, and handles its messages.
  void Listen(int32_t network);
  void SwitchNetwork(int32_t network) { Network = network; }
  // Call it when a scene ends. Removes the bubbles, and ignores further messages.
  void Reset();
  void Clear() { m_Bubbles.Clear(); }

  net::ZarnChatCategory Category() const { return m_Category; }
  void ChangeCategory(net::ZarnChatCategory category) { m_Category = category; }
  // Does nothing, because only the server can change the chat channel.
  void ChangeChannelNo(int32_t /*channelNo*/) {}

  // False if the message cannot be sent in the current category. OnError has the reason.
  bool Send(const std::string& message);
  // The caller must enforce the cooldown.
  void Send(int32_t id);
  // The first row with exactly this text, or none.
  Row GetMessage(std::string_view message) const;
  SpeechBubbles& Bubbles() { return m_Bubbles; }

  void OnChatBroadcast(const engine::Shared<net::ChatBroadcast>& broadcast);
  void OnWarningResponse(const engine::Shared<net::WarningResponse>& response);
  void OnExpressionResponse(const engine::Shared<net::ExpressionResponse>& response);
  void OnExpressionBroadcast(const engine::Shared<net::ExpressionBroadcast>& broadcast);
  void OnChangeChannelResponse(const engine::Shared<net::ChangeChannelResponse>& response);

 private:
  bool HasNetwork() const;
  // The status code of the reason why a message cannot be sent in the current category; 0 if it
  // can.
  int32_t RefusalOfLine() const;
  void SpendMegaphone();

  net::ZarnChatCategory m_Category = net::ZarnChatCategory::CommunityHall;
  SpeechBubbles m_Bubbles;
  engine::Event<bool> m_OnBusy;  // without handlers, because chat never blocks the screen
  economy::AccountGuard m_Guard{m_OnBusy, OnError};
};

}  // namespace social
