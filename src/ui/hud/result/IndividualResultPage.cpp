/*
 * Fills the result page from one player's record and starts its counters at staggered times. Show
 * passes the values with their start times to the UIRunningDelay widgets, then copies a cell for
 * each reward and each kind of material that has an item to show. The message box is shared by the
 * material cells: ShowMessageBox records the tapped cell in m_RecentMessageBox, OnLateUpdate keeps
 * the box at that cell, and HideMessageBox ends both.
 */
#include "ui/hud/result/IndividualResultPage.h"

#include <algorithm>
#include <string>
#include <utility>

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/catalogue/VornActorItemRarityObject.h"
#include "data/catalogue/VornActorObjects.h"
#include "data/localize/LocalizeSystem.h"
#include "data/tables/ItemTables.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Describe.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/OrderedMap.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollRect.h"
#include "framework/sound/SoundManager.h"
#include "framework/sound/VornSoundObject.h"
#include "framework/sound/VornSoundSystem.h"
#include "net/protocol/gameplay/ResultRecords.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "net/protocol/inventory/SlotData.h"
#include "ui/hud/result/UIRunningDelay.h"
#include "ui/widgets/Catalogue.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Format;
using engine::List;
using engine::Object;
using engine::Ref;
using engine::Shared;
using engine::Vector2;

REGISTER_RECORD(ResultGrade);
REGISTER_CLASS(IndividualResultPage, "Zarn.Vorn.Widget.IndividualResultPage");

namespace {

// Seconds after the page has opened.
constexpr float ExperienceAt = 0.5f;
// The steps follow each other at half a second: experience at 0.5, rating at 1, scores at 1.5 and
// grade at 2.
constexpr float RatingAt = 1;
constexpr float ScoresAt = 1.5f;
constexpr float GradeAt = 2;

}  // namespace

void IndividualResultPage::Show(const net::ResultPlayer& player, net::ZarnMatchType matchType,
                                const List<Shared<net::SlotData>>& materials) {
  GetObject().SetActive(true);
  ShowSprite(m_Profile, ClassPortrait(player.WeaponId, net::CharacterGender(player.GenderId)));
  m_PlayerName->SetPlainText(player.UserName);
  // Sets the labels to the starting level without the sound. The bar gets the same method as its
  // callback for level-ups.
  OnLevelUp(false, player.AccountLevel);
  // At the highest level there is nothing left to count towards, so the bar is set to its maximum
  // without a callback.
  if (player.AccountLevel < MaxAccountLevel()) {
    m_ExpBar->StartEXPBar(ExperienceAt, player.AccountLevel, player.AccountExp, player.EarnedExp,
                          {this, &IndividualResultPage::OnLevelUp});
  } else {
    m_ExpBar->SetMaxExpBar();
  }
  ShowScores(player, matchType == net::ZarnMatchType::Ranked);

  if (player.RewardIds) {
    for (const int32_t rewardId : player.RewardIds) AddReward(rewardId);
  }
  // Counts the cells and not the ids, because AddReward skips an id without an item. It must
  // therefore come after the loop.
  SetShown(m_NoRewards, m_RewardParent->ChildCount() == 0);
  if (!materials) return;
  engine::OrderedMap<int32_t, std::pair<Shared<net::SlotData>, int32_t>> merged;
  for (const auto& slot : materials) {
    // Slots of the same item become one cell: quantities of 30 and 20 give 50, shown with the
    // first slot's data. The sum needs Add to leave an existing entry alone, or it would start
    // again from 0.
    merged.Add(slot->ItemId, {slot, 0});
    merged.At(slot->ItemId).second += slot->Quantity;
  }
  for (const auto& [itemId, stack] : merged) AddMaterial(*stack.first, stack.second);
}

