/*
 * Shows the rewards of the current season by level, the player's progress, the end of the season
 * and what is for sale. Init picks the active season and its sorted levels, and SetSchoolPass does
 * nothing until both exist. SetSchoolPass then redraws the screen from the pass it gets, and its
 * steps run in a fixed order because a later one may disable what an earlier one enabled. The pass
 * itself is not stored: each reward's press handler carries copies of what it needs, and claims
 * and purchases leave through the callbacks.
 */
#include "ui/progression/pass/VornLayerSchoolPass.h"

#include <algorithm>

#include "data/cache/ServerTime.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "data/masterdata/Rows.h"
#include "data/tables/ProgressionTables.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollRect.h"
#include "ui/progression/Dates.h"
#include "ui/progression/pass/SchoolPassEnhancementUI.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/Elements.h"

namespace ui {
namespace {

using data::LocalizeSystem;
using economy::SchoolPass;
using engine::Format;
using engine::Shared;

// Returns the rows of the current season, in the order of the table.
template <class Row>
std::vector<Shared<Row>> RowsOfSeason() {
  std::vector<Shared<Row>> rows;
  data::Tables().ForEachRow<Row>([&](const Shared<Row>& row) {
    if (row->GameSeasonId == data::GameConfigModel::I().CurrentSeason) rows.push_back(row);
  });
  return rows;
}

constexpr double DaysOfWarning = 14;
constexpr double LargestDelay = 10;  // seconds that this device may be behind the server

// The table contains UTC.
std::optional<engine::DateTime> SeasonDate(const std::string& text) {
  // Text in another format gives no date, and the callers then do without one.
  const auto date = engine::DateTime::TryParseExact(text, "yyyy-MM-dd HH:mm:ss");
  return date ? std::optional(date->ToLocal()) : std::nullopt;
}

// The season that was active when the game read the tables may have ended in the meantime. Then the
// next one counts.
std::optional<engine::DateTime> EndOfSeason(const data::GameSeason& active) {
  // Looking ten seconds ahead makes a device whose clock is slightly behind move on to the next
  // season in time.
  const engine::DateTime now = data::LocalServerTime().AddSeconds(LargestDelay);
  auto end = SeasonDate(active.EndDate);
  data::Tables().ForEachRow<data::GameSeason>([&](const Shared<data::GameSeason>& season) {
    const auto later = SeasonDate(season->EndDate);
    // Once the end is no longer in the past, it stays. With an active end of 1 March, a time of 2
    // March and rows ending on 1 June and 1 September, June is taken and September ignored, so the
    // rows must be in order of their end. An unreadable date compares as smaller than every date
    // and is never taken.
    if (end && end < now && end < later) end = later;
  });
  return end;
}

}  // namespace

REGISTER_CLASS(VornLayerSchoolPass, "Zarn.Vorn.Layer.SchoolPass.VornLayerSchoolPass");

bool VornLayerSchoolPass::Init() {
  m_SchoolPassMain =
      data::FindRowWhere<data::GameSeason>([](const auto& season) { return season.IsActive; });
  m_Details = RowsOfSeason<data::SchoolPassDetail>();
  // Other methods take the last element as the highest level, so the order matters.
  std::ranges::stable_sort(m_Details, {}, [](const Detail& detail) { return detail->Level; });
  // The boosts do not depend on the pass, so they are filled once here, unlike the packages. The
  // handler looks up OnPurchaseBoost when pressed, so the owner may set it after Init.
  m_BoostSelections->Show<SchoolPassEnhancementUI>(
      RowsOfSeason<data::SchoolPassBoost>(), [this](auto& cell, const auto& row) {
        cell.SetOffer(*row, [this](int32_t id) { OnPurchaseBoost(id); });
      });
  m_LevelLabel->Text = LocalizeSystem::Get("SCHOOL_PASS") + " LV.";
  // Turns a backslash followed by an n, as written in the text, into a real line break.
  m_LearnMoreText->Text =
      engine::Replace(LocalizeSystem::Get("SCHOOL_PASS_LEARN_MORE"), "\\n", "\n");
  return m_SchoolPassMain && !m_Details.empty();
}

void VornLayerSchoolPass::SetSchoolPass(const SchoolPass& pass) {
  if (!m_SchoolPassMain || m_Details.empty()) return;
  // Must come before CheckWhatIsLeftToBuy. Both set whether the boost button can be pressed, and
  // in the reverse order it would become active again at the last level.
  CheckIsOffSeason(pass);
  WarnOfEnd();
  CheckWhatIsLeftToBuy(pass);
  ShowLevel(pass);
  // The highest level has a row of its own outside the list: of 50 levels, 49 go in here. The
  // check above for empty details keeps the end iterator valid.
  m_Rewards->Show<SchoolPassRewardTemplate>(
      std::vector(m_Details.begin(), m_Details.end() - 1),
      [&](auto& row, const Detail& detail) { SetRow(row, detail, pass); });
  SetRow(*LastReward, m_Details.back(), pass);
  // An update while the screen is open, for example after a claim, must not move the list under
  // the player's finger.
  if (!IsVisible()) ScrollToNextReward(pass);
}

void VornLayerSchoolPass::OnBackgroundClick() {
  m_ItemNameOnlyPanel->SetActive(false);
  // Cancelled before the sprite is cleared, so that a picture still being loaded does not appear
  // afterwards.
  m_ShownItem.Cancel();
  ShowSprite(m_ShownItemImage, nullptr);
  OnShowCharacter(true);
}

void VornLayerSchoolPass::DialogHide() {
  // Checked before the base class hides the dialog. The reset brings the character back and closes
  // the windows, so the next opening starts without them.
  if (IsVisible()) {
    OnBackgroundClick();
    HideWindows();
  }
  ZarnBaseDialog::DialogHide();
}

void VornLayerSchoolPass::ShowWindow(const engine::Ref<engine::Object>& window) {
  // At most one window is open at a time. A null argument matches none of them and closes all
  // three.
  for (const auto& each : {m_UpgradeWindow, m_BoostWindow, m_LearnMoreWindow}) {
    each->SetActive(each == window);
  }
}

// The row of a level contains the experience that separates it from the level before.
void VornLayerSchoolPass::ShowLevel(const SchoolPass& pass) {
  m_LevelText->Text = AmountText(pass.Level);
  const auto at = [&](int32_t level) {
    const auto found = std::ranges::find(m_Details, level, &data::SchoolPassDetail::Level);
    return found == m_Details.end() ? nullptr : *found;
  };
  const Detail level = at(pass.Level);
  const Detail next = at(pass.Level + 1);
  // At least 1, because it is the divisor of the bar and the upper bound of the clamp.
  const int32_t span = std::max(next ? next->XpDiff : 0, 1);
  // Exp counts from the start of the season, as does Xp. If level 5 has an Xp of 4000, level 6 an
  // XpDiff of 1000 and the player 4300, this gives 300 of 1000 and a bar at 0.3. A level without a
  // row gives 0.
  int32_t progress = level ? std::clamp(pass.Exp - level->Xp, 0, span) : 0;
  // Without a next level the span is 1, so the text reads 1 / 1 and the bar is full.
  if (level && !next) progress = span;  // the last level
  m_XpText->Text = Format("{0:n0} / {1:n0}", progress, span);
  m_LevelBarMask->SetFillAmount(float(progress) / float(span));
}

void VornLayerSchoolPass::CheckIsOffSeason(const SchoolPass& pass) {
  const bool isOff = pass.IsOffSeason;
  m_UpgradeButton->IsInteractable = m_BoostButton->IsInteractable = !isOff;
  m_SeasonText->Color = m_DateText->Color = isOff ? OffSeasonColor : SeasonColor;
  m_SeasonText->Text =
      Format(isOff ? "{0} {1} {2} -" : "{0} {1} {2} :", LocalizeSystem::Get("SEASON"),
             pass.SeasonId, LocalizeSystem::Get(isOff ? "HAS_ENDED" : "ENDS_ON"));
  const auto next = isOff ? data::FindRow<data::GameSeason>(pass.NextSeasonId) : nullptr;
  if (isOff && !next) return;
  // Off season the date is the start of the next season, otherwise the end of the running one. If
  // there is none, the date text keeps its content.
  const auto date = isOff ? SeasonDate(next->StartDate) : EndOfSeason(*m_SchoolPassMain);
  if (!date) return;
  const std::string text = DateText(*date, "yyyy");
  m_DateText->Text = isOff ? LocalizeSystem::Get("NEXT_SEASON_IN") + " " + text : text;
}

void VornLayerSchoolPass::WarnOfEnd() {
  const auto end = EndOfSeason(*m_SchoolPassMain);
  // The limit is 14 days, or 1,209,600 seconds. An end that has passed gives a negative number and
  // also counts as near. Since isNear implies a date, the loop may dereference it.
  const bool isNear =
      end && end->SecondsSince(data::LocalServerTime()) < DaysOfWarning * 24 * 60 * 60;
  for (const auto& warning : m_EndWarnings) {
    SetShown(warning, isNear);
    if (isNear) {
      warning->Text = Format(LocalizeSystem::Get("SCHOOL_PASS_ENDS_SOON"), DateText(*end, "yyyy"));
    }
  }
}

void VornLayerSchoolPass::CheckWhatIsLeftToBuy(const SchoolPass& pass) {
  SetShown(m_UpgradeButton, !pass.IsVip());
  // The window may still be open from the purchase that made the player a VIP, and its button is
  // gone now.
  if (pass.IsVip()) m_UpgradeWindow->SetActive(false);
  const bool isLastLevel = pass.Level >= m_Details.back()->Level;
  auto packages = RowsOfSeason<data::SchoolPassPackage>();
  // Points would be of no use any more.
  if (isLastLevel) std::erase_if(packages, [](const auto& row) { return row->RewardXp > 0; });
  m_UpgradeSelections->Show<SchoolPassEnhancementUI>(packages, [this](auto& cell, const auto& row) {
    cell.SetOffer(*row, [this](int32_t id) { OnPurchaseUpgrade(id); });
  });
  if (!isLastLevel) return;
  // Overrides what CheckIsOffSeason has set: at the last level a boost is not offered even during
  // the season.
  m_BoostButton->IsInteractable = false;
  m_BoostWindow->SetActive(false);
}

void VornLayerSchoolPass::SetRow(SchoolPassRewardTemplate& row, const Detail& detail,
                                 const SchoolPass& pass) {
  row.RewardNumber->Text = AmountText(detail->Level);
  row.Reached->SetActive(detail->Level <= pass.Level);
  row.StandardReward->SetItem(ContentOf(detail, false, pass));
  row.PremiumReward->SetItem(ContentOf(detail, true, pass));
}

// Shows the first level with a reward that waits, otherwise the player's own.
void VornLayerSchoolPass::ScrollToNextReward(const SchoolPass& pass) {
  // The search stops at the player's own level at the latest. If no level matches, it yields the
  // end of the list, which the limit below turns into the rightmost position.
  const auto shown = std::ranges::find_if(m_Details, [&](const Detail& detail) {
    const auto record = pass.Find(detail->Level);
    const bool waits =
        record && ((record->FreeRewardIsUnlock && !record->FreeRewardIsClaimed) ||
                   (record->PremiumRewardIsUnlock && !record->PremiumRewardIsClaimed));
    return waits || detail->Level >= pass.Level;
  });
  // Of 50 levels, 49 scroll, with indices 0 to 48, so index 24 lands at 0.5. The lower limit of 1
  // avoids a division by zero with two levels and a negative divisor with one.
  const float end = std::max(float(m_Details.size()) - 2, 1.F);  // the last level does not scroll
  m_RewardScroll->SetHorizontalPosition(std::min(float(shown - m_Details.begin()) / end, 1.F));
}

SchoolPassItem::Content VornLayerSchoolPass::ContentOf(const Detail& detail, bool isVip,
                                                       const SchoolPass& pass) {
  const int32_t rewardId = isVip ? detail->PremiumRewardId : detail->StandardRewardId;
  const auto reward = rewardId < 1 ? nullptr : data::FindRow<data::Reward>(rewardId);
  SchoolPassItem::Content content;
  // The default content has no asset path, which SchoolPassItem shows as an empty place.
  if (!reward) return content;
  content.Reward = RewardFace::Of(*reward, false);
  content.Quantity = isVip ? detail->PremiumRewardAmount : detail->StandardRewardAmount;
  content.NeedsVip = isVip && !pass.IsVip();
  // Without a record the reward counts as neither unlocked nor claimed, and a press shows its
  // picture.
  if (const auto record = pass.Find(detail->Level)) {
    content.IsUnlocked = isVip ? record->PremiumRewardIsUnlock : record->FreeRewardIsUnlock;
    content.IsClaimed = isVip ? record->PremiumRewardIsClaimed : record->FreeRewardIsClaimed;
  }
  const bool isClaimable = content.IsUnlocked && !content.IsClaimed;
  // The values are copied because the press comes long after the references to detail and pass
  // have ended. Whether it claims or shows the item is fixed until the next SetSchoolPass.
  content.OnPress = [this, isClaimable, isVip, level = detail->Level, face = content.Reward,
                     name = reward->Name] {
    isClaimable ? OnClaimReward(level, isVip) : ShowItemInfo(face, name);
  };
  return content;
}

void VornLayerSchoolPass::ShowItemInfo(const RewardFace& reward, const std::string& name) {
  // The picture takes the place of the character until OnBackgroundClick reverses both.
  OnShowCharacter(false);
  m_ItemNameOnlyPanel->SetActive(true);
  m_ItemNameText->Text = name;
  m_ShownItem.Load(m_ShownItemImage, reward.AssetPath);
}

}  // namespace ui
