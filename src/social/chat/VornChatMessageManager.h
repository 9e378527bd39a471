#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Event.h"
#include "framework/core/ZarnSingleton.h"
#include "net/protocol/social/ChatRecords.h"
#include "online/requests/RequestGuard.h"
#include "social/chat/SpeechBubbles.h"

namespace battle {
class VornActorCharacter;
}
namespace data {
struct QuickChatMessage;
}

namespace social {

// The client's one chat service. In the hall it sends and receives text lines; in the hall and in a
// match it sends expressions and plays those of everybody. Nothing is shown before the server has
// sent it back.
class VornChatMessageManager : public framework::ZarnSingleton<VornChatMessageManager> {
 public:
  using Row = engine::Shared<data::QuickChatMessage>;
  using Picture = engine::Shared<engine::Sprite>;

  engine::Event<const std::string&> OnError;  // The text of a refusal or a time-out.
  engine::Event<const net::ChatBroadcast&> OnMessage;
  engine::Event<const std::string&, net::ZarnChatCategory> OnSystemMessage;
  engine::Event<const std::string&> OnWarning;  // The behaviour rating has changed.
  engine::Event<> OnMegaphoneSpent;
  engine::Event<int32_t> OnChangeChannel;  // The channel after a change or its refusal.
  // A phrase in a match: its sender, the key of its text and its picture.
  engine::Event<const battle::VornActorCharacter&, const std::string&, const Picture&>
      OnNotification;

  // The quick-chat rows by kind, in the table's order.
  std::vector<Row> Emoticon;
  std::vector<Row> Emote;
  std::vector<Row> Preset;
  // The channel that expressions use: the lobby's or the battle server's. Any other disables them.
  int32_t Network = 0;

  void Init() override;
  // Binds the messages that come on that channel, and switches to it.
  void Listen(int32_t network);
  void SwitchNetwork(int32_t network) { Network = network; }
  // When a scene ends: takes the bubbles back and stops hearing lines and expressions.
  void Reset();
  void Clear() { m_Bubbles.Clear(); }

  net::ZarnChatCategory Category() const { return m_Category; }
  void ChangeCategory(net::ZarnChatCategory category) { m_Category = category; }
  // Does nothing: the server alone decides the chat channel.
  void ChangeChannelNo(int32_t /*channelNo*/) {}

  void Send(const std::string& message);
  // The caller runs the cooldown.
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
  void SetupQuickChatMessage();
  bool HasNetwork() const;
  // The status that forbids a line under the current category; 0 where it may be sent.
  int32_t RefusalOfLine() const;
  void SpendMegaphone();

  net::ZarnChatCategory m_Category = net::ZarnChatCategory::CommunityHall;
  SpeechBubbles m_Bubbles;
  engine::Event<bool> m_OnBusy;  // Nobody listens, as chat never blocks the screen.
  online::RequestGuard m_Guard{m_OnBusy, OnError};
};

}  // namespace social
