/*
 * Runs the shop, the crafting window and the pop-up for missing money on one shop client.
 * Callbacks of the windows check the price and send requests, and events of the client bring the
 * answers back, which are booked before the windows are told. Start creates the client and
 * AddScreens fills the windows, so both have to run before Connect binds them together. A Page
 * goes along with purchases and shop requests, so that the answer reaches the window that asked.
 * The state kept between calls is the last opened pack and how the avatar was changed for trying
 * on.
 */
#include "hall/features/ShopFeature.h"

#include <algorithm>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"
#include "economy/inventory/VornInventoryManager.h"
#include "economy/mail/VornMailboxManager.h"
#include "engine/reflect/Describe.h"
#include "framework/sound/SoundManager.h"
#include "hall/features/AchievementFeature.h"
#include "hall/features/FriendFeature.h"
#include "hall/features/GuideFeature.h"
#include "hall/features/ItemToastFeature.h"
#include "hall/features/LoadoutFeature.h"
#include "hall/features/PackFeature.h"
#include "hall/features/SendMailFeature.h"
#include "hall/features/SideMenuFeature.h"
#include "hall/features/WardrobeFeature.h"
#include "online/analytics/VornGameAnalytics.h"
#include "presentation/effects/ParticleEffectManager.h"
#include "ui/shop/VornLayerDovelShop.h"
#include "ui/shop/VornLayerInsufficientMoneyPopup.h"
#include "ui/shop/craft/VornLayerPopupCraft.h"
#include "ui/shop/packs/VornLayerOpenPack.h"
#include "ui/wardrobe/VornLayerFashionPreview.h"
#include "ui/widgets/CharacterPreview.h"

