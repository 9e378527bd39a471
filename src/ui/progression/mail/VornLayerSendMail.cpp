/*
 * Lets the player write to one friend and attach a gift from the backpack or the shop. Both kinds
 * of gift go through OnItemSelected, the one place that changes m_Gift and the widgets that depend
 * on it; a gift from the shop also carries a ShopPrice. Changes of the gift, the message or a
 * balance end in CheckAffordable, which decides whether the send button can be pressed. The form
 * is emptied by OnSendMailResponse and not by SendMail, so the text and gift remain until the mail
 * is reported as sent.
 */
#include "ui/progression/mail/VornLayerSendMail.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/localize/LocalizeSystem.h"
#include "economy/shop/BaseShopItem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/PlayerText.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "net/protocol/player/UserData.h"
#include "net/protocol/progression/MailRecords.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/Question.h"
#include "ui/widgets/items/ItemFacts.h"

namespace ui {

using battle::InventoryHelper;
using data::LocalizeSystem;
using engine::Format;
using net::ZarnCurrency;

REGISTER_CLASS(VornLayerSendMail, "Zarn.Vorn.Layer.SendMail.VornLayerSendMail");

void VornLayerSendMail::OnCreate() {
  ZarnBaseDialog::OnCreate();
  m_MailInventory->OnChosen = {this, &VornLayerSendMail::OnGiftChosen};
}

void VornLayerSendMail::UpdateMoney(const net::Currency& currency) {
  m_Balances[currency.CurrencyId] = currency.Amount;
  // The update may be about another currency. Coins that have not been reported yet are read as 0.
  const int32_t coins = m_Balances[ZarnCurrency::Coin];
  m_CurrentCoinText->Text = AmountText(coins);
  m_MailInventory->UpdateCurrentCoin(coins);
  CheckAffordable();
}

void VornLayerSendMail::SetShopitem(const ShopGift& product) {
  const net::ItemPrice& price = product.ItemPrice;
  net::Currency cost;
  cost.CurrencyId = price.CurrencyId;
  cost.Amount = economy::PriceToPay(price);
  OnItemSelected(Gift{.Item = InventoryHelper::GetData(product.ItemId, product.ItemGroupType),
                      .InventoryType = engine::EnumText(product.MetadataType),
                      .ItemUID = product.ItemId,
                      .ShopPrice = cost});
}

void VornLayerSendMail::Open(const net::UserFriend& recipient, bool isShop) {
  // A gift from the shop that SetShopitem has selected must survive the opening; otherwise the
  // screen starts without a gift.
  if (!isShop) SetDefault();
  // A draft is kept for the same friend but must not reach another one. The comparison has to come
  // before ShowRecipient, which overwrites m_UserId.
  if (recipient.UserId != m_UserId) m_MessageInputField->Clear();
  ShowRecipient(recipient);
  m_MailInventory->Close();
  DialogShow();
  // Brings the screen in front of the friend list, which stays open.
  m_System->CommandChangeSort(DialogType(), DialogSort());
}

void VornLayerSendMail::ShowRecipient(const net::UserFriend& recipient) {
  m_UserId = recipient.UserId;
  m_SentPlayerName = engine::SafeName(recipient.UserName);
  m_RecipientName->Text = m_SentPlayerName;
  m_RecipientLevel->Text = Format("Lv.{0}", recipient.Level);
  m_OnlineText->Text = LocalizeSystem::Get(recipient.IsOnline ? "ONLINE" : "OFFLINE");
  m_OnlineText->Color = recipient.IsOnline ? OnlineColor : OfflineColor;
  ShowSprite(m_RecipientIcon,
             PortraitOf(AvatarSprites, recipient.Gender, "The recipient's gender has no picture."));
}

void VornLayerSendMail::SetDefault() {
  OnItemSelected(std::nullopt);
}

void VornLayerSendMail::RemoveOwnGift() {
  // A shop gift stays, because the button for choosing gifts is disabled while there is one.
  if (!IsShopGift()) SetDefault();
}

void VornLayerSendMail::OnSendMailResponse() {
  // Has to be read before SetDefault drops the gift.
  const bool wasShopGift = IsShopGift();
  SetDefault();
  m_MessageInputField->Clear();
  if (!wasShopGift) return;
  DialogHide();
  OnShopGiftSent();
}

void VornLayerSendMail::ShowSelectGiftPanel() {
  SetDefault();
  m_MailInventory->Open(m_Giftables, m_SentPlayerName);
}

void VornLayerSendMail::OnMessageInputfieldValueChanged() {
  m_MessageCounter->Text = Format("{0}/{1}", engine::Utf16Length(m_MessageInputField->Text()),
                                  m_MessageInputField->CharacterLimit);
  CheckAffordable();
}

void VornLayerSendMail::SendMail() {
  const std::string& message = m_MessageInputField->Text();
  // A gift or a message alone is enough, as in CheckAffordable.
  if (!m_Gift && message.empty()) return;
  net::SendMailRequest request;
  request.UserId = m_UserId;
  request.Message = message;
  if (m_Gift) {
    request.IsShop = IsShopGift();
    request.InventoryType = m_Gift->InventoryType;
    request.ItemUID = m_Gift->ItemUID;
    request.Quantity = m_Gift->Quantity;
  }
  OnSendMail(request, m_Gift ? m_Gift->Item->Id : 0);
}

void VornLayerSendMail::CloseWindow() {
  // Spaces alone do not count as a draft, so the screen then closes without a question.
  engine::Trim(m_MessageInputField->Text()).empty() ? Leave() : m_DraftQuestion->Ask();
}

void VornLayerSendMail::Leave() {
  m_MessageInputField->Clear();
  RemoveOwnGift();
  DialogHide();
}

void VornLayerSendMail::OnGiftChosen(const MailGift& gift) {
  OnItemSelected(Gift{.Item = InventoryHelper::GetData(*gift.Slot),
                      .InventoryType = VornMailInventory::InventoryTypeOf(*gift.Slot),
                      .ItemUID = gift.Slot->UID,
                      .Quantity = gift.Quantity});
}

void VornLayerSendMail::OnItemSelected(std::optional<Gift> gift) {
  // A gift whose item was not found counts as none. The code below and SendingFee can therefore
  // use Item without a check.
  m_Gift = gift && gift->Item ? std::move(gift) : std::nullopt;
  m_GiftSelected->SetActive(bool(m_Gift));
  m_GiftNotSelected->SetActive(!m_Gift);
  m_GiftPrice->SetActive(IsShopGift());
  // A gift from the shop cannot be exchanged for one from the backpack here.
  m_SelectGiftButton->IsInteractable = !IsShopGift();
  if (m_Gift) {
    ShowSprite(m_GiftIcon, IconOf(*m_Gift->Item));
    ShowSprite(m_GiftFrame, FrameOf(*m_Gift->Item));
    m_ItemNameText->Text = m_Gift->Item->Name;
    // A single item is shown without a number.
    m_ItemAmountText->Text = m_Gift->Quantity > 1 ? AmountText(m_Gift->Quantity) : "";
  }
  if (IsShopGift()) {
    const net::Currency& price = *m_Gift->ShopPrice;
    ShowSprite(m_GiftPriceIcon, InventoryHelper::GetCurrencySprite(int32_t(price.CurrencyId)));
    m_GiftPriceText->Text = AmountText(price.Amount);
  }
  m_SendingFeeText->Text = AmountText(SendingFee());
  CheckAffordable();
}

int32_t VornLayerSendMail::SendingFee() const {
  return m_Gift ? VornMailInventory::FeeOf(*m_Gift->Item, m_Gift->Quantity) : 0;
}

void VornLayerSendMail::CheckAffordable() {
  // Text that consists of spaces is not empty here, unlike in CloseWindow.
  const bool isEmpty = !m_Gift && m_MessageInputField->Text().empty();
  m_SendMailBtn->IsInteractable = !isEmpty && CanPay();
}

bool VornLayerSendMail::CanPay() const {
  const int32_t fee = SendingFee();
  const auto has = [this](ZarnCurrency currency, int32_t amount) {
    const auto found = m_Balances.find(currency);
    // A currency without a reported balance counts as 0. That still covers a fee of 0, so a mail
    // without a gift can be sent before any balance has arrived.
    return (found == m_Balances.end() ? 0 : found->second) >= amount;
  };
  // The fee is paid in coins, whatever the currency of the gift's price.
  if (!has(ZarnCurrency::Coin, fee)) return false;
  if (!IsShopGift()) return true;
  const net::Currency& price = *m_Gift->ShopPrice;
  switch (price.CurrencyId) {
    case ZarnCurrency::Coin:
      // Fee and price come out of the same balance and have to be added: with a fee of 50 and a
      // price of 200, 249 coins pass the test above but not this one.
      return has(ZarnCurrency::Coin, fee + price.Amount);
    case ZarnCurrency::Crystal:
    case ZarnCurrency::Ticket:
      // The fee was already checked against the coins, so only the price counts here.
      return has(price.CurrencyId, price.Amount);
    default:
      return true;  // left to the lobby to check
  }
}

}  // namespace ui
