/*
 * Fills the card page: a grid narrowed by the part on which a card is worn and, for the chosen
 * card, its picture, a coloured text and a cell for each step that pays a reward. A filter change
 * stores the part, chooses the first match and marks the page as changed; the grid is then taken
 * from Listed and the details from ShowDetail. The card itself is found by the subject id of the
 * topic, while the cards in the text and in the reward cells come from the conditions of its
 * steps.
 */
#include "ui/progression/book/CardCollectionPanelUI.h"

#include <algorithm>

#include "data/localize/LocalizeSystem.h"
#include "data/masterdata/Rows.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "framework/core/ZarnClassUtility.h"
#include "ui/progression/book/CardCollectionRewardUI.h"
#include "ui/widgets/CellList.h"

namespace ui::book {
namespace {

using Card = engine::Shared<data::Equipment>;
using Part = net::EquipmentSubType;

// Returns the cards that the step requires.
std::vector<Card> CardsOf(const Step& step) {
  std::vector<Card> cards;
  for (const auto& condition : step.Row->AchievementConditions) {
    // Conditions with another key are skipped, and so are ids without a row. The result can
    // therefore be empty, and a caller must check that before it takes the first card.
    if (condition->ObjectKey != "id") continue;
    const auto card = data::FindRow<data::Equipment>(
        framework::ZarnDatabaseUtility::ConvertIntFromString(condition->ObjectValue));
    if (card) cards.push_back(card);
  }
  return cards;
}

// Returns the first item of a reward that opens automatically. None if there is no such reward.
engine::Shared<data::RewardDetail> RewardOf(const data::Achievement& row) {
  for (const auto& entry : row.AchievementRewards) {
    for (const auto& reward : entry->Rewards) {
      // The search ends at the first match and uses just the first detail of that reward, so a
      // reward without details has to be passed over here.
      if (reward->IsForceOpen && !reward->RewardDetails.IsNoneOrEmpty())
        return reward->RewardDetails[0];
    }
  }
  return nullptr;
}

std::string NameOf(net::ItemRarity rarity) {
  return data::LocalizeSystem::Get("RARITY_" + engine::ToUpper(engine::EnumText(rarity)));
}

}  // namespace

REGISTER_CLASS(CardCollectionPanelUI, "Zarn.Vorn.Layer.StudentBook.CardCollectionPanelUI");

void CardCollectionPanelUI::Reset() {
  m_AllToggle->SetOn(true);
  CollectionPage::Reset();
}

// A toggle also calls this when it is switched off, perhaps only when the page opens.
void CardCollectionPanelUI::Filter(PartFilter filter) {
  // The toggle for all cards wins over the argument. The filter must be stored before Listed is
  // called, because Listed reads it.
  m_Filter = m_AllToggle->IsOn() ? PartFilter::All : filter;
  const auto listed = Listed();
  if (!listed.empty()) Choose(listed.front().Name);
  // Needed even if no card matches: the choice then stays as it was, but the grid still has to be
  // drawn again.
  Changed();
}

std::vector<Topic> CardCollectionPanelUI::Listed() const {
  // Indexed by PartFilter, so both must keep the same order: Back has the value 3 and finds
  // Part::Back. Entry 0 only fills the place of All, which returns before the lookup.
  constexpr Part Parts[] = {{}, Part::UpperHead, Part::UpperBody, Part::Back, Part::Arm, Part::Leg};
  if (m_Filter == PartFilter::All) return Topics();
  std::vector<Topic> listed;
  std::ranges::copy_if(Topics(), std::back_inserter(listed), [&](const Topic& topic) {
    const auto card = data::FindRow<data::Equipment>(topic.SubjectId("Equipment"));
    return card && card->SubType == Parts[std::size_t(m_Filter)];
  });
  return listed;
}

void CardCollectionPanelUI::ShowDetail(const Topic& topic) {
  const auto card = data::FindRow<data::Equipment>(topic.SubjectId("Equipment"));
  m_Loader.Load(m_Icon, card ? card->AssetPath : "");
  m_Description->Text = CreateDescription(topic);
  CreateRewards(topic);
}

std::string CardCollectionPanelUI::InRarityColor(const data::Equipment& card,
                                                 const std::string& text) const {
  const engine::Color color = m_RarityObject->GetRaritySprite(card.Rarity).Color;
  // Turns a colour part from 0 to 1 into a byte: 0.5 gives 127.5, which is rounded to 128 and
  // written as 80.
  const auto byte = [](float part) { return int(std::lround(255 * part)); };
  return engine::Format("<color=#{0:X2}{1:X2}{2:X2}>{3}</color>", byte(color.r), byte(color.g),
                        byte(color.b), text);
}

std::string CardCollectionPanelUI::CreateDescription(const Topic& topic) const {
  const auto worn = data::FindRow<data::Equipment>(topic.SubjectId("Equipment"));
  if (!worn) return "";
  std::string text = engine::Format(
      "<color=#4766ad>{0}: {1}</color>", data::LocalizeSystem::Get("SLOT_TYPE"),
      data::LocalizeSystem::Get("PART_" + engine::ToUpper(engine::EnumText(worn->SubType))));
  std::vector<Card> described;
  for (const Step& step : topic.Steps) {
    for (const Card& card : CardsOf(step)) {
      // Several steps can require the same card. Its text is added once, at the place where it
      // first occurs.
      if (std::ranges::count(described, card) > 0) continue;
      described.push_back(card);
      text += "\n\n" + InRarityColor(*card, NameOf(card->Rarity)) + "\n" + card->Description;
    }
  }
  return text;
}

void CardCollectionPanelUI::CreateRewards(const Topic& topic) {
  // Both conditions matter, because the code that fills the cells dereferences RewardOf and takes
  // the front of CardsOf without checking again.
  std::vector<Step> paying;
  std::ranges::copy_if(topic.Steps, std::back_inserter(paying), [](const Step& step) {
    return RewardOf(*step.Row) && !CardsOf(step).empty();
  });
  m_RewardPool->Show<CardCollectionRewardUI>(
      paying, [this](CardCollectionRewardUI& cell, const Step& step) {
        const Card card = CardsOf(step).front();
        cell.OnCollecting = OnCollectingReward;
        cell.Initialize(*RewardOf(*step.Row), InRarityColor(*card, NameOf(card->Rarity)), step);
      });
}

}  // namespace ui::book
