/*
 * Presents the prizes of one roll. Show clears the last result, turns the items into prizes and
 * prepares the buttons for another roll; then ShowOne presents a single prize at once, or ShowAll
 * runs as a routine that uncovers several in turn. Both report each prize through OnShowResult and
 * end with OnFinishShowingResult, unless HideResult stops the routine before.
 */
#include "ui/shop/gacha/GachaResult.h"

#include <algorithm>

#include "economy/inventory/ItemKind.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "ui/shop/gacha/GachaPrizeView.h"
#include "ui/shop/gacha/GachaSelected.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(GachaResult, "Zarn.Vorn.Gacha.GachaResult");

void GachaResult::Show(const Items& items, const TicketUI::Offer& offer, bool canRollAgain) {
  HideResult();
  const std::vector<Won> won = Describe(items);
  // With nothing to show, the result counts as collected at once, and OnFinishShowingResult is not
  // raised.
  if (won.empty()) return OnCollect();
  for (const auto& button : {m_RollAgainTicketUI, m_RollAgain10TicketUI}) {
    button->Init(offer);
    button->OnClick = OnRollAgain;
  }
  if (won.size() == 1) return ShowOne(won.front(), canRollAgain);
  m_Showing = StartRoutine(ShowAll(won, canRollAgain));
}

void GachaResult::HideResult() {
  // Must stop first, or the routine would go on showing and reporting prizes after the panels are
  // hidden.
  m_Showing.Stop();
  SetShown(m_ShowItemPanel, false);
  SetShown(m_Show10ItemPanel, false);
  for (const auto& button : {m_RollAgainTicketUI, m_RollAgain10TicketUI}) SetShown(button, false);
  for (const auto& button : {m_CollectButton, m_Collect10Button}) SetShown(button, false);
  m_RewardContainer->Clear();
}

std::vector<GachaResult::Won> GachaResult::Describe(const Items& items) {
  std::vector<Won> won;
  for (const auto& item : items) {
    const auto prize = economy::FactsOf(*item);
    // Items without facts are left out, so the result can be shorter than the list, or empty.
    if (!prize) continue;
    prize->ExpireDate = item->ExpireDate;
    won.push_back({prize, item->ReceivedAmount});
  }
  // The rarest prize comes last. If several are equal, it is the last of them.
  const auto rarity = [](const Won& one) { return one.Prize->Rarity; };
  const auto best = std::ranges::max_element(won.rbegin(), won.rend(), {}, rarity);
  // The base of a reverse iterator lies one behind its element, hence the - 1. The rotation keeps
  // the order of the others: rarities 3a, 3b, 1 become 3a, 1, 3b.
  if (best != won.rend()) std::rotate(best.base() - 1, best.base(), won.end());
  return won;
}

void GachaResult::ShowOne(const Won& won, bool canRollAgain) {
  SetShown(m_ShowItemPanel, true);
  m_ShowItemPanel->Show(*won.Prize);
  OnShowResult(*won.Prize, won.Amount);
  SetShown(m_CollectButton, true);
  SetShown(m_RollAgainTicketUI, canRollAgain);
  OnFinishShowingResult();
}

// Takes the prizes by value, because the routine outlives the local vector in Show.
engine::Routine GachaResult::ShowAll(std::vector<Won> won, bool canRollAgain) {
  std::vector<engine::Ref<GachaSelected>> cells;
  m_RewardContainer->Show<GachaSelected>(won, [&](GachaSelected& cell, const Won& each) {
    cell.SetupValue(each.Prize, each.Amount);
    cells.emplace_back(&cell);
  });
  for (const auto& cell : cells) SetShown(cell, false);
  SetShown(m_Show10ItemPanel, true);
  SetShown(m_CurrentPrize, false);
  for (std::size_t i = 0; i < won.size(); ++i) {
    cells[i]->Appear();
    co_await engine::Seconds(0.4);
    SetShown(m_CurrentPrize, true);
    m_CurrentPrize->Show(*won[i].Prize);
    OnShowResult(*won[i].Prize, won[i].Amount);
    cells[i]->Reveal();
    co_await engine::Seconds(0.1);
  }
  // Each prize takes about 0.5 seconds, so the buttons for ten prizes come after about 5.
  SetShown(m_Collect10Button, true);
  SetShown(m_RollAgain10TicketUI, canRollAgain);
  OnFinishShowingResult();
}

}  // namespace ui
