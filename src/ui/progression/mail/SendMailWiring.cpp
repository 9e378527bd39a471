#include "ui/progression/mail/SendMailWiring.h"

#include "economy/Wallet.h"
#include "economy/inventory/VornInventoryManager.h"
#include "economy/mail/VornMailboxManager.h"
#include "ui/progression/mail/VornLayerSendMail.h"
#include "ui/social/friends/VornLayerCommunityHallFriendList.h"

namespace ui {

using economy::VornMailboxManager;
using Screen = VornLayerSendMail;

void ConnectSendMail(Screen& screen, VornLayerCommunityHallFriendList& friends,
                     economy::Wallet& money) {
  VornMailboxManager& mail = VornMailboxManager::I();
  screen.SetupBackpack(economy::VornInventoryManager::I().MailInventoryList);
  screen.OnSendMail = {&mail, &VornMailboxManager::SendMailRequest};
  screen.OnShopGiftSent = [&friends] { friends.DialogHide(); };
  mail.OnMailSent.Add(&screen, [&screen, &money](const net::SendMailResponse& response) {
    screen.OnSendMailResponse();
    money.UpdateMoney(response.Currencies);
  });
  money.OnChanged.Add(&screen, &Screen::UpdateMoney);
  friends.OnOpenSendMail = {&screen, &Screen::Open};
}

}  // namespace ui
