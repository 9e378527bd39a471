#pragma once

#include <vector>

#include "framework/layers/ZarnBaseDialog.h"
#include "ui/shop/gacha/GachaResult.h"
#include "ui/shop/gacha/VornGachaData.h"

namespace economy {
class Wallet;
}
namespace engine {
class Button;
class Image;
class Label;
class ScrollRect;
}  // namespace engine
namespace net {
struct UserGacha;
}

namespace ui {

class ConfirmBuyUI;
class GachaItemInfo;
class GachaPoolUI;

// The screen of the capsule machines. It shows the prizes of a machine and the prices, is hidden
// during the animation of a roll, and then shows what was won.
class VornLayerGacha : public framework::ZarnBaseDialog {
 public:
  using Offer = TicketUI::Offer;
  using Items = GachaResult::Items;

  engine::Callback<> OnOpen;                     // the machines are visible now
  engine::Callback<int32_t> OnGachaPoolRequest;  // the owner must call OnGetPoolResponse afterwards
  engine::Callback<const Offer&> OnGachaRollRequest;
  // The player cannot pay for this offer.
  engine::Callback<const Offer&> OnInsufficientMoney;
  engine::Callback<const net::BridgeItem&> OnPreview;
  engine::Callback<> OnSkipAnimation;
  engine::Callback<const net::BridgeItem&, int32_t> OnShowResult;  // each prize with its amount
  engine::Callback<> OnFinishShowingResult;
  engine::Callback<> OnCollected;
  // If it is set, it replaces the payment for another roll.
  engine::Callback<> OnRerolled;
  engine::Callback<> OnClose;
  engine::Callback<> OnGuideButton;

  int32_t SelectedContainerId = -1;  // machine that is shown, or will be shown next

  void Init(const economy::Wallet& money, const std::vector<VornGachaData>& machines);
  const Offer& SelectedTicket() const { return m_SelectedTicket; }
  // Ignored if another machine is shown by now.
  void OnGetPoolResponse(const net::UserGacha& gacha);

  // Call it when another roll was requested.
  void HideResult() { m_Result->HideResult(); }
  // Call it when the animation of a roll starts. Hides the screen, and opens it in this state if it
  // was closed.
  void OnRollAnimationStart();
  void OnShowSkipButton();
  // Shown while the capsule waits for a tap.
  void ShowTapHint(bool isShown);
  void PreviewItem(const Items& items, bool canRollAgain);

  // Shows the machines, or returns to them.
  void DialogShow() override;
  void DialogHide() override;

  void Skip();
  void Close() { OnClose(); }
  void OpenGuide() { OnGuideButton(); }

  FIELDS(BASE(ZarnBaseDialog), m_MainPanel, m_CloseButton, m_SkipButton, m_TapHint, m_Menu,
         m_HeaderImage, m_HeaderText, m_GachaPoolUIs, m_RewardScrollView, m_ItemInfo,
         m_GuaranteePanel, m_BarImage, m_CompleteBar, m_BoxImage, m_PercentageText, m_TicketUIArray,
         m_ConfirmBuyUI, m_Result)
  OPERATIONS(&VornLayerGacha::Skip, &VornLayerGacha::Close, &VornLayerGacha::OpenGuide)

 private:
  enum class View { Machines, Show, Result };

  void SetView(View view);
  void OpenGachaContainer(int32_t machineId);
  void SetupContainer(int32_t machineId);
  void SetGuaranteedData(float percent);
  void SetUpTicketUI(const net::UserGacha& gacha);
  void SelectPrize(GachaSelected& cell);
  int32_t BalanceFor(const Offer& offer) const;
  void Purchase(const Offer& offer);
  void OnConfirm(bool isYes);
  void Collect();
  void RollAgain(const Offer& offer);

  engine::Ref<engine::Object> m_MainPanel;
  engine::Ref<engine::Button> m_CloseButton;
  engine::Ref<engine::Button> m_SkipButton;
  engine::Ref<engine::Object> m_TapHint;
  engine::Ref<CellList> m_Menu;
  engine::Ref<engine::Image> m_HeaderImage;
  engine::Ref<engine::Label> m_HeaderText;
  std::vector<engine::Ref<GachaPoolUI>> m_GachaPoolUIs;
  engine::Ref<engine::ScrollRect> m_RewardScrollView;
  engine::Ref<GachaItemInfo> m_ItemInfo;
  engine::Ref<engine::Object> m_GuaranteePanel;
  engine::Ref<engine::Image> m_BarImage;
  engine::Ref<engine::Object> m_CompleteBar;  // replaces the other bar when it is full
  engine::Ref<engine::Object> m_BoxImage;
  engine::Ref<engine::Label> m_PercentageText;
  std::vector<engine::Ref<TicketUI>> m_TicketUIArray;
  engine::Ref<ConfirmBuyUI> m_ConfirmBuyUI;
  engine::Ref<GachaResult> m_Result;

  const economy::Wallet* m_Money = nullptr;
  int32_t m_ShownContainerId = -1;    // machine whose prizes are shown
  int32_t m_OfferedContainerId = -1;  // machine whose prices are shown
  std::vector<VornGachaData> m_Machines;
  engine::Ref<GachaSelected> m_SelectedItem;
  Offer m_SelectedTicket;
};

}  // namespace ui
