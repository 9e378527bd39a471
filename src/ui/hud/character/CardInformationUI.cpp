/*
 * Fills the card page of the character's sheet. SetUI walks through the character's CardDict,
 * looks up the item data by card id and adds a row for it, and SetInfo then fills that row with
 * icon, frame, name and statistics.
 */
#include "ui/hud/character/CardInformationUI.h"

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/actors/statistics/VornActorStatistics.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/hud/character/SheetList.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/items/ItemFacts.h"

namespace ui {

REGISTER_CLASS(CardDetailUI, "Zarn.Vorn.Layer.BattleGround.CharacterInfo.CardDetailUI");
REGISTER_CLASS(CardInformationUI, "Zarn.Vorn.Layer.BattleGround.CharacterInfo.CardInformationUI");

void CardDetailUI::SetInfo(const net::BridgeItem& card) {
  ShowSprite(m_Icon, IconOf(card));
  ShowSprite(m_Frame, FrameOf(card));
  m_NameText->Text = card.Name;
  ShowStatRows(m_ItemStatus, card, true);
}

void CardInformationUI::SetUI(battle::VornActorCharacter& character) {
  // Without this, each call would add the cards again.
  m_List->Clear();
  for (const auto& [part, card] : character.ActorStatistics().CardDict) {
    const auto description = battle::InventoryHelper::GetData(card->Id, net::ItemGroupType::Card);
    // Cards without item data get no row.
    if (description) m_List->Add<CardDetailUI>().SetInfo(*description);
  }
}

}  // namespace ui
