/*
 * Sends a letter from one friend to another, with an optional gift. Send checks the friendship and
 * the message, lets TakeGift collect the gift and its postage, and then posts the letter. The gift
 * comes either from the sender's own things or from the shop through OnBuy, which charges the
 * price itself.
 */
#include "Gifts.h"

#include <algorithm>
#include <optional>

#include "Belongings.h"
#include "Describe.h"
#include "Mailbox.h"
#include "Tables.h"
#include "data/tables/ItemTables.h"
#include "engine/text/Strings.h"

namespace peer {
namespace {

using Ids = net::MailBox::MessageId;

constexpr int32_t NotAFriend = 2120001;
constexpr int32_t NotAGift = 2120002;
constexpr int32_t BadMessage = 2120003;
constexpr int32_t TooManyLetters = 2120004;
// Counted in UTF-16 units, so a character outside the basic plane, such as most emoji, counts as
// two.
constexpr std::size_t LongestMessage = 250;
constexpr int MaxUnopened = 50;  // letters of one sender in a mailbox

// Returns the fee for sending the item. None if it cannot be sent.
template <class Row>
std::optional<int32_t> FeeOf(const engine::Shared<Row>& row) {
  // A fee of 0 still means that the item can be sent, which differs from no fee at all.
  return row && row->IsGift ? std::optional(row->SendingFee) : std::nullopt;
}

// Returns the postage for one piece. None if it cannot be sent.
std::optional<int32_t> PostageOf(const Profile::Item& gift) {
  if (gift.ObjectType == "Reward") return FeeOf(FindRow<data::Reward>(gift.ItemId));
  if (gift.ObjectType == "Item") return FeeOf(FindRow<data::Item>(gift.ItemId));
  // Every other type is looked up as equipment, and without a row there it cannot be sent.
  return FeeOf(FindRow<data::Equipment>(gift.ItemId));
}

}  // namespace

LOBBY_FEATURE(Gifts);

Gifts::Gifts(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::MailBoxSystem) {
  Serve(Ids::SendMailRequest, &Gifts::Send);
}

net::SendMailResponse Gifts::Send(Player& player, const net::SendMailRequest& request) {
  Profile& sender = m_Lobby.ProfileOf(player.UserId);
  // A quantity of 0 means a letter without a gift, which then needs a text.
  const bool bringsGift = request.Quantity != 0;
  if (std::ranges::count(sender.Friends, request.UserId) == 0) throw Refusal{NotAFriend};
  if (engine::Utf16Length(request.Message) > LongestMessage ||
      (request.Message.empty() && !bringsGift)) {
    throw Refusal{BadMessage};
  }
  Profile::Letter letter{
      .SenderId = player.UserId, .Title = sender.Name, .Message = request.Message};
  if (bringsGift) letter.Gifts = {TakeGift(sender, request)};
  Profile& receiver = m_Lobby.ProfileOf(request.UserId);
  Post(receiver, letter);
  // Counts only the letters of this sender, after the new one is posted. 50 are accepted and 51
  // are not.
  const auto unopened =
      std::ranges::count(receiver.Letters, player.UserId, &Profile::Letter::SenderId);
  if (unopened > MaxUnopened) throw Refusal{TooManyLetters};
  net::SendMailResponse response;
  response.Currencies = DescribeBalances(sender);
  return response;
}

Profile::Item Gifts::TakeGift(Profile& sender, const net::SendMailRequest& request) const {
  if (request.IsShop && !OnBuy) throw Refusal{NotAGift};
  // The shop takes its price inside OnBuy, and the postage below is charged separately. The
  // sender's own things are removed by TakeThing.
  const Profile::Item gift = request.IsShop ? OnBuy(sender, request)
                                            : TakeThing(sender, request.ItemUID, request.Quantity);
  const auto postage = PostageOf(gift);
  // Gifts from the shop may be items that players cannot send themselves.
  if (!postage && !request.IsShop) throw Refusal{NotAGift};
  // The fee applies to each piece: 3 pieces at a fee of 20 cost 60 coins. Shop goods without a fee
  // travel free of charge.
  Take(sender, net::ZarnCurrency::Coin, postage.value_or(0) * gift.Amount);
  return gift;
}

}  // namespace peer
