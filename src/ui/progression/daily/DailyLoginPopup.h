/*
 * Carries the question whether a missed login day should be bought. VornLayerDailyLogin fills an
 * Offer, hands it over together with a callback that sends the claim, and Confirm runs that
 * callback. Cancel is also called by the screen itself, each time it is hidden, whether or not the
 * question is open at that moment.
 */
#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"
#include "ui/progression/RewardFace.h"
#include "ui/widgets/rewards/LatestIcon.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace ui {

// Asks whether to buy the reward of a missed day.
class DailyLoginPopup : public engine::Component {
 public:
  struct Offer {
    RewardFace Reward;
    int32_t RewardAmount = 0;
    int32_t CurrencyId = 0;
    int32_t RequireCurrency = 0;  // price
    // VornLayerDailyLogin::AskForRetro overwrites this just before the popup is shown, so a value
    // set earlier by a panel has no effect.
    int32_t CurrentCurrency = 0;  // the player's balance
  };

  void ShowRetroPopup(const Offer& offer, engine::Callback<> onConfirm);
  // Does nothing but run the stored callback; closing the popup is left to Cancel.
  void Confirm() { m_OnConfirm(); }
  void Cancel();

  FIELDS(m_TitleText, m_ForText, m_ExtraText, m_ItemIcon, m_ItemBg, m_ItemCountText, m_PriceText,
         m_PriceIcon, m_UserCurrencyText, m_UserCurrencyIcon, m_UserAmountText, m_ConfirmButton,
         RetroableTextColor, UnRetroableTextColor)
  OPERATIONS(&DailyLoginPopup::Confirm, &DailyLoginPopup::Cancel)

 private:
  void ShowTexts(bool isEnough, const std::string& currencyName);

  engine::Ref<engine::Label> m_TitleText;
  engine::Ref<engine::Label> m_ForText;
  engine::Ref<engine::Label> m_ExtraText;
  engine::Ref<engine::Image> m_ItemIcon;
  engine::Ref<engine::Image> m_ItemBg;
  engine::Ref<engine::Label> m_ItemCountText;
  engine::Ref<engine::Label> m_PriceText;
  engine::Ref<engine::Image> m_PriceIcon;
  engine::Ref<engine::Label> m_UserCurrencyText;
  engine::Ref<engine::Image> m_UserCurrencyIcon;
  engine::Ref<engine::Label> m_UserAmountText;
  engine::Ref<engine::Button> m_ConfirmButton;
  engine::Color RetroableTextColor;
  engine::Color UnRetroableTextColor;

  engine::Callback<> m_OnConfirm;
  LatestIcon m_Icon;
};

}  // namespace ui
