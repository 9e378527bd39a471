#include "../../peers/lobby/Mailbox.h"
#include "HallTest.h"
#include "economy/inventory/VornInventoryManager.h"
#include "economy/mail/VornMailboxManager.h"
#include "ui/progression/mail/MailUI.h"
#include "ui/widgets/RecyclingList.h"

namespace hall {
namespace {

using Letter = peer::Profile::Letter;

constexpr int32_t Chalk = 1101;
constexpr int32_t OwlCard = 2101;

class MailTest : public HallTest {
 protected:
  void Deliver(const Letter& letter) { Lobby().Get<peer::Mailbox>().Deliver(1, letter); }
  static void OpenMailbox(Phone& phone) {
    if (!phone.CanTap("MailboxButton")) phone.Tap("SubMenuButton");
    phone.Tap("MailboxButton");
    phone.Reach("VornLayerMailbox/CloseButton");
  }
};

TEST_F(MailTest, Pictures) {
  Phone& ann = Enter();
  OpenMailbox(ann);
  Picture("mail-empty");
  ann.Tap("VornLayerMailbox/CloseButton");
  Deliver({.Title = "Welcome to school!", .Message = "Here is some pocket money. Look around and try everything. The shop is by the gate, and the guide is at https://school.example/guide.", .Gifts = {{0, 2, "Currency", 10000}, {0, 3, "Currency", 2000}, {0, 4, "Currency", 20}}});
  Deliver({.Title = "<size=90>Student 2", .Message = "<b>Hello</b> Ann!"});
  Deliver({.Title = "Student 2", .Message = std::string("For you, because you helped me up when the monsters came. Without you I would have been lost, and so would the whole team, as you well know. Let us play again tomorrow after school, and bring your sister if she has time and if she wants to, too. OK?"), .Gifts = {{0, OwlCard, "Equipment", 1}, {0, Chalk, "Item", 12}, {0, 2201, "Equipment", 1}, {0, 3101, "Reward", 2}, {0, 1201, "Item", 3}, {0, 2, "Currency", 5}}});
  OpenMailbox(ann);
  Picture("mail-full");
}

TEST_F(MailTest, PicturesOfSending) {
  Phone& ann = Enter();
  Enter();
  peer::Profile& own = Lobby().ProfileOf(1);
  own.Friends = {2};
  own.Coins = 120;
  Lobby().ProfileOf(2).Friends = {1};
  own.Items = {{1, Chalk, "Item", 12}, {2, 1102, "Item", 5}, {3, 1106, "Item", 5}, {4, 3101, "Reward", 2}};
  ann.LoseConnection();
  ann.Wait(5);
  ann.Tap("FriendsButton");
  ann.Tap("SendMailBtn");
  ann.Reach("SelectGiftButton");
  Picture("send-empty");
  ann.Type("MessageInputField", "For you, because you helped me up.");
  ann.Tap("SelectGiftButton");
  ann.Wait(0.5);
  Picture("send-gifts");
  ann.Tap("MaxButton");
  Picture("send-gifts-max");
  ann.Tap("ConfirmBtn");
  Picture("send-ready");
  ann.Tap("VornLayerSendMail/CloseButton");
  Picture("send-closed");
}

}  // namespace
}  // namespace hall
