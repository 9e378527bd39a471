/*
 * Shows the ranked season as groups of tiers, with the rewards of the group in the middle. Init
 * reads the tier table once into two sorted lists, and SetGameModeRankData stores the lobby's
 * answer. When both are there, SetRankedDetail finds the player's group and SetDetail shows it
 * between its neighbours. SetRewardItem then fills one cell for the group's own tier and one for
 * each tier below it. The stored answer is the source for every refill, so claims are written back
 * to it.
 */
#include "ui/social/ranking/VornLayerRankedDetail.h"

#include <algorithm>

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/localize/LocalizeSystem.h"
#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"
#include "data/tables/ProgressionTables.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "ui/social/ranking/RankTierUI.h"
#include "ui/social/ranking/RewardRanked.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/Pictures.h"

namespace ui {
namespace {

using battle::InventoryHelper;
using data::LocalizeSystem;
using engine::Shared;

// The entry at index 0 of m_RankedTierList is never shown as a group.
constexpr int32_t FirstGroup = 1;
// After 4 ranked matches all rewards still appear locked. The fifth one lifts this.
constexpr int32_t MatchesWithoutRewards = 4;

int32_t TierOf(const Shared<data::RankTier>& row) {
  return row->Tier;
}

// None if the tier has no reward.
Shared<data::Reward> FindReward(int32_t tier) {
  const auto row = data::FindRowWhere<data::RankTierReward>(
      [tier](const auto& reward) { return reward.RankTierId == tier; });
  return row ? InventoryHelper::GetReward(row->RewardId) : nullptr;
}

// Neighbours are drawn without an effect, so only the group in the middle has one.
void ShowNeighbour(RankTierUI& slot, const Shared<data::RankTier>& group) {
  if (!group) return slot.SetNone();
  slot.Init(*group, InventoryHelper::GetLeaderboardSprite(group->AssetPath), nullptr);
}

}  // namespace

REGISTER_CLASS(VornLayerRankedDetail, "Zarn.Vorn.Layer.VornLayerRankedDetail");

// Must run once before the details are shown. The lists are only appended to, so a second call
// would enter each tier twice.
void VornLayerRankedDetail::Init() {
  data::Tables().ForEachRow<data::RankTier>(
      [this](const Shared<data::RankTier>& row) { m_RankedTierFullList.push_back(row); });
  std::ranges::stable_sort(m_RankedTierFullList, {}, &TierOf);
  // Tiers without a parent are the groups. They are copied after the sort, so this list is in
  // order too.
  std::ranges::copy_if(m_RankedTierFullList, std::back_inserter(m_RankedTierList),
                       [](const auto& row) { return row->ParentTier == 0; });
}

void VornLayerRankedDetail::DialogShow() {
  ZarnBaseDialog::DialogShow();
  SetRankedDetail();
}

void VornLayerRankedDetail::SetGameModeRankData(
    const Shared<net::GameModeRankDataResponse>& response) {
  // An incomplete answer is ignored and the earlier one stays. Other methods rely on this when
  // they read both parts of a stored answer without a check.
  if (!response->Success || !response->RankData || !response->UserLeaderboardData) return;
  const bool hadData = bool(std::exchange(GameModeRankData, response));
  // Only the first answer jumps to the player's own group. Later ones refresh just the rewards, so
  // the group that is being viewed stays.
  if (IsVisible()) hadData ? SetRewardItem() : SetRankedDetail();
}

void VornLayerRankedDetail::OnClaimCallBack(const net::RankedRewardClaimResponse& response) {
  // Changes the stored answer as well as the cell, or the reward would look unclaimed again after
  // the next refill.
  if (const auto state = StateOf(response.TierId)) state->IsClaimed = true;
  const auto cell = std::ranges::find(m_RewardItemList, response.TierId,
                                      [](const auto& each) { return each->RankedIndex; });
  // There may be no cell for the tier, for example when another group is on the screen.
  if (cell != m_RewardItemList.end()) (*cell)->OnClaimCallBack(response);
}

void VornLayerRankedDetail::OnCloseWindowPointerUp() {
  DialogHide();
}

void VornLayerRankedDetail::SetRankedDetail() {
  // At least two entries are needed, because the one at index 0 is not shown. This also keeps the
  // limits in SetDetail in order.
  m_Season->SetActive(HasRankData() && std::ssize(m_RankedTierList) > FirstGroup);
  if (!m_Season->IsActive()) return;
  m_HeaderText->Text =
      engine::Format("{0} {1} {2}", LocalizeSystem::Get("SEASON"),
                     GameModeRankData->RankData->RankSeason, LocalizeSystem::Get("REWARDS"));
  const auto own = FindRankTier(GameModeRankData->UserLeaderboardData->Tier);
  // A tier with a parent belongs to that parent, and one without is a group itself. With a parent
  // of 11, tier 12 gives group 11, and tier 11 gives 11 too.
  const int32_t group = !own ? 0 : own->ParentTier != 0 ? own->ParentTier : own->Tier;
  const auto found = std::ranges::find(m_RankedTierList, group, &TierOf);
  SetDetail(found == m_RankedTierList.end() ? 0 : int32_t(found - m_RankedTierList.begin()));
}

void VornLayerRankedDetail::SetDetail(int32_t index) {
  // With 6 entries, the index is kept between 1 and 5. A player without a group comes in with 0
  // and sees the first group.
  m_Index = std::clamp(index, FirstGroup, int32_t(m_RankedTierList.size()) - 1);
  const data::RankTier& group = *m_RankedTierList[m_Index];
  const auto previous = m_Index > FirstGroup ? m_RankedTierList[m_Index - 1] : nullptr;
  // None after the last group, which empties the right slot and hides its button.
  const auto next = ElementAt(m_RankedTierList, m_Index + 1);
  m_CurrentRank = group.Tier;
  ShowNeighbour(*m_RankedDetailList.at(0), previous);
  m_RankedDetailList.at(1)->Init(group, InventoryHelper::GetRankedLevel(group.AssetPath),
                                 InventoryHelper::GetRankedEffect(group.AssetPath));
  ShowNeighbour(*m_RankedDetailList.at(2), next);
  m_LeftBtn->SetActive(bool(previous));
  m_RightBtn->SetActive(bool(next));
  SetRewardItem();
}

void VornLayerRankedDetail::SetRewardItem() {
  const auto subTiers = std::ranges::count(m_RankedTierFullList, m_CurrentRank,
                                           [](const auto& row) { return row->ParentTier; });
  for (int32_t i = 0; i < std::ssize(m_RewardItemList); ++i) {
    // The tiers of a group must be numbered directly after it: group 11 with 3 tiers fills cells
    // for 11, 12, 13 and 14. FillCell needs a reward, so a tier without one is hidden here.
    const bool isShown = m_CurrentRank != 0 && i <= subTiers && FindReward(m_CurrentRank + i);
    SetShown(m_RewardItemList[i], isShown);
    if (isShown) FillCell(*m_RewardItemList[i], m_CurrentRank + i);
  }
}

// Works on copies, because the table's row and the lobby's answer are shared.
void VornLayerRankedDetail::FillCell(RewardRanked& cell, int32_t tier) const {
  const net::UserLeaderboardDetail& own = *GameModeRankData->UserLeaderboardData;
  data::Reward reward = *FindReward(tier);
  // The rarity is set to mark the player's own tier and says nothing about the item.
  reward.Rarity = tier == own.Tier ? net::ItemRarity::Legendary : net::ItemRarity::Common;
  net::RankReward state = StateOf(tier) ? *StateOf(tier) : net::RankReward();
  // Overrides the lobby's state for display only, as the stored answer is not touched.
  if (own.RankMatchCount <= MatchesWithoutRewards) state.IsUnlocked = false;
  cell.OnClaim = OnClaim;
  cell.SetFromRewardDetail(reward, state, tier);

  // The cell must contain children with these names, because the results are used without a check.
  const auto part = [&](const char* name) { return cell.GetObject().Find(name); };
  const auto row = FindRankTier(tier);
  part("TierName")->GetComponent<engine::Label>()->Text = row ? row->Name : "";
  part("RewardName")->GetComponent<engine::Label>()->Text = reward.Name;
  part("Lock")->SetActive(!state.IsUnlocked);
  part("OwnTier")->SetActive(tier == own.Tier);
}

// Returns the entry of the stored answer and not a copy. OnClaimCallBack depends on this to record
// a claim.
Shared<net::RankReward> VornLayerRankedDetail::StateOf(int32_t tier) const {
  if (!GameModeRankData || !GameModeRankData->RankData->RankRewardList) return nullptr;
  for (const auto& state : GameModeRankData->RankData->RankRewardList) {
    if (state && state->TierID == tier) return state;
  }
  return nullptr;
}

}  // namespace ui
