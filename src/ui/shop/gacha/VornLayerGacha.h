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

// The screen of the capsule machines. It opens on what a machine has and what a roll costs, makes
// way while a capsule comes out, and then shows what was in it.
class VornLayerGacha : public framework::ZarnBaseDialog {
 public:
  using Offer = TicketUI::Offer;
  using Items = GachaResult::Items;

  engine::Callback<> OnOpen;                     // The machines come into view.
  engine::Callback<int32_t> OnGachaPoolRequest;  // It must end in OnGetPoolResponse.
  engine::Callback<const Offer&> OnGachaRollRequest;
  // The player has not enough to pay for it.
  engine::Callback<const Offer&> OnInsufficientMoney;
  engine::Callback<const net::BridgeItem&> OnPreview;
  engine::Callback<> OnSkipAnimation;
  engine::Callback<const net::BridgeItem&, int32_t> OnShowResult;  // each prize, with its amount
  engine::Callback<> OnFinishShowingResult;
  engine::Callback<> OnCollected;
  // While it is set, it takes the place of paying for another roll.
  engine::Callback<> OnRerolled;
  engine::Callback<> OnClose;
  engine::Callback<> OnGuideButton;

  int32_t SelectedContainerId = -1;  // The machine that is shown next, or now.

  void Init(const economy::Wallet& money, const std::vector<VornGachaData>& machines);
  const Offer& SelectedTicket() const { return m_SelectedTicket; }
  // The answer for a machine that is not shown any more is ignored.
  void OnGetPoolResponse(const net::UserGacha& gacha);

  // The lobby has been asked for another roll.
  void HideResult() { m_Result->HideResult(); }
  // A capsule comes out. The screen leaves it the view, also where it was closed before.
  void OnRollAnimationStart();
  void OnShowSkipButton();
  // The capsule waits for a tap.
  void ShowTapHint(bool isShown);
  void PreviewItem(const Items& items, bool canRollAgain);

  // Opens on the machines, or goes back to them.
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
  engine::Ref<engine::Object> m_CompleteBar;  // shown over the other one once that is full
  engine::Ref<engine::Object> m_BoxImage;
  engine::Ref<engine::Label> m_PercentageText;
  std::vector<engine::Ref<TicketUI>> m_TicketUIArray;
  engine::Ref<ConfirmBuyUI> m_ConfirmBuyUI;
  engine::Ref<GachaResult> m_Result;

  const economy::Wallet* m_Money = nullptr;
  int32_t m_ShownContainerId = -1;    // whose prizes are there
  int32_t m_OfferedContainerId = -1;  // whose prices the buttons show
  std::vector<VornGachaData> m_Machines;
  engine::Ref<GachaSelected> m_SelectedItem;
  Offer m_SelectedTicket;
};

}  // namespace ui
