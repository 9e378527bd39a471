/*
 * Links the market screen to its client: the screen's callbacks send requests, and the client's
 * events bring the answers back. Start must come first, because Connect stores pointers to the
 * client in those callbacks. Answers that change balances or items go through the hall's Goods, so
 * the rest of the hall learns of them too. Purchases and claims end with a message that the goods
 * come by mail.
 */
#include <optional>

#include "data/localize/LocalizeSystem.h"
#include "economy/inventory/VornInventoryManager.h"
#include "economy/market/VornMarketplaceManager.h"
#include "engine/reflect/Describe.h"
#include "hall/HallFeature.h"
#include "hall/features/ShopFeature.h"
#include "hall/features/SideMenuFeature.h"
#include "online/analytics/VornGameAnalytics.h"
#include "ui/shop/market/VornLayerMarketplace.h"

namespace hall {
namespace {

using data::LocalizeSystem;
using economy::VornInventoryManager;
using economy::VornMarketplaceManager;
using Screen = ui::VornLayerMarketplace;

// Connects the players' market with the lobby.
class MarketplaceFeature : public HallFeature {
 public:
  void Start() override {
    m_Client.emplace();
    // Logs only the start of a busy phase and ignores its end, so one phase is not counted twice.
    m_Client->OnBusy.Add(this, [](bool isBusy) {
      if (isBusy) online::VornGameAnalytics::Dialog("Marketplace");
    });
    GetHall().Watch(*m_Client);
  }

  void AddScreens(framework::ScreenSet& screens) override {
    screens.Add("CommunityHall/VornLayerMarketplace", framework::Hidden | framework::Blocking,
                m_LayerMarketplace);
  }

  void Connect() override {
    Hall& hall = GetHall();
    Screen& screen = *m_LayerMarketplace;
    hall.Get<SideMenuFeature>().Menu().Claim(ui::MenuButton::MarketPlace,
                                             {&screen, &Screen::DialogShow});
    hall.Hud.ShowMoneyWith(screen);
    screen.OnSearch = {&*m_Client, &VornMarketplaceManager::MarketplaceSearchPostRequest};
    screen.OnBuy = {&*m_Client, &VornMarketplaceManager::MarketplaceBuyRequest};
    screen.OnClaim = {&*m_Client, &VornMarketplaceManager::MarketplaceClaimPostRequest};
    screen.OnCreatePost = {&*m_Client, &VornMarketplaceManager::MarketplaceCreatePostRequest};
    screen.OnGetUserPostList = {&*m_Client, &VornMarketplaceManager::MarketplaceGetUserPostRequest};
    // The shop feature is looked up when the player lacks coins, not while the features are being
    // connected.
    screen.OnNotEnoughCoins = [&hall](int32_t price) {
      hall.Get<ShopFeature>().ShowInsufficient(price, net::ZarnCurrency::Coin);
    };
    screen.Init(VornInventoryManager::I());
    // The event reports every currency, but the market trades in coins, so other balances must not
    // reach the screen.
    hall.Money.OnChanged.Add(&screen, [&screen](const net::Currency& money) {
      if (money.CurrencyId == net::ZarnCurrency::Coin) screen.OnGetCurrency(money.Amount);
    });

    m_Client->OnPosts.Add(&screen, &Screen::SetupPostList);
    m_Client->OnUserPosts.Add(&screen, &Screen::SetupUserPostList);
    m_Client->OnBought.Add(this, &MarketplaceFeature::OnBought);
    m_Client->OnClaimSuccess.Add(this, &MarketplaceFeature::OnClaimed);
    m_Client->OnCreatePost.Add(this, &MarketplaceFeature::OnOffered);
  }

  void OnLoaded(bool) override {
    // Loads an open market again, as its offers may have changed meanwhile. A hidden one is left
    // alone.
    if (m_LayerMarketplace->IsVisible()) m_LayerMarketplace->Refresh();
  }

 private:
  void OnBought(const net::MarketplaceBuyResponse& response) {
    // Only the balances are booked here, because the item itself arrives by mail.
    GetHall().Goods.Receive({.Balances = response.CurrencyList});
    TellOfMail();
  }

  void OnClaimed() {
    m_LayerMarketplace->SetSuccessClaim();
    TellOfMail();
  }

  // Inventory and balances are booked even when the answer holds no new post. The ticket and the
  // list of offers change only if there is one.
  void OnOffered(const net::MarketplaceCreatePostResponse& response) {
    GetHall().Goods.Receive({.Inventory = response.Inventory,
                             .Balances = response.CurrencyList,
                             .How = economy::Filing::Replace});
    if (response.NewPostData) {
      // Comes before the screen update, so that the ticket count is already right if the screen
      // reads it.
      UseTicket(response);
      m_LayerMarketplace->SetupCreatePostUserPostList(response);
    }
  }

  // A premium offer uses up one ticket. The lobby's answer contains the change only if the offered
  // item comes from the same inventory as the ticket.
  static void UseTicket(const net::MarketplaceCreatePostResponse& response) {
    // Suppose a premium offer is made. If the answer carries the Utility inventory, the ticket is
    // already deducted there, and taking one off again would count it twice. With another
    // inventory, or none, this is false and one ticket is deducted below.
    const bool isTold = response.Inventory && response.Inventory->InventoryType ==
                                                  engine::EnumText(net::InventoryType::Utility);
    if (response.NewPostData->MyPostType != net::PostType::Premium || isTold) return;
    VornInventoryManager& inventory = VornInventoryManager::I();
    // If no ticket is found, nothing is deducted.
    if (const auto ticket = inventory.GetUtilityItem(data::EffectKey::PremiumTradePost)) {
      // The mail copy and the item keep separate amounts, so both go down by one.
      inventory.DecreaseMailCopy(*ticket, 1);
      inventory.DecreaseItemAmount(*ticket, 1);
    }
  }

  void TellOfMail() {
    GetHall().Messages.ShowMessagePopUp(LocalizeSystem::Get("MARKETPLACE_SENT_BY_MAIL"));
  }

  // The screen's callbacks point into this optional, so it must not be emplaced again after
  // Connect.
  std::optional<VornMarketplaceManager> m_Client;
  engine::Ref<Screen> m_LayerMarketplace;
};

REGISTER_CLASS(MarketplaceFeature, "Zarn.Vorn.Hall.MarketplaceFeature");

}  // namespace
}  // namespace hall
