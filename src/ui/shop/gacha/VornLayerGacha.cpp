/*
 * Runs the screen from the choice of a machine to the result of a roll. OpenGachaContainer fills
 * the prize panels at once and asks the owner for the prices, which arrive through
 * OnGetPoolResponse. A price button leads through Purchase and OnConfirm to OnGachaRollRequest;
 * the owner then calls OnRollAnimationStart and PreviewItem. The ids of the selected, shown and
 * offered machine are kept apart, because they change at different moments. Init must come first,
 * as it connects the parts.
 */
#include "ui/shop/gacha/VornLayerGacha.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "economy/AccountGuard.h"
#include "economy/Wallet.h"
#include "economy/gacha/CapsuleTickets.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/ToggleGroup.h"
#include "net/protocol/gacha/GachaRecords.h"
#include "ui/shop/gacha/GachaItemInfo.h"
#include "ui/shop/gacha/GachaMenuToggleUI.h"
#include "ui/shop/gacha/GachaPoolUI.h"
#include "ui/shop/gacha/GachaSelected.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/rewards/ConfirmBuyUI.h"

namespace ui {

using battle::InventoryHelper;
using data::LocalizeSystem;
using engine::Format;

REGISTER_CLASS(VornLayerGacha, "Zarn.Vorn.Layer.VornLayerGacha");

void VornLayerGacha::Init(const economy::Wallet& money,
                          const std::vector<VornGachaData>& machines) {
  // Only the address is kept, so the wallet must outlive its use by this screen.
  m_Money = &money;
  m_Machines = machines;
  m_Menu->Show<GachaMenuToggleUI>(
      m_Machines, [this](GachaMenuToggleUI& entry, const VornGachaData& machine) {
        entry.Init(machine, m_Menu->GetObject().GetComponent<engine::ToggleGroup>());
        entry.OnOpen = {this, &VornLayerGacha::OpenGachaContainer};
      });
  m_GuaranteePanel->SetActive(data::GameConfigModel::I().IsGachaGuaranteeEnabled);
  m_ItemInfo->OnPreview = [this](const net::BridgeItem& item) { OnPreview(item); };
  for (const auto& button : m_TicketUIArray) button->OnClick = {this, &VornLayerGacha::Purchase};
  m_ConfirmBuyUI->OnConfirm = {this, &VornLayerGacha::OnConfirm};
  m_Result->OnShowResult = [this](const net::BridgeItem& item, int32_t amount) {
    if (!OnRerolled) OnShowResult(item, amount);  // otherwise the player may still put it back
  };
  m_Result->OnFinishShowingResult = [this] { OnFinishShowingResult(); };
  m_Result->OnCollect = {this, &VornLayerGacha::Collect};
  m_Result->OnRollAgain = {this, &VornLayerGacha::RollAgain};
  // Prepares the first machine now, while the hall is still loading.
  if (!m_Machines.empty()) SetupContainer(m_ShownContainerId = m_Machines.front().Id);
}

void VornLayerGacha::OnGetPoolResponse(const net::UserGacha& gacha) {
  if (gacha.ContainerId != SelectedContainerId) return;
  SetGuaranteedData(gacha.GuaranteePercent);
  SetUpTicketUI(gacha);
}

void VornLayerGacha::OnRollAnimationStart() {
  // Calls the base directly, because the override here would return to the machines, raise OnOpen
  // and request prices.
  ZarnBaseDialog::DialogShow();
  SetView(View::Show);
}

void VornLayerGacha::OnShowSkipButton() {
  SetShown(m_SkipButton, true);
}

void VornLayerGacha::ShowTapHint(bool isShown) {
  SetShown(m_TapHint, isShown);
}

void VornLayerGacha::PreviewItem(const Items& items, bool canRollAgain) {
  ZarnBaseDialog::DialogShow();
  SetView(View::Result);
  // While OnRerolled is set, no offer is passed, so the buttons show a free roll instead of the
  // price of the last ticket.
  m_Result->Show(items, OnRerolled ? nullptr : m_SelectedTicket, canRollAgain);
}

void VornLayerGacha::DialogShow() {
  ZarnBaseDialog::DialogShow();
  SetView(View::Machines);
  m_RewardScrollView->SetVerticalPosition(1);
  OnOpen();
  if (m_Machines.empty()) return;
  if (SelectedContainerId < 0) SelectedContainerId = m_Machines.front().Id;
  for (const auto& entry : m_Menu->GetObject().GetComponentsInChildren<GachaMenuToggleUI>()) {
    entry->SetOn(entry->Id() == SelectedContainerId);
  }
  // SetOn raises no event, so this call is what opens the machine, even if its toggle was already
  // on.
  OpenGachaContainer(SelectedContainerId);
}

void VornLayerGacha::DialogHide() {
  // Ends a running result and hides the confirmation, so that neither is left over at the next
  // opening.
  SetView(View::Machines);
  ZarnBaseDialog::DialogHide();
}

void VornLayerGacha::Skip() {
  // Hidden first, so the button is gone until OnShowSkipButton offers it again.
  SetShown(m_SkipButton, false);
  OnSkipAnimation();
}

// Each view starts with the skip button, hint, confirmation and result switched off. The callers
// then show what they need, so this must run before them.
void VornLayerGacha::SetView(View view) {
  m_MainPanel->SetActive(view == View::Machines);
  SetShown(m_CloseButton, view == View::Machines);
  SetShown(m_SkipButton, false);
  ShowTapHint(false);
  SetShown(m_ConfirmBuyUI, false);
  m_Result->HideResult();
}

void VornLayerGacha::OpenGachaContainer(int32_t machineId) {
  const auto machine = std::ranges::find(m_Machines, machineId, &VornGachaData::Id);
  if (machine == m_Machines.end()) return;
  SelectedContainerId = machineId;
  m_HeaderText->Text = machine->ContainerName;
  ShowSprite(m_HeaderImage, machine->HeadIconSprite);
  // The exchange stores the new id and returns the old one: going from 3 to 5 fills the panels,
  // and opening 5 again does not.
  if (std::exchange(m_ShownContainerId, machineId) != machineId) SetupContainer(machineId);
  // Prices of another machine are hidden until the answer arrives. Those of the same machine stay
  // visible while they are requested again.
  if (m_OfferedContainerId != machineId) {
    for (const auto& button : m_TicketUIArray) SetShown(button, false);
  }
  OnGachaPoolRequest(machineId);
}

void VornLayerGacha::SetupContainer(int32_t machineId) {
  const auto groups = economy::PrizesOf(machineId);
  engine::Ref<GachaSelected> first;
  for (const auto& panel : m_GachaPoolUIs) {
    const auto group = groups.find(panel->Rarity);
    SetShown(panel, group != groups.end());
    if (group == groups.end()) continue;
    panel->Show(group->second, {this, &VornLayerGacha::SelectPrize});
    // Keeps the first cell of the first panel that has prizes; it becomes the selection below.
    if (!first) first = panel->GetObject().GetComponentInChildren<GachaSelected>(true);
  }
  SetShown(m_ItemInfo, bool(first));
  if (first) SelectPrize(*first);
}

void VornLayerGacha::SetGuaranteedData(float percent) {
  const bool isComplete = percent >= 100;
  // The percentage is turned into a fraction, so 42.5 fills 0.425 of the bar. From 100 on, the
  // complete bar appears and the box grows by a fifth.
  m_BarImage->SetFillAmount(percent / 100);
  SetShown(m_CompleteBar, isComplete);
  m_BoxImage->SetLocalScale(engine::Vector3::One * (isComplete ? 1.2F : 1.F));
  m_PercentageText->Text = Format("{0:0.00}%", percent);
}

void VornLayerGacha::SetUpTicketUI(const net::UserGacha& gacha) {
  // Remembered so that opening this machine again does not hide its prices.
  m_OfferedContainerId = gacha.ContainerId;
  const int count = gacha.TicketList ? gacha.TicketList.Count() : 0;
  for (int i = 0; i < std::ssize(m_TicketUIArray); ++i) {
    TicketUI& button = *m_TicketUIArray[std::size_t(i)];
    // With two offers and three buttons, the third is switched off. Offers beyond the last button
    // are not shown, and a missing list counts as no offers.
    button.GetObject().SetActive(i < count);
    if (i < count) button.Init(gacha.TicketList[i]);
  }
}

void VornLayerGacha::SelectPrize(GachaSelected& cell) {
  // The old cell must lose its mark before the reference to it is replaced.
  if (m_SelectedItem) m_SelectedItem->SetSelected(false);
  m_SelectedItem = &cell;
  cell.SetSelected(true);
  m_ItemInfo->Show(cell.ItemData());
}

// Item tickets are counted by their id, and other types are read from the wallet by currency.
// Purchase displays this amount, and OnConfirm checks it again.
int32_t VornLayerGacha::BalanceFor(const Offer& offer) const {
  return offer->TicketType() == net::TicketType::Item ? economy::CountTickets(offer->CurrencyId())
                                                      : m_Money->AmountOf(offer->Currency);
}

void VornLayerGacha::Purchase(const Offer& offer) {
  // Set before the picture is requested, because the callback compares its offer with this one,
  // and OnConfirm later pays for it.
  m_SelectedTicket = offer;
  const auto group = offer->TicketType() == net::TicketType::Item ? net::ItemGroupType::Item
                                                                  : net::ItemGroupType::Currency;
  const auto payment = InventoryHelper::GetData(offer->CurrencyId(), group);
  InventoryHelper::GetTicketSprite(
      offer->TicketType(), offer->CurrencyId(),
      [self = engine::Ref(this), offer, payment](const auto& icon) {
        // The picture can arrive after the screen was closed or another offer was chosen; the
        // confirmation must not open then.
        if (!self || self->m_SelectedTicket != offer || !self->IsVisible()) return;
        self->m_ConfirmBuyUI->Init(Format("{0} {1} {2}", LocalizeSystem::Get("ROLL"),
                                          offer->RollAmount, LocalizeSystem::Get("GACHAPON")),
                                   payment ? payment->Name : "", icon, economy::PriceToPay(*offer),
                                   self->BalanceFor(offer));
        SetShown(self->m_ConfirmBuyUI, true);
      });
}

void VornLayerGacha::OnConfirm(bool isYes) {
  // Read anew, since the balance may have changed while the confirmation was open.
  const bool isEnough = BalanceFor(m_SelectedTicket) >= economy::PriceToPay(*m_SelectedTicket);
  const auto roll = [this] { OnGachaRollRequest(m_SelectedTicket); };
  // Pays is asked only after a yes with enough money. If it returns false, the confirmation stays
  // open.
  if (isYes && isEnough && !economy::Certainty::Current().Pays(roll)) return;
  SetShown(m_ConfirmBuyUI, false);
  // A no only closes the confirmation; a lack of money is reported just after a yes.
  if (isYes && !isEnough) OnInsufficientMoney(m_SelectedTicket);
}

void VornLayerGacha::Collect() {
  m_Result->HideResult();
  OnCollected();
}

void VornLayerGacha::RollAgain(const Offer& offer) {
  // A paid roll leaves the result visible, because the player can still decline in the
  // confirmation. A free one needs no confirmation, so the result is hidden at once.
  if (!OnRerolled) return Purchase(offer);
  m_Result->HideResult();
  OnRerolled();
}

}  // namespace ui
