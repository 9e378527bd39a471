#include "economy/mail/VornMailboxManager.h"
#include "engine/reflect/Describe.h"
#include "hall/HallFeature.h"
#include "hall/features/SideMenuFeature.h"
#include "net/protocol/VornUdpRakNetSystemId.h"
#include "ui/progression/mail/VornLayerMailbox.h"

namespace hall {
namespace {

using economy::VornMailboxManager;
using ui::VornLayerMailbox;

// The mailbox, the dot on its button in the side menu, and the items that collected mail brings.
class MailFeature : public HallFeature {
 public:
  void Start() override {
    VornMailboxManager& mail = VornMailboxManager::I();
    mail.Listen();
    GetHall().Watch(mail);
  }

  void AddScreens(framework::ScreenSet& screens) override {
    screens.Add("CommunityHall/VornLayerMailbox", framework::Hidden | framework::Blocking,
                m_LayerMailbox);
  }

  // Mail that was announced earlier is found when the player first opens the mailbox.
  void Connect() override {
    using SideMenu = ui::VornLayerCommunityHallActivityPanel;
    VornMailboxManager& mail = VornMailboxManager::I();
    SideMenu& menu = GetHall().Get<SideMenuFeature>().Menu();
    menu.Claim(ui::MenuButton::Mailbox, [&mail] { mail.OnGetRequest(false); });
    m_LayerMailbox->OnReadRequest = {&mail, &VornMailboxManager::OnReadRequest};
    m_LayerMailbox->OnSetMailNotification = {&menu, &SideMenu::SetActiveMailBadge};
    mail.OnLoadMailList.Add(m_LayerMailbox.Get(), &VornLayerMailbox::OnLoadMailList);
    mail.OnOpenMailbox.Add(m_LayerMailbox.Get(), &VornLayerMailbox::DialogShow);
    mail.OnReadMail.Add(this, &MailFeature::Collect);
    mail.OnNewMail.Add(&menu, [&menu, &mail] {
      menu.SetActiveMailBadge(true);
      mail.OnGetRequest(true);
    });
    GetHall().Get<SideMenuFeature>().OnNews.Add(this, [&mail](net::ZarnUdpRakNetSystemId system) {
      if (system == net::VornUdpRakNetSystemId::MailBoxSystem) mail.OnGetRequest(true);
    });
  }

  void OnLoaded(bool) override { VornMailboxManager::I().OnGetRequest(true); }
  void Stop() override { VornMailboxManager::I().Reset(); }

 private:
  // Shows one toast for each kind of item, however many mails it came with.
  void Collect(const net::MailReadResponse& response) {
    m_LayerMailbox->RemoveCollectedMessage(VornMailboxManager::I().CurrentMailIdList);
    GetHall().Goods.Receive({.Inventory = response.ReceivedUserInventory,
                             .Balances = response.Currencies,
                             .Announce = economy::Toasts::SumOfKind,
                             .Shown = economy::ToastAmount::Gain});
  }

  engine::Ref<VornLayerMailbox> m_LayerMailbox;
};

REGISTER_CLASS(MailFeature, "Zarn.Vorn.Hall.MailFeature");

}  // namespace
}  // namespace hall