namespace hall {

using data::LocalizeSystem;
using data::ZarnTabShop;
using economy::VornDovelShopManager;
using economy::VornInventoryManager;
using net::ZarnCurrency;
using ui::ShopAction;

REGISTER_CLASS(ShopFeature, "Zarn.Vorn.Hall.ShopFeature");

ui::VornLayerDovelShop& ShopFeature::Screen() const {
  return *m_LayerDovelShop;
}

// Only Coin, Crystal and Ticket are compared with the balance. Any other currency has no message
// key and counts as payable. The exact price is enough: 300 coins pay for 300, while 299 lead to
// the message, the pop-up and false.
bool ShopFeature::CanPay(ZarnCurrency currency, int32_t price) {
  const char* lack = currency == ZarnCurrency::Coin      ? "NOT_ENOUGH_COIN"
                     : currency == ZarnCurrency::Crystal ? "NOT_ENOUGH_CRYSTAL"
                     : currency == ZarnCurrency::Ticket  ? "NOT_ENOUGH_TICKET"
                                                         : nullptr;
  if (lack == nullptr || GetHall().Money.AmountOf(currency) >= price) return true;
  Say(lack);
  ShowInsufficient(price, currency);
  return false;
}

bool ShopFeature::CanPay(const net::ItemPrice& price) {
  // Compares the amount from PriceToPay, so callers pass the price record as it is and do not work
  // out the sum themselves.
  return CanPay(price.CurrencyId, economy::PriceToPay(price));
}

void ShopFeature::ShowInsufficient(int32_t price, ZarnCurrency currency) {
  m_LayerInsufficientMoneyPopup->Show(price, currency);
}

void ShopFeature::Craft(const economy::Recipe& recipe, const std::string& name,
                        const std::string& assetPath) {
  m_LayerPopupCraft->SetDisplay(recipe, name, assetPath);
}

void ShopFeature::Start() {
  // Connect binds window callbacks to the address of this client, so it has to be created here,
  // before them.
  m_Client.emplace();
  m_Client->OnBusy.Add(this, [](bool isBusy) {
    // Only the start of a busy phase is reported, not its end.
    if (isBusy) online::VornGameAnalytics::Dialog("Shop");
  });
  GetHall().Watch(*m_Client);
}

void ShopFeature::AddScreens(framework::ScreenSet& screens) {
  using enum framework::ScreenOption;
  screens.Add("CommunityHall/VornLayerDovelShop", Hidden | Blocking, m_LayerDovelShop);
  screens.Add("CommunityHall/VornLayerPopupCraft", Hidden | Covering, m_LayerPopupCraft);
  screens.Add("CommunityHall/VornLayerInsufficientMoneyPopup", Hidden | Covering,
              m_LayerInsufficientMoneyPopup);
}

void ShopFeature::Connect() {
  ConnectShop();
  ConnectPopups();
  ConnectAnswers();
  GetHall().Get<SideMenuFeature>().Menu().Claim(ui::MenuButton::Shop, {this, &ShopFeature::Open});
}

void ShopFeature::ConnectShop() {
  Hall& hall = GetHall();
  m_LayerDovelShop->Init(hall.Money);
  m_LayerDovelShop->OnAction = {this, &ShopFeature::OnAction};
  m_LayerDovelShop->OnGuide = hall.Get<GuideFeature>().Opener(ui::GuideSubCategory::AcademyShop);
  hall.Portrait.ShowWith(*m_LayerDovelShop);
  hall.Hud.ShowMoneyWith(*m_LayerDovelShop);
  hall.Screens.Follow(*m_LayerDovelShop, {this, &ShopFeature::OnVisibilityChanged});
  // The parameter is generic so that one handler fits both events, whatever each of them passes. A
  // change in the inventory or in the mailbox can change what the shop shows.
  const auto refresh = [this](const auto&) { m_LayerDovelShop->Refresh(); };
  VornInventoryManager::I().OnUpdateInventory.Add(this, refresh);
  economy::VornMailboxManager::I().OnLoadMailList.Add(this, refresh);
}

void ShopFeature::ConnectPopups() {
  Hall& hall = GetHall();
  m_LayerPopupCraft->Init(VornInventoryManager::I(), hall.Money);
  m_LayerPopupCraft->OnCraft = {&*m_Client, &VornDovelShopManager::CraftItem};
  m_LayerPopupCraft->OnBuyMaterial = {&*m_Client, &VornDovelShopManager::BuyMaterial};
  // The crafting window reports only a price, so the currency is fixed to Coin here.
  m_LayerPopupCraft->OnNotEnoughCoins = [this](int32_t price) {
    ShowInsufficient(price, ZarnCurrency::Coin);
  };
  // The crafting window is only updated while it is visible. The shop is updated on each change,
  // even when it is hidden.
  hall.Money.OnChanged.Add(this, [this](const net::Currency&) {
    if (m_LayerPopupCraft->IsVisible()) m_LayerPopupCraft->UpdateMoney();
    m_LayerDovelShop->UpdateMoney();
  });

  m_LayerInsufficientMoneyPopup->Init(hall.Money);
  m_LayerInsufficientMoneyPopup->OnOpenShopRequest = [this] {
    m_Client->OpenShopRequest(Page::InsufficientMoney);
  };
  // If the money is not enough, CanPay shows this same pop-up again with the new price. No request
  // is sent then, so no answer will follow and the pop-up has to be told at once that the purchase
  // failed.
  m_LayerInsufficientMoneyPopup->OnPurchase = [this](const Product& product) {
    if (CanPay(*product->ItemPrice)) {
      m_Client->PurchaseItem(*product, Page::InsufficientMoney);
    } else {
      m_LayerInsufficientMoneyPopup->OnPurchasedIncompleted();
    }
  };
  m_LayerInsufficientMoneyPopup->OnGoToShop = [this] { GoToShop(ZarnTabShop::Currency); };
}

void ShopFeature::ConnectAnswers() {
  m_Client->OnOpened.Add(this, &ShopFeature::OnOpened);
  m_Client->OnPurchased.Add(this, &ShopFeature::OnPurchased);
  m_Client->OnPackPurchased.Add(this, &ShopFeature::OnPackPurchased);
  m_Client->OnPurchaseIncompleted.Add(this, &ShopFeature::OnPurchaseIncompleted);
  m_Client->OnCraftCompleted.Add(this, &ShopFeature::OnCrafted);
  m_Client->OnCraftIncompleted.Add(this, &ShopFeature::OnCraftIncompleted);
  m_Client->OnBuyMaterialCompleted.Add(this, &ShopFeature::OnMaterialsBought);
  // Only the start of the waiting stops the purchases. When it ends, there is nothing to undo
  // here.
  economy::Certainty::Current().OnUnclear.Add(this, [this](bool isWaiting) {
    if (isWaiting) StopBuying();
  });
  // The pack screen belongs to PackFeature, but drawing again needs the product in m_Pack and the
  // client, so this feature handles it.
  Packs().DrawAgainCallback = {this, &ShopFeature::DrawAgain};
}

ui::VornLayerOpenPack& ShopFeature::Packs() const {
  return GetHall().Get<PackFeature>().Screen();
}

void ShopFeature::Open() {
  // The tab has to be set before the request, because the screen is built from it when the answer
  // arrives in OnOpened.
  m_LayerDovelShop->ShopSelectTab = data::GameConfigModel::I().DefaultShopTab;
  m_Client->OpenShopRequest(Page::DovelShop);
}

void ShopFeature::GoToShop(ZarnTabShop tab) {
  GetHall().Screens.HideCovering(m_LayerDovelShop.Get());
  // A shop that is already open only switches its tab and sends no request. A closed one remembers
  // the tab and opens with the answer.
  if (m_LayerDovelShop->IsVisible()) return m_LayerDovelShop->ForceSwitchTab(tab);
  m_LayerDovelShop->ShopSelectTab = tab;
  m_Client->OpenShopRequest(Page::DovelShop);
}

// Undoes what depends on an open shop: the avatar gets its own look back, the gift in the mail
// screen is cleared, and both pop-ups close. Opening needs no work here.
void ShopFeature::OnVisibilityChanged(bool isOpen) {
  if (isOpen) return;
  TryOn(nullptr);
  GetHall().Get<SendMailFeature>().Screen().SetDefault();
  m_LayerPopupCraft->DialogHide();
  m_LayerInsufficientMoneyPopup->DialogHide();
}

void ShopFeature::OnOpened(Page page, Reply<net::DovelShopResponse> response) {
  // A match may have been found in the meantime.
  if (GetHall().HandOff.IsLocked()) return;
  // The pop-up has asked for the products itself, so its answer must not set up the shop screen.
  if (page == Page::InsufficientMoney) return m_LayerInsufficientMoneyPopup->SetupShop(*response);
  const auto own = battle::LocalCharacter();
  // There may be no local character, and then the screen gets null instead of an avatar to rotate.
  m_LayerDovelShop->SetRotateActor(own ? &own->GetObject() : nullptr);
  m_LayerDovelShop->SetupShop(*response);
}

void ShopFeature::OnAction(ShopAction action, const Product& product) {
  switch (action) {
    case ShopAction::Buy:
      return Buy(product);
    case ShopAction::Rent:
      return Rent(product);
    case ShopAction::Craft:
      return CraftPiece(product);
    case ShopAction::Gift:
      return Gift(product);
    case ShopAction::TryOn:
      return TryOn(product);
    case ShopAction::Preview:
      return GetHall().Get<WardrobeFeature>().Preview().DisplayItem(product->ProductName,
                                                                    economy::FashionIn(*product));
  }
}

void ShopFeature::Buy(const Product& product) {
  // Without enough money no request is sent, so the confirmation is closed here and not by an
  // answer.
  if (!CanPay(*product->ItemPrice)) return m_LayerDovelShop->HideConfirm();
  // A product with a TicketItem is a pack. It takes the other request, whose answer arrives in
  // OnPackPurchased instead of OnPurchased.
  if (!product->TicketItem) return m_Client->PurchaseItem(*product, Page::DovelShop);
  m_Client->PurchasePack(*product, Page::DovelShop);
}

// Needs m_Pack, which OnPackPurchased sets just before it opens a pack. The request is only sent
// if the money is enough. If the check or the request fails, the pack screen offers to draw again.
void ShopFeature::DrawAgain() {
  const bool isBuying =
      CanPay(*m_Pack->ItemPrice) && m_Client->PurchasePack(*m_Pack, Page::DovelShop);
  if (!isBuying) Packs().ShowDrawAgain();
}

void ShopFeature::Rent(const Product& product) {
  if (CanPay(*product->ItemPrice)) m_Client->RentalItem(*product, Page::DovelShop);
}

// Dresses the avatar in the product, or gives it its own look back if the product is null. Each
// look starts as a copy of the appearance in UserDetail, in which at most the slot of the product
// is changed. The copy keeps the try-on out of the original record.
void ShopFeature::TryOn(const Product& product) {
  const auto own = battle::LocalCharacter();
  // Rebuilding a body is slow, so it is only done if something has changed.
  if (!own || (!product && !m_IsTryingOn)) return;
  m_IsTryingOn = bool(product);
  const float turn = product ? ui::CharacterPreview::TurnFor(product->SubType) : 0;
  // Turn takes a difference, so the previous angle is subtracted and the new one stored in the
  // same step. If m_Turn is 30 and the new angle is 180, the avatar turns by 150. A null product
  // then turns it by -180, back to where it started.
  own->GetObject().Turn({0, turn - std::exchange(m_Turn, turn), 0});
  const auto look = engine::New<net::UserAppearance>();
  look->Copy(own->UserDetail->UserAppearance);
  if (product) look->ChangeByType(net::EquipmentType::Fashion, product->SubType, product->ItemId);
  economy::ClassLooks& looks = GetHall().Get<LoadoutFeature>().Looks();
  looks.UpdateActorUserAppearance(*own, *look, false);
  looks.OnUpdateActorUserAppearance(*own);
  // Restoring the own look ends here. The effect is only for a product that is put on.
  if (!product) return;
  const auto effect = presentation::ParticleEffectManager::GetParticleEffect(
      presentation::ParticleEffectType::Effect, "P_Character");
  if (effect) effect->Attach(&own->GetObject());
}

void ShopFeature::CraftPiece(const Product& product) {
  const auto recipe = economy::FindRecipe(data::MaterialType::Equipment, product->ItemId);
  // A product without a recipe opens no window.
  if (recipe) Craft(*recipe, product->ProductName, product->AssetPath);
}

void ShopFeature::Gift(const Product& product) {
  // Nothing is paid here. The item has to be set before the friend list opens, and it is cleared
  // by SetDefault when the shop closes.
  GetHall().Get<SendMailFeature>().Screen().SetShopitem({.ItemId = product->ItemId,
                                                         .ItemGroupType = product->ItemGroupType,
                                                         .MetadataType = product->MetadaType,
                                                         .ItemPrice = *product->ItemPrice});
  GetHall().Get<FriendFeature>().Screen().OpenFriends(social::FriendListState::ShopMail);
}

void ShopFeature::OnPurchased(const economy::Purchase& purchase,
                              Reply<net::PurchaseCashShopItemResponse> response) {
  Celebrate("PURCHASED_SUCCESS");
  const auto& inventory = response->UserInventory;
  // The goods are booked before the windows are told, so that they already find the new items and
  // balances.
  GetHall().Goods.Receive({.Inventory = inventory, .Balances = response->UserCurrencies});
  int32_t expireDate = 0;
  if (inventory && inventory->BackpackItemList) {
    // The date of the last item wins. It stays 0 if the answer has no list or an empty one.
    for (const auto& item : inventory->BackpackItemList) expireDate = item->ExpireDate;
  }
  const economy::BaseShopItem& product = purchase.Product;
  // Comes before the check of the page, because a package can be bought from either window and its
  // effects have to apply in both cases.
  if (product.MetadaType == net::MetadataType::Package) OnPackagePurchased(product);
  if (purchase.Page == Page::InsufficientMoney)
    return m_LayerInsufficientMoneyPopup->OnPurchasedCompleted();
  m_LayerDovelShop->OnPurchasedCompleted();
  const bool isClothing = product.ItemGroupType == net::ItemGroupType::Equipment;
  // The shop may have been closed while the request was under way. The clothes are then owned, but
  // no preview opens.
  if (!isClothing || !m_LayerDovelShop->IsVisible()) return;
  GetHall().Get<WardrobeFeature>().Preview().DisplayItem(product.ProductName,
                                                         economy::FashionIn(product), expireDate);
}

void ShopFeature::OnPackagePurchased(const economy::BaseShopItem& bought) {
  // The ItemId is looked up in the package table, so this may only be called for a product whose
  // metadata type is Package.
  const auto package = data::FindRow<data::Package>(bought.ItemId);
  // The lobby's answer does not contain the VIP status, so it is set here.
  if (package->VipDuration > 0) {
    // Set before CheckBadge, so that the check already sees the new status.
    data::UserCache()->CurrentCharacterFullData()->Data->IsVip = true;
    GetHall().Get<AchievementFeature>().Manager().CheckBadge();  // finished homework can be claimed
  }
  // One content with a PerUserAmount above 0 is enough to make the package limited. With amounts
  // of 0, 0 and 1 the shop is loaded again, with 0, 0 and 0 it is not.
  const bool isLimited = std::ranges::any_of(
      package->ShopPackages, [](const auto& stock) { return stock->PerUserAmount > 0; });
  if (!isLimited || !m_LayerDovelShop->IsVisible()) return;
  // This may have been the last one.
  m_LayerDovelShop->ShopSelectTab = m_LayerDovelShop->CurrentSelectTab();
  // The current tab has just been stored as the one to select, so the player stays on it when the
  // answer sets up the shop again.
  m_Client->OpenShopRequest(Page::DovelShop);
}

// If the player keeps the pack for later, the answer contains its ticket instead of its contents.
void ShopFeature::OnPackPurchased(const economy::Purchase& purchase,
                                  Reply<net::PurchasePackResponse> response) {
  // If the shop was closed before the answer arrived, the pack is treated like one that is kept:
  // toasts announce the items and no pack screen opens.
  const bool isOpened = m_LayerDovelShop->IsVisible() && !purchase.Product.IsKeepInInventory;
  // The toast for a pack that is kept has a sound of its own.
  isOpened ? Celebrate("PURCHASED_SUCCESS") : Say("PURCHASED_SUCCESS");
  // An opened pack presents its contents itself, so toasts would announce them a second time.
  GetHall().Goods.Receive(
      {.Inventory = response->UserInventory,
       .Balances = response->UserCurrencies,
       .Announce = isOpened ? economy::Toasts::None : economy::Toasts::EachItem});
  m_LayerDovelShop->OnPurchasedCompleted();
  if (!isOpened) return;
  // DrawAgain needs the product after this call has ended, so a copy is kept instead of a
  // reference to the purchase.
  m_Pack = engine::New<economy::BaseShopItem>(purchase.Product);
  GetHall().Get<PackFeature>().Open(response->UserInventory, m_Pack->ItemPrice);
}

void ShopFeature::OnPurchaseIncompleted(Page page) {
  if (page == Page::InsufficientMoney) {
    return m_LayerInsufficientMoneyPopup->OnPurchasedIncompleted();
  }
  m_LayerDovelShop->OnPurchasedIncompleted();
  // The failed purchase may have been another draw from the open pack screen, so that screen
  // closes too.
  Packs().Close();
}

void ShopFeature::OnCrafted(int32_t alchemyId, Reply<net::CraftItemResponse> response) {
  GetHall().Goods.Receive({.Inventories = response->UserInventorys,
                           .Balances = response->Currencys,
                           .How = economy::Filing::Replace});
  m_LayerPopupCraft->DialogHide();
  // The balances are already booked and the window is closed at this point. An answer without
  // items therefore still counts as paid, but gets its own message and no celebration.
  if (!response->UserInventorys) return Say("CRAFTED_SUCCESS_BUT_NO_ITEM_RESPONSE");
  Celebrate("CRAFTED_SUCCESS");
  m_LayerDovelShop->OnPurchasedCompleted();
  // The fitting room presents hair styles and uniforms itself.
  const auto recipe = data::FindRow<data::AlchemyMain>(alchemyId);
  // Only equipment is presented. For other materials the message and the sound are enough.
  if (recipe->MaterialType != data::MaterialType::Equipment) return;
  const auto facts =
      battle::InventoryHelper::GetData(recipe->ItemId, net::ItemGroupType::Equipment);
  if (m_LayerDovelShop->IsVisible())
    GetHall().Get<WardrobeFeature>().Preview().DisplayItem(facts->Name, {recipe->ItemId});
  GetHall().Get<ItemToastFeature>().OnShowPopUpMessage(*facts, 1, 0);
}

void ShopFeature::OnCraftIncompleted() {
  m_LayerPopupCraft->DialogHide();
  m_LayerDovelShop->OnPurchasedIncompleted();
}

// An answer without AddInventory means that nothing was bought. The balances are still booked and
// the crafting window is still told, so that it does not go on waiting.
void ShopFeature::OnMaterialsBought(Reply<net::BuyMaterialResponse> response) {
  response->AddInventory ? Celebrate("BUY_COMPLETED") : Say("CAN_NOT_BUY_ITEM");
  GetHall().Goods.Receive({.Inventory = response->AddInventory, .Balances = response->Currencys});
  m_LayerPopupCraft->BuyCompleted();
}

void ShopFeature::StopBuying() {
  // It is not known here which window is waiting, so both are told that their purchase failed. For
  // the shop page this also closes the pack screen.
  for (const Page page : {Page::DovelShop, Page::InsufficientMoney}) OnPurchaseIncompleted(page);
  m_LayerPopupCraft->DialogHide();
}

void ShopFeature::Say(const char* key) {
  GetHall().Messages.ShowMessagePopUp(LocalizeSystem::Get(key));
}

// Contains the message of Say, so a caller uses one or the other. Say alone is for results that
// should not play the sound of a purchase.
void ShopFeature::Celebrate(const char* key) {
  Say(key);
  framework::SoundManager::PlayAudio(framework::SoundType::SoundEffect,
                                     framework::UniversalSoundName::Buy);
}

}  // namespace hall
