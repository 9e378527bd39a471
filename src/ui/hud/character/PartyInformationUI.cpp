/*
 * Fills the party page. SetUI empties the list and adds one row for each member that PartyOf
 * yields, and each row then builds a temporary sheet from that member's weapon and level. The rows
 * keep no link to the member, so a death or a new level shows after the next SetUI.
 */
#include "ui/hud/character/PartyInformationUI.h"

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/PartyOf.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"
#include "ui/hud/character/CharacterSheet.h"
#include "ui/hud/character/ClassInformationUI.h"
#include "ui/hud/character/SheetList.h"

namespace ui {

REGISTER_CLASS(MemberDetailUI, "Zarn.Vorn.Layer.BattleGround.CharacterInfo.MemberDetailUI");
REGISTER_CLASS(PartyInformationUI, "Zarn.Vorn.Layer.BattleGround.CharacterInfo.PartyInformationUI");

void MemberDetailUI::SetInfo(const battle::VornActorCharacter& member) {
  CharacterSheet sheet;
  // The list has already activated this row, so a member whose sheet cannot be loaded hides it
  // again. The slot stays counted until the next Clear.
  if (!sheet.Load(member.UserDetail->WeaponId, member.Dynamic().Level))
    return GetObject().SetActive(false);
  m_ClassUI->SetUI(sheet);
  m_NameText->SetPlainText(member.UserDetail->Data->UserName);
  m_BuffDetailText->Text = member.GetIsDead()
                               ? data::LocalizeSystem::Get("CHARACTER_INFO_MEMBER_OUT")
                               : sheet.Department->Description;
}

void PartyInformationUI::SetUI(const battle::VornActorCharacter& character) {
  m_List->Clear();
  for (const battle::CharacterRef& member : battle::PartyOf(character))
    m_List->Add<MemberDetailUI>().SetInfo(*member);
}

}  // namespace ui
