/*
 * Draws the cells of the three collections. The base class handles what they share, namely the
 * toggle, the news mark, the stars and the progress bar, and calls two hooks: SetSubject when the
 * cell gets another topic, and then UpdateProgress on each refresh. Materials and cards load their
 * pictures in the first hook and tint them in the second; monsters do everything in the second,
 * because their sprites themselves depend on the progress.
 */
#include "ui/progression/book/CollectionUI.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/catalogue/CatalogAssetManager.h"
#include "data/masterdata/Rows.h"
#include "data/tables/CharacterTables.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "ui/progression/book/StarRow.h"
#include "ui/widgets/Elements.h"

namespace ui::book {
namespace {

using data::CharacterMonsterType;
using data::ItemFrameType;

constexpr engine::Color Unmet{1, 1, 1, 0.3F};

void Tint(const engine::Ref<engine::Image>& image, bool isMet) {
  image->Color = isMet ? engine::Color{1, 1, 1, 1} : Unmet;
}

}  // namespace

REGISTER_CLASS(CollectionUI, "Zarn.Vorn.Layer.StudentBook.CollectionUI");
REGISTER_CLASS(MonsterCompendiumUI, "Zarn.Vorn.Layer.StudentBook.MonsterCompendiumUI");
REGISTER_CLASS(MaterialCollectionUI, "Zarn.Vorn.Layer.StudentBook.MaterialCollectionUI");
REGISTER_CLASS(CardCollectionUI, "Zarn.Vorn.Layer.StudentBook.CardCollectionUI");

void CollectionUI::OnCreate() {
  // Reads m_Topic at the time of the change, so a cell that has been given another topic reports
  // the current one.
  m_TopicToggle->OnChange.Add(this, [this](bool) { OnToggled(m_Topic); });
}

void CollectionUI::Initialize(const Topic& topic, bool isChosen) {
  // The exchange stores the new name and returns the old one. SetSubject is skipped if they are
  // equal, so a refresh of the same topic does not load its pictures again.
  if (std::exchange(m_Topic, topic.Name) != topic.Name) SetSubject(topic);
  m_TopicToggle->SetSilently(isChosen);
  SetShown(Notification, topic.HasNews());
  m_Stars->Show(topic);
  // A target below 1 counts as 1, which avoids a division by zero. A value of 3 with a target of 4
  // fills 0.75 of the bar.
  const float target = float(std::max(topic.TargetValue(), 1));
  if (m_ProgressBar) m_ProgressBar->SetFillAmount(float(topic.CurrentValue()) / target);
  UpdateProgress(topic);
}

void MonsterCompendiumUI::UpdateProgress(const Topic& topic) {
  const int32_t id = topic.SubjectId("Monster");
  const auto monster = data::FindRow<data::CharacterMonster>(id);
  const auto asset =
      data::CatalogAssetManager::Get<data::CharacterMonster, data::VornActorMonsterObject>(id);
  // Kept as a number because it is also the index into the badge sprites: a boss that has been met
  // takes entry 1 of m_BossSprites.
  const int isMet = topic.CurrentValue() >= 1 ? 1 : 0;
  ShowSprite(m_Icon, !asset ? nullptr : isMet ? asset->EnableIcon : asset->DisableIcon);
  // A monster without a row counts as General and therefore gets no badge.
  const auto type = monster ? monster->Type : CharacterMonsterType::General;
  ShowSprite(m_Type, type == CharacterMonsterType::Boss       ? ElementAt(m_BossSprites, isMet)
                     : type == CharacterMonsterType::MiniBoss ? ElementAt(m_MiniBossSprites, isMet)
                                                              : nullptr);
}

void MaterialCollectionUI::SetSubject(const Topic& topic) {
  const auto item = data::FindRow<data::Item>(topic.SubjectId("Item"));
  if (!item) return;
  m_Loader.Load(m_Icon, item->AssetPath);
  ShowSprite(m_Frame, m_RarityObject->GetRaritySprite(item->Rarity, ItemFrameType::Large));
}

void MaterialCollectionUI::UpdateProgress(const Topic& topic) {
  // One unit of progress is enough to show the material in full colour; below that, picture and
  // frame are faded to an opacity of 0.3.
  for (const auto& image : {m_Icon, m_Frame}) Tint(image, topic.CurrentValue() >= 1);
}

void CardCollectionUI::SetSubject(const Topic& topic) {
  const auto card = data::FindRow<data::Equipment>(topic.SubjectId("Equipment"));
  if (!card) return;
  m_Loader.Load(m_Icon, card->AssetPath);
  ShowSprite(m_Frame, m_RarityObject->GetRaritySprite(card->Rarity, ItemFrameType::Card));
  ShowSprite(m_Type, ElementAt(m_RarityObject->CardPartSprites,
                               battle::InventoryHelper::GetEquipmentSubTypeToTab(card->SubType)));
}

void CardCollectionUI::UpdateProgress(const Topic& topic) {
  // Cards go by Completion, not by CurrentValue as the other two kinds of cell do.
  for (const auto& image : {m_Icon, m_Frame, m_Type}) Tint(image, topic.Completion() > 0);
}

}  // namespace ui::book
