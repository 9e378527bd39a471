#pragma once

#include <map>
#include <optional>
#include <string>

#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/player/Currency.h"
#include "net/protocol/shop/PremiumShopRecords.h"
#include "ui/progression/mail/VornMailInventory.h"
#include "ui/widgets/Pictures.h"

namespace engine {
class Button;
class InputField;
class Label;
}  // namespace engine
namespace net {
struct SendMailRequest;
struct UserFriend;
}  // namespace net

namespace ui {

class Question;

// A product of the premium shop that is to be bought for a friend.
struct ShopGift {
  int32_t ItemId = 0;
  net::ItemGroupType ItemGroupType = {};
  net::MetadataType MetadataType = {};
  net::ItemPrice ItemPrice;
};

// Lets the player write a mail to a friend, and attach a gift: an owned item, or one from the
// premium shop. A gift costs postage.
//   screen.SetShopitem(product);  // the shop, which then lets the player choose a friend
//   screen.Open(recipient, true);
class VornLayerSendMail : public framework::ZarnBaseDialog {
 public:
  using Slots = VornMailInventory::Slots;

  // The second argument is the item id of the gift, which is not part of the request. The owner
  // must call OnSendMailResponse or show an error.
  engine::Callback<const net::SendMailRequest&, int32_t> OnSendMail;
  engine::Callback<> OnShopGiftSent;

  // The owner must keep the list up to date.
  void SetupBackpack(const Slots& giftables) { m_Giftables = giftables; }
  // Call it for every changed balance.
  void UpdateMoney(const net::Currency& currency);

  // A gift from the shop stays selected until it was sent, or until SetDefault.
  void SetShopitem(const ShopGift& product);
  // A normal mail has no gift at first. A text stays if the screen was closed from outside, for
  // example by a search for a match.
  void Open(const net::UserFriend& recipient, bool isShop);
  // Removes the gift.
  void SetDefault();
  // Removes the gift if it is an owned item, because the player may no longer have it.
  void RemoveOwnGift();
  void OnSendMailResponse();

  void ShowSelectGiftPanel();
  void OnMessageInputfieldValueChanged();
  void SendMail();
  // Asks first if the player has begun to write.
  void CloseWindow();
  void Leave();

  void OnCreate() override;

  FIELDS(BASE(ZarnBaseDialog), m_RecipientName, m_RecipientLevel, m_OnlineText, m_RecipientIcon,
         AvatarSprites, OnlineColor, OfflineColor, m_MessageInputField, m_MessageCounter,
         m_SelectGiftButton, m_GiftSelected, m_GiftNotSelected, m_GiftIcon, m_GiftFrame,
         m_ItemNameText, m_ItemAmountText, m_GiftPrice, m_GiftPriceIcon, m_GiftPriceText,
         m_SendingFeeText, m_CurrentCoinText, m_SendMailBtn, m_MailInventory, m_DraftQuestion)
  using Self = VornLayerSendMail;
  OPERATIONS(&Self::ShowSelectGiftPanel, &Self::OnMessageInputfieldValueChanged, &Self::SendMail,
             &Self::CloseWindow, &Self::Leave)

 private:
  struct Gift {
    engine::Shared<net::BridgeItem> Item;
    std::string InventoryType;
    int32_t ItemUID = 0;
    int32_t Quantity = 1;
    std::optional<net::Currency> ShopPrice;
  };

  void ShowRecipient(const net::UserFriend& recipient);
  void OnGiftChosen(const MailGift& gift);
  void OnItemSelected(std::optional<Gift> gift);
  bool IsShopGift() const { return m_Gift && m_Gift->ShopPrice; }
  int32_t SendingFee() const;
  void CheckAffordable();
  bool CanPay() const;

  engine::Ref<engine::Label> m_RecipientName;
  engine::Ref<engine::Label> m_RecipientLevel;
  engine::Ref<engine::Label> m_OnlineText;
  engine::Ref<engine::Image> m_RecipientIcon;
  Sprites AvatarSprites;  // by gender
  engine::Color OnlineColor;
  engine::Color OfflineColor;
  engine::Ref<engine::InputField> m_MessageInputField;
  engine::Ref<engine::Label> m_MessageCounter;
  engine::Ref<engine::Button> m_SelectGiftButton;
  engine::Ref<engine::Object> m_GiftSelected;
  engine::Ref<engine::Object> m_GiftNotSelected;
  engine::Ref<engine::Image> m_GiftIcon;
  engine::Ref<engine::Image> m_GiftFrame;
  engine::Ref<engine::Label> m_ItemNameText;
  engine::Ref<engine::Label> m_ItemAmountText;
  engine::Ref<engine::Object> m_GiftPrice;
  engine::Ref<engine::Image> m_GiftPriceIcon;
  engine::Ref<engine::Label> m_GiftPriceText;
  engine::Ref<engine::Label> m_SendingFeeText;
  engine::Ref<engine::Label> m_CurrentCoinText;
  engine::Ref<engine::Button> m_SendMailBtn;
  engine::Ref<VornMailInventory> m_MailInventory;
  engine::Ref<Question> m_DraftQuestion;

  Slots m_Giftables = Slots::New();
  std::map<net::ZarnCurrency, int32_t> m_Balances;
  int32_t m_UserId = 0;
  std::string m_SentPlayerName;
  std::optional<Gift> m_Gift;
};

}  // namespace ui