void IndividualResultPage::ShowScores(const net::ResultPlayer& player, bool isRanked) {
  SetShown(m_BRContent, isRanked);
  if (isRanked) m_ScoreBR->StartCount(RatingAt, {player.MMR}, false);
  m_ScoreSurvival->StartCount(ScoresAt, {player.SurvivalPoint}, true);
  m_ScoreCombat->StartCount(ScoresAt, {player.CombatPoint}, true);
  m_ScoreExploration->StartCount(ScoresAt, {player.ExplorationPoint}, true);
  // The total receives the three scores as separate values and starts together with their own
  // counters.
  m_ScoreTotal->StartCount(
      ScoresAt, {player.SurvivalPoint, player.CombatPoint, player.ExplorationPoint}, true);
  const auto grade = std::ranges::find(m_Grades, player.GradeId, &ResultGrade::Grade);
  // A grade without an entry in m_Grades still starts the animation, but with no sprite.
  m_Grade->StartAnimationTrigger(GradeAt, "isShow",
                                 grade == m_Grades.end() ? nullptr : grade->Sprite);
}

void IndividualResultPage::OnLevelUp(bool isLevelUp, int level) {
  m_LevelFrom->Text = Format("Lv {0}", level);
  // Level 12 reads "Lv 12" and "Lv 13"; from the highest level on, the second label shows the
  // MAX_EXP text instead.
  m_LevelTo->Text = level >= MaxAccountLevel() ? data::LocalizeSystem::Get("MAX_EXP")
                                               : Format("Lv {0}", level + 1);
  if (isLevelUp)
    framework::SoundManager::PlayAudio(framework::SoundType::SoundEffect,
                                       framework::UniversalSoundName::LevelUp);
}

void IndividualResultPage::AddReward(int32_t rewardId) {
  const auto item = FindAsset<data::Reward, data::VornActorItemObject>(rewardId);
  // Left before the copy is made, so an unknown reward leaves no empty cell behind.
  if (!item) return;
  const auto cell = Object::Copy(m_CellTemplate, m_RewardParent)->GetComponent<UIRunningDelay>();
  cell->SetImage(item->ItemSprite);
  cell->SetText(FindRow<data::Reward>(rewardId)->Name);
}

void IndividualResultPage::AddMaterial(const net::SlotData& slot, int32_t quantity) {
  const Shared<net::BridgeItem> display =
      battle::InventoryHelper::GetData(slot.ItemId, slot.ItemType);
  const auto item = display ? battle::InventoryHelper::GetItemObject(display->AssetPath) : nullptr;
  // Also covers a missing display, which makes the item null, so display can be used below.
  if (!item) return;
  // The first material opens the panel. Its inactive state is also what keeps the scroll handler
  // from being added again for the next ones.
  if (!m_MaterialPanel->IsActive()) {
    m_MaterialPanel->SetActive(true);
    m_MaterialScrollView->OnChange.Add(this, [this](Vector2) { HideMessageBox(); });
  }
  const auto cell = Object::Copy(m_CellTemplate, m_MaterialParent)->GetComponent<UIRunningDelay>();
  cell->SetImage(item->ItemSprite);
  cell->SetFrame(RarityFrame(*item, display->Rarity, data::ItemFrameType::Medium));
  cell->SetAmount(quantity);
  // The handler outlives this call, so it holds its own copies of display and cell.
  cell->ImageButton->OnClick.Add(this, [=, this] { ShowMessageBox(*display, cell); });
}

void IndividualResultPage::ShowMessageBox(const net::BridgeItem& item, Ref<UIRunningDelay> cell) {
  // A second tap on the same cell closes the box, while a tap on another cell moves it there.
  if (cell == m_RecentMessageBox) return HideMessageBox();
  m_RecentMessageBox = cell;
  const std::string type = engine::EnumText(item.SlotType);
  m_MessageBoxRewardName->Text = item.Name;
  // The name of the slot type is both the key and the text used if there is no translation.
  m_MessageBoxRewardType->Text = data::LocalizeSystem::Get(type, type);
  m_MessageBox->SetActive(true);
}

void IndividualResultPage::OnLateUpdate() {
  if (!m_RecentMessageBox) return;
  // Repeated while the box is open, because the cell can move. ShowMessageBox sets no position
  // itself.
  m_MessageBox->SetPosition(m_RecentMessageBox->MessageBoxParent->Position());
}

void IndividualResultPage::HideMessageBox() {
  // Clearing the cell stops OnLateUpdate from moving the box and lets the next tap on that cell
  // open it again.
  m_RecentMessageBox = nullptr;
  m_MessageBox->SetActive(false);
}

void IndividualResultPage::ChangeToRewardsPage() {
  m_ResultBoard->SetActive(false);
  m_RewardsPage->SetActive(true);
}

}  // namespace ui
