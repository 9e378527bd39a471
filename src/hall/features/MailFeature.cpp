#include "economy/mail/VornMailboxManager.h"
#include "engine/reflect/Describe.h"
#include "hall/HallFeature.h"
#include "hall/features/SideMenuFeature.h"
#include "net/protocol/VornUdpRakNetSystemId.h"
#include "net/protocol/progression/MailRecords.h"

namespace hall {
namespace {

using economy::VornMailboxManager;

// Lights the side menu's dot while there is mail, and files what collected mail brings.
class MailFeature : public HallFeature {
 public:
  void Start() override {
    VornMailboxManager& mail = VornMailboxManager::I();
    mail.Listen();
    GetHall().Watch(mail);
  }

  // Mail that is announced before this is found by the first look into the mailbox.
  void Connect() override {
    VornMailboxManager& mail = VornMailboxManager::I();
    mail.OnNewMail.Add(this, [this] { SetMailNotification(true); });
    mail.OnLoadMailList.Add(this, [this](const net::MailGetResponse& response) {
      if (response.Success) SetMailNotification(!response.MailList.IsNoneOrEmpty());
    });
    mail.OnReadMail.Add(this, &MailFeature::Collect);
    GetHall().Get<SideMenuFeature>().OnNews.Add(this, [&mail](net::ZarnUdpRakNetSystemId system) {
      if (system == net::VornUdpRakNetSystemId::MailBoxSystem) mail.OnGetRequest(true);
    });
  }

  void OnLoaded(bool) override { VornMailboxManager::I().OnGetRequest(true); }
  void Stop() override { VornMailboxManager::I().Reset(); }

 private:
  void SetMailNotification(bool isShown) {
    GetHall().Get<SideMenuFeature>().Menu().SetActiveMailBadge(isShown);
  }

  // Each kind of item gets one toast, however many mails have brought it.
  void Collect(const net::MailReadResponse& response) {
    GetHall().Goods.Receive({.Inventory = response.ReceivedUserInventory,
                             .Balances = response.Currencies,
                             .Announce = economy::Toasts::FirstOfKind,
                             .Shown = economy::ToastAmount::Received});
  }
};

REGISTER_CLASS(MailFeature, "Zarn.Vorn.Hall.MailFeature");

}  // namespace
}  // namespace hall
