/*
 * Fills the confirmation box for swapping a quest and switches it on and off. Initialize stores
 * the id that Accept reports and sets up price and buttons, but leaves showing the box to Open.
 */
#include "ui/progression/quests/QuestPopup.h"

#include "battle/actors/inventory/ItemPictures.h"
#include "data/config/GameConfigModel.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"

namespace ui::quests {

REGISTER_CLASS(QuestPopup, "Zarn.Vorn.Layer.Achievements.QuestPopup");

void QuestPopup::Initialize(int32_t achievementId, int32_t changeAmount) {
  const auto& config = data::GameConfigModel::I();
  m_UserQuestId = achievementId;
  ShowSprite(m_Icon, battle::ItemPictures::GetCurrencySprite(config.ChangeSubQuestByCurrencyId));
  SetText(m_Price, AmountText(config.ChangeSubQuestByCurrencyValue));
  // The two buttons exclude each other: 0 changes give the free one, 1 or more the paid one.
  SetShown(m_ChangeButton, changeAmount > 0);
  SetShown(m_FreeChangeButton, changeAmount < 1);
}

void QuestPopup::Open() {
  GetObject().SetActive(true);
}

void QuestPopup::Close() {
  GetObject().SetActive(false);
}

}  // namespace ui::quests
