/*
 * Links the screen for sending mail with the friend list, the inventory, the mailbox manager and
 * the wallet. A sent mail is reported to the screen, which resets itself, and to the wallet, whose
 * OnChanged passes balances on to the screen.
 */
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
  // Runs after the screen has hidden itself, so a sent shop gift closes the friend list too.
  screen.OnShopGiftSent = {&friends, &VornLayerCommunityHallFriendList::DialogHide};
  mail.OnMailSent.Add(&screen, [&screen](auto&&) { screen.OnSendMailResponse(); });
  mail.OnMailSent.Add(&money, [&money](const net::SendMailResponse& response) {
    money.UpdateMoney(response.Currencies);
  });
  money.OnChanged.Add(&screen, &Screen::UpdateMoney);
  friends.OnOpenSendMail = {&screen, &Screen::Open};
}

}  // namespace ui
