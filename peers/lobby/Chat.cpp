/*
 * Passes chat lines and quick-chat expressions from one player on to others. Each request is
 * checked first: Say goes through Admit, which may use up a megaphone, and Express looks its
 * message up in a table. What passes becomes a broadcast record, and Spread chooses the receivers
 * from the parties, the channels and the running matches. What fails is answered to the sender
 * alone through Refuse.
 */
#include <algorithm>

#include "Belongings.h"
#include "LobbyFeature.h"
#include "Matches.h"
#include "Parties.h"
#include "Tables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/MapTables.h"
#include "data/tables/SkillTables.h"
#include "engine/text/Utf8.h"
#include "net/protocol/social/ChatRecords.h"

namespace peer {
namespace {

using Category = net::ZarnChatCategory;
using Ids = net::Chat::MessageId;

// A character that needs a surrogate pair takes two units, so only 100 of those fit.
constexpr std::size_t LongestLine = 200;  // in UTF-16 units

// An item qualifies through its effects, not through its id. Things of another type, unknown items
// and items without effects all count as no megaphone.
bool IsMegaphone(const Profile::Item& owned) {
  const auto item = owned.ObjectType == "Item" ? FindRow<data::Item>(owned.ItemId) : nullptr;
  return item && item->Effects && std::ranges::any_of(item->Effects, [](const auto& effect) {
           const auto row = FindRow<data::Effect>(effect->EffectId);
           return row && row->Key == data::EffectKey::MegaPhone;
         });
}

// Forwards messages and expressions to their receivers. The sender is one of them, so only a
// refusal needs an answer of its own. Players in a match receive nothing.
class Chat : public LobbyFeature {
 public:
  explicit Chat(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::ChatSystem) {
    Hear(Ids::ChatRequest, &Chat::Say);
    Hear(Ids::ExpressionRequest, &Chat::Express);
  }

 private:
  void Say(Player& sender, const net::ChatRequest& request) {
    // Admit may use up an item, so it runs once per request, and nothing after it can refuse the
    // line.
    if (const int32_t status = Admit(sender, request.Channel)) {
      return Refuse<net::WarningResponse>(sender, Ids::ChatResponse, status);
    }
    const auto account = m_Lobby.Describe(sender.UserId);
    net::ChatBroadcast line;
    // A line that is too long is shortened, not refused.
    line.Message = engine::CutToUtf16Length(request.Message, LongestLine);
    line.Category = request.Channel;
    line.User = net::New<net::ChatUserBroadcast>();
    line.User->UserId = sender.UserId;
    line.User->UserName = account->UserName;
    line.User->Gender = account->Gender;
    Spread(sender, request.Channel, Ids::ChatBroadcast, line);
  }

  void Express(Player& sender, const net::ExpressionRequest& request) {
    // The id has to have a row in the table before it is passed on to others.
    if (!FindRow<data::QuickChatMessage>(request.MessageId)) {
      return Refuse<net::ExpressionResponse>(sender, Ids::ExpressionResponse, 0);
    }
    net::ExpressionBroadcast expression;
    expression.UserId = sender.UserId;
    expression.MessageId = request.MessageId;
    // The category stands for the sender's own channel here, because Spread compares channels for
    // everything except World and Party.
    Spread(sender, Category::CommunityHall, Ids::ExpressionBroadcast, expression);
  }

  // Takes the price of the message. Returns the status of a refusal, or 0.
  int32_t Admit(const Player& sender, Category category) {
    // World costs one item per message, Party needs a membership, and the two hall categories are
    // free. A category without a case is refused.
    switch (category) {
      case Category::World:
        return TakeMegaphone(m_Lobby.ProfileOf(sender.UserId)) ? 0 : Refusal::NoMegaphone;
      case Category::Party:
        return m_Lobby.Get<Parties>().Find(sender.UserId) ? 0 : Refusal::NoParty;
      case Category::CommunityHall:
      case Category::Channel:
        return 0;
      default:
        return Refusal::NobodyToTalkTo;
    }
  }

  bool TakeMegaphone(Profile& profile) {
    const auto owned = std::ranges::find_if(profile.Items, IsMegaphone);
    if (owned == profile.Items.end()) return false;
    TakeThing(profile, owned->Id);
    return true;
  }

  void Spread(const Player& sender, Category category, Id id,
              const net::ZarnIUdpRakNetMessage& record) {
    const std::vector<int32_t> party = m_Lobby.Get<Parties>().MembersWith(sender.UserId);
    const Matches& matches = m_Lobby.Get<Matches>();
    for (const auto& [userId, player] : m_Lobby.Players()) {
      // Party members are reached across channels. World reaches every channel, and the rest stays
      // in the sender's.
      const bool isMeant = category == Category::Party
                               ? std::ranges::count(party, userId) > 0
                               : category == Category::World || player.Channel == sender.Channel;
      const bool isListening = player.IsInHall && !matches.IsPlaying(userId);
      // The sender skips both tests, so they see their own line even outside the hall.
      if (userId == sender.UserId || (isMeant && isListening)) Tell(userId, id, record);
    }
  }

  template <class Response>
  void Refuse(const Player& sender, Id id, int32_t status) {
    Response response;
    response.ErrorData = net::New<net::Error>();
    response.ErrorData->Status = status;
    Tell(sender.UserId, id, response);
  }
};

LOBBY_FEATURE(Chat);

}  // namespace
}  // namespace peer
