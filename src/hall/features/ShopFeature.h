#pragma once

#include <optional>

#include "data/config/GameConfigModel.h"
#include "economy/shop/VornDovelShopManager.h"
#include "hall/HallFeature.h"
#include "net/protocol/player/Currency.h"

namespace economy {
struct Recipe;
}
namespace ui {
enum class ShopAction;
class VornLayerDovelShop;
class VornLayerInsufficientMoneyPopup;
class VornLayerOpenPack;
class VornLayerPopupCraft;
}  // namespace ui

namespace hall {

// Connects the premium shop, the workshop and the pop-up for missing money to the lobby.
class ShopFeature : public HallFeature {
 public:
  economy::VornDovelShopManager& Client() { return *m_Client; }
  ui::VornLayerDovelShop& Screen() const;

  // Call it before anything that costs money. True if the player has enough. Otherwise it shows how
  // much is missing, and opens a pop-up with ways to get more.
  bool CanPay(net::ZarnCurrency currency, int32_t price);
  bool CanPay(const net::ItemPrice& price);
  void ShowInsufficient(int32_t price, net::ZarnCurrency currency);
  // Closes all other screens and opens the shop on this tab.
  void GoToShop(data::ZarnTabShop tab);
  // Opens the pop-up for crafting an item, with the icon of this asset. CraftClient reports when it
  // is done; the item is then in the inventory.
  void Craft(const economy::Recipe& recipe, const std::string& name, const std::string& assetPath);

  void Start() override;
  void AddScreens(framework::ScreenSet& screens) override;
  void Connect() override;

 private:
  using Product = economy::ProductRef;
  using Page = economy::ZarnShopPage;
  template <class Record>
  using Reply = const engine::Shared<Record>&;

  ui::VornLayerOpenPack& Packs() const;
  void ConnectShop();
  void ConnectPopups();
  void ConnectAnswers();
  void Open();
  void OnVisibilityChanged(bool isOpen);
  void OnOpened(Page page, Reply<net::DovelShopResponse> response);
  void OnAction(ui::ShopAction action, const Product& product);
  void Buy(const Product& product);
  void Rent(const Product& product);
  void TryOn(const Product& product);
  void CraftPiece(const Product& product);
  void Gift(const Product& product);

  void OnPurchased(const economy::Purchase& purchase,
                   Reply<net::PurchaseCashShopItemResponse> response);
  void OnPackagePurchased(const economy::BaseShopItem& bought);
  void OnPackPurchased(const economy::Purchase& purchase,
                       Reply<net::PurchasePackResponse> response);
  // Buys the pack that was just opened once more.
  void DrawAgain();
  void OnPurchaseIncompleted(Page page);
  void OnCrafted(int32_t alchemyId, Reply<net::CraftItemResponse> response);
  void OnCraftIncompleted();
  void OnMaterialsBought(Reply<net::BuyMaterialResponse> response);
  void StopBuying();
  void Say(const char* key);
  void Celebrate(const char* key);

  std::optional<economy::VornDovelShopManager> m_Client;
  engine::Ref<ui::VornLayerDovelShop> m_LayerDovelShop;
  engine::Ref<ui::VornLayerInsufficientMoneyPopup> m_LayerInsufficientMoneyPopup;
  engine::Ref<ui::VornLayerPopupCraft> m_LayerPopupCraft;
  Product m_Pack;  // the one that was opened last
  bool m_IsTryingOn = false;
  float m_Turn = 0;  // of the avatar, so that it shows what it tries on
};

}  // namespace hall
