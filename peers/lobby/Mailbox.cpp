#include "Mailbox.h"

#include "Belongings.h"
#include "Describe.h"

namespace peer {

using Ids = net::MailBox::MessageId;

LOBBY_FEATURE(Mailbox);

Mailbox::Mailbox(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::MailBoxSystem) {
  Serve(Ids::MailGetRequest, &Mailbox::List);
  Serve(Ids::MailReadRequest, &Mailbox::Read);
}

void Mailbox::Deliver(int32_t userId, Profile::Letter letter) {
  std::vector<Profile::Letter>& letters = m_Lobby.ProfileOf(userId).Letters;
  letter.Id = letters.empty() ? 1 : letters.back().Id + 1;
  letters.push_back(std::move(letter));
  m_Lobby.GetProfiles().Save();
  Tell(userId, Ids::MailNotificationBroadcast, net::MailNotificationBroadcast());
}

net::MailGetResponse Mailbox::List(Player& player, const net::MailGetRequest&) {
  net::MailGetResponse response;
  response.MailList = net::List<net::Shared<net::Mail>>::New();
  for (const Profile::Letter& letter : m_Lobby.ProfileOf(player.UserId).Letters) {
    const auto mail = net::New<net::Mail>();
    mail->MailId = letter.Id;
    mail->Title = letter.Title;
    mail->Message = letter.Message;
    mail->RewardList = net::List<net::Shared<net::UserItem>>::New();
    for (const Profile::Item& gift : letter.Gifts) {
      mail->RewardList.Add(DescribeGain(gift.ObjectType, gift.ItemId, gift.Amount));
    }
    response.MailList.Add(mail);
  }
  return response;
}

net::MailReadResponse Mailbox::Read(Player& player, const net::MailReadRequest& request) {
  Profile& profile = m_Lobby.ProfileOf(player.UserId);
  net::MailReadResponse response;
  response.ReceivedUserInventory = net::New<net::UserInventory>();
  for (Profile::Letter& letter : std::exchange(profile.Letters, {})) {
    if (!request.ReadList || !request.ReadList.Contains(letter.Id)) {
      profile.Letters.push_back(std::move(letter));
      continue;
    }
    for (const Profile::Item& gift : letter.Gifts) {
      response.ReceivedUserInventory->BackpackItemList.Add(
          Give(profile, gift.ObjectType, gift.ItemId, gift.Amount));
    }
  }
  m_Lobby.GetProfiles().Save();
  response.Currencies = DescribeProfile(profile)->Currencies;
  return response;
}

}  // namespace peer
