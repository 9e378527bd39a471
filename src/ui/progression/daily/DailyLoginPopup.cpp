/*
 * Shows the offer to buy a missed day's reward and whether the player can afford it.
 * ShowRetroPopup fills in the icons and amounts, ShowTexts then picks the wording, the colour and
 * the state of the button, and the popup becomes visible last. The caller has to supply the
 * player's present amount in the offer.
 */
#include "ui/progression/daily/DailyLoginPopup.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"

namespace ui {

using battle::InventoryHelper;
using data::LocalizeSystem;
using engine::Format;

REGISTER_CLASS(DailyLoginPopup, "Zarn.Vorn.Layer.DailyLogin.DailyLoginPopup");

void DailyLoginPopup::ShowRetroPopup(const Offer& offer, engine::Callback<> onConfirm) {
  // Replaces the action of the previous offer, which Cancel leaves in place.
  m_OnConfirm = onConfirm;
  m_Icon.Load(m_ItemIcon, offer.Reward.AssetPath);
  ShowSprite(m_ItemBg, InventoryHelper::GetItemRaritySprite(offer.Reward.Rarity));
  m_ItemCountText->Text = AmountText(offer.RewardAmount);
  m_PriceText->Text = AmountText(offer.RequireCurrency);
  m_UserAmountText->Text = AmountText(offer.CurrentCurrency);
  // The price and the player's amount are in the same currency, so they share one sprite.
  for (const auto& icon : {m_PriceIcon, m_UserCurrencyIcon}) {
    ShowSprite(icon, InventoryHelper::GetCurrencySprite(offer.CurrencyId));
  }
  const auto currency = InventoryHelper::GetData(offer.CurrencyId, net::ItemGroupType::Currency);
  // Having exactly the price is enough: 100 of 100 can be confirmed, 99 cannot. An unknown
  // currency leaves its name out.
  ShowTexts(offer.CurrentCurrency >= offer.RequireCurrency, currency ? currency->Name : "");
  GetObject().SetActive(true);
}

void DailyLoginPopup::Cancel() {
  GetObject().SetActive(false);
}

void DailyLoginPopup::ShowTexts(bool isEnough, const std::string& currencyName) {
  const auto text = [](const char* key) { return LocalizeSystem::Get(key); };
  m_UserCurrencyText->Text = text("YOUR") + " " + currencyName;
  // The title is joined from parts in a fixed order, which the translations have to fit.
  m_TitleText->Text = isEnough ? text("DAILY_POPUP_TITLE")
                               : Format("{0} {1} {2}", text("DAILY_POPUP_TITLE_NOT_ENOUGH"),
                                        currencyName, text("DAILY_POPUP_GET_THIS"));
  m_ForText->Text = text(isEnough ? "DAILY_POPUP_FOR" : "DAILY_POPUP_TITLE_NOT_ENOUGH_FOR");
  m_ExtraText->Text = isEnough ? "" : text("DAILY_POPUP_TITLE_NOT_ENOUGH_EXTRA");
  for (const auto& label : {m_TitleText, m_ForText, m_ExtraText}) {
    label->Color = isEnough ? RetroableTextColor : UnRetroableTextColor;
  }
  m_ConfirmButton->IsInteractable = isEnough;
}

}  // namespace ui
