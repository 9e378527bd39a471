/*
 * Keeps the letters of each account in its profile and hands out the goods in them. Post numbers a
 * letter and sets its dates, needing only the profile. Update notices new letters by comparing
 * LastLetterId with the number last seen in m_Told. List shows letters without changing them,
 * while Read collects the chosen ones and removes them, except for goods that do not fit. Both use
 * GiftsOf, so the player sees the same rental times that collecting would give.
 */
#include "Mailbox.h"

#include <ranges>

#include "../Clock.h"
#include "Belongings.h"
#include "Describe.h"
#include "Tables.h"

namespace peer {
namespace {

using Ids = net::MailBox::MessageId;

constexpr int32_t SecondsKept = 30 * 24 * 3600;

int32_t Now() {
  return int32_t(Clock::Now());
}

// Returns the gifts as they are now. The time of a rental only begins when it is collected.
std::vector<Profile::Item> GiftsOf(const Profile::Letter& letter) {
  std::vector<Profile::Item> gifts = letter.Gifts;
  // Goods that HasGoods does not know are left out of this copy; the letter itself is unchanged.
  std::erase_if(gifts, [](const auto& gift) { return !HasGoods(gift.ObjectType, gift.ItemId); });
  for (Profile::Item& gift : gifts) {
    // A rental sent at 1000 with an end of 5000 ends at 5600 if it is collected at 1600, so 4000
    // seconds remain either way. An end of 0 means that the goods do not expire. The max keeps a
    // clock that was set back from shortening the rental.
    if (gift.ExpireDate != 0) gift.ExpireDate += std::max(0, Now() - letter.SentDate);
  }
  return gifts;
}

}  // namespace

LOBBY_FEATURE(Mailbox);

bool IsOver(const Profile::Letter& letter) {
  // A date of 0 means that the letter never expires.
  return letter.ExpireDate != 0 && letter.ExpireDate <= Now();
}

void Post(Profile& profile, Profile::Letter letter) {
  std::erase_if(profile.Letters, IsOver);
  // Ids only grow, whatever the caller has filled in. Update and Read rely on this to recognize
  // new letters.
  letter.Id = ++profile.LastLetterId;
  letter.SentDate = Now();
  if (!letter.Gifts.empty()) {
    letter.ExpireDate = 0;  // goods wait until they are collected
  } else if (letter.ExpireDate == 0) {
    letter.ExpireDate = letter.SentDate + SecondsKept;
  }
  profile.Letters.push_back(std::move(letter));
}

Mailbox::Mailbox(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::MailBoxSystem) {
  Serve(Ids::MailGetRequest, &Mailbox::List);
  Serve(Ids::MailReadRequest, &Mailbox::Read);
  lobby.OnSignIn.Add(this, [this](Player& player, net::LoginTokenResponse&) {
    if (WelcomesNewcomers) Welcome(m_Lobby.ProfileOf(player.UserId));
    // Recorded after the welcome letter is posted, so that Update does not announce that letter.
    m_Told[player.UserId] = m_Lobby.Read(player.UserId).LastLetterId;
  });
}

void Mailbox::Update() {
  for (const auto& [userId, player] : m_Lobby.Players()) {
    const int32_t last = m_Lobby.Read(userId).LastLetterId;
    // Several letters since the last call cause a single message: with 4 seen and 6 as the last
    // id, the game is told once.
    if (std::exchange(m_Told[userId], last) < last) {
      Tell(userId, Ids::MailNotificationBroadcast, net::MailNotificationBroadcast());
    }
  }
}

void Mailbox::Welcome(Profile& profile) {
  if (std::exchange(profile.IsWelcomed, true)) return;
  // Enough for the cheapest product on every page of the shop, a capsule, a hair style from the
  // workshop and an offer on the market.
  Post(profile,
       {.Title = "MAIL_WELCOME_TITLE",
        .Message = "MAIL_WELCOME",
        .Gifts = {Goods(net::ZarnCurrency::Coin, 750), Goods(net::ZarnCurrency::Crystal, 110),
                  Goods(net::ZarnCurrency::Ticket, 15)}});
}

// The newest comes first.
net::MailGetResponse Mailbox::List(Player& player, const net::MailGetRequest&) {
  net::MailGetResponse response;
  response.MailList = net::List<net::Shared<net::Mail>>::New();
  for (const Profile::Letter& letter : m_Lobby.Read(player.UserId).Letters | std::views::reverse) {
    if (IsOver(letter)) continue;
    const auto mail = net::New<net::Mail>();
    mail->MailId = letter.Id;
    mail->Title = letter.Title;
    mail->Message = letter.Message;
    mail->ReceivedDate = letter.SentDate;
    mail->ExpiryDate = letter.ExpireDate;
    // A letter without a sender still gets an empty record here instead of none.
    mail->Sender = net::New<net::UserData>();
    if (letter.SenderId != 0) {
      const Profile& sender = m_Lobby.Read(letter.SenderId);
      mail->Sender->UserId = sender.UserId;
      mail->Sender->UserName = sender.Name;
      mail->Sender->Gender = uint8_t(sender.Gender);
    }
    mail->RewardList = Gains::New();
    for (const Profile::Item& gift : GiftsOf(letter)) mail->RewardList.Add(DescribeGoods(gift));
    response.MailList.Add(mail);
  }
  return response;
}

net::MailReadResponse Mailbox::Read(Player& player, const net::MailReadRequest& request) {
  Profile& profile = m_Lobby.ProfileOf(player.UserId);
  net::MailReadResponse response;
  response.ReceivedUserInventory = net::New<net::UserInventory>();
  // Takes all letters out and puts back those that remain. Expired ones are dropped on the way,
  // and without a ReadList nothing is collected.
  for (Profile::Letter& letter : std::exchange(profile.Letters, {})) {
    if (IsOver(letter)) continue;
    if (!request.ReadList || !request.ReadList.Contains(letter.Id)) {
      profile.Letters.push_back(std::move(letter));
      continue;
    }
    // Letters with a higher id after the calls of Give can only have come from them.
    const int32_t newest = profile.LastLetterId;
    const std::vector<Profile::Item> gifts = GiftsOf(letter);
    letter.Gifts.clear();
    // GiftsOf has already moved the rental times up to now. With the old date, the same wait would
    // be added again when the rest is collected.
    letter.SentDate = Now();
    for (const Profile::Item& gift : gifts) {
      for (const auto& gain : Give(profile, gift)) {
        response.ReceivedUserInventory->BackpackItemList.Add(gain);
      }
    }
    // What does not fit stays in its letter.
    while (!profile.Letters.empty() && profile.Letters.back().Id > newest) {
      const std::vector<Profile::Item>& rest = profile.Letters.back().Gifts;
      // The letters are taken from the last to the first, so inserting at the front restores the
      // order: first b from letter 9, then a from letter 8, gives a, b.
      letter.Gifts.insert(letter.Gifts.begin(), rest.begin(), rest.end());
      letter.ExpireDate = profile.Letters.back().ExpireDate;
      profile.Letters.pop_back();
    }
    // A letter with nothing left in it is not put back, so reading one that holds only text
    // deletes it.
    if (!letter.Gifts.empty()) profile.Letters.push_back(std::move(letter));
  }
  response.Currencies = DescribeBalances(profile);
  return response;
}

}  // namespace peer
