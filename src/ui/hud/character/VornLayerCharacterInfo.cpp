/*
 * Switches the character sheet between its four pages and fills the one in view. Opening the
 * dialog, choosing a tab and changing the character while visible all lead to SetInformationUI,
 * which reloads the shared m_Sheet, shows the matching page and passes it the data. Pages are
 * filled only at these moments and do not follow the character in between.
 */
#include "ui/hud/character/VornLayerCharacterInfo.h"

#include "battle/actors/VornActorCharacter.h"
#include "battle/skills/state/VornActorSkill.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/hud/character/CardInformationUI.h"
#include "ui/hud/character/ClassInformationUI.h"
#include "ui/hud/character/PartyInformationUI.h"
#include "ui/hud/character/SkillInformationUI.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(VornLayerCharacterInfo, "Zarn.Vorn.Layer.BattleGround.VornLayerCharacterInfo");

void VornLayerCharacterInfo::OnCreate() {
  ZarnBaseDialog::OnCreate();
  OnChoice(m_GroupTapInfoGroup, this, [this](int tab) { SetInformationUI(InfoGroup(tab)); });
}

void VornLayerCharacterInfo::SetCharacter(engine::Ref<battle::VornActorCharacter> character) {
  m_Character = character;
  // While hidden, the character is only stored, since DialogShow fills the page anyway.
  if (IsVisible()) SetInformationUI(m_CurrentInfoGroup);
}

void VornLayerCharacterInfo::DialogShow() {
  ZarnBaseDialog::DialogShow();
  // Listeners run before the page is filled, so a character they set here is the one displayed.
  OnOpen();
  ShowChoice(m_GroupTapInfoGroup, 0);
  SetInformationUI(InfoGroup::Class);
}

void VornLayerCharacterInfo::DialogHide() {
  ZarnBaseDialog::DialogHide();
  OnClose();
}

void VornLayerCharacterInfo::SetHeader(InfoGroup infoGroup) {
  // Indexed by InfoGroup, so the titles must keep the order of the enum.
  constexpr const char* Titles[] = {
      "CHARACTER_INFO_CLASS_INFORMATION", "CHARACTER_INFO_SKILL_INFORMATION",
      "CHARACTER_INFO_PARTY_INFORMATION", "CHARACTER_INFO_CARD_INFORMATION"};
  m_HeaderText->Text = data::LocalizeSystem::Get(Titles[int(infoGroup)]);
  ShowSprite(m_HeaderIcon, ElementAt(m_InfoTypeIcon, int(infoGroup)));
}

void VornLayerCharacterInfo::SetInformationUI(InfoGroup infoGroup) {
  using enum InfoGroup;
  m_CurrentInfoGroup = infoGroup;
  SetHeader(infoGroup);
  const auto detail = m_Character ? m_Character->UserDetail : nullptr;
  // Loading fills m_Sheet, which the pages below and ShowSkills read. Without a character, its
  // user detail or a loadable weapon, the header still changes but all pages are hidden.
  const bool isKnown = detail && m_Sheet.Load(detail->WeaponId, m_Character->Dynamic().Level);
  SetShown(m_ClassUI, isKnown && infoGroup != Class);
  SetShown(m_ClassPage, isKnown && infoGroup == Class);
  SetShown(m_SkillPage, isKnown && infoGroup == Skill);
  SetShown(m_PartyPage, isKnown && infoGroup == Party);
  SetShown(m_CardPage, isKnown && infoGroup == Card);
  if (!isKnown) return;

  m_ClassUI->SetUI(m_Sheet);
  switch (infoGroup) {
    case Class:
      return m_ClassPage->SetUI(m_Sheet, m_Character->Static());
    case Skill:
      return ShowSkills();
    case Party:
      return m_PartyPage->SetUI(*m_Character);
    case Card:
      return m_CardPage->SetUI(*m_Character);
  }
}

void VornLayerCharacterInfo::ShowSkills() {
  const auto* skills =
      m_Character->ActorSkill().EquipmentSkillDict.Find(net::EquipmentSubType::Weapon);
  // An actor without an entry for the weapon gets an empty list. The department comes from
  // m_Sheet, so this must run after a successful load.
  m_SkillPage->SetUI(skills ? *skills : battle::SkillLevels(),
                     m_Character->UserDetail->GetUserSkillData(m_Sheet.Class->DepartmentId));
}

}  // namespace ui
