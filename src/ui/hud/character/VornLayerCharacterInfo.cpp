#include "ui/hud/character/VornLayerCharacterInfo.h"

#include "battle/actors/VornActorCharacter.h"
#include "battle/skills/state/VornActorSkill.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/ui/Label.h"
#include "ui/hud/character/ClassInformationUI.h"
#include "ui/hud/character/SkillInformationUI.h"
#include "ui/widgets/Elements.h"
#include "engine/reflect/Describe.h"

namespace ui {

using Screen = VornLayerCharacterInfo;

REGISTER_CLASS(VornLayerCharacterInfo, "Zarn.Vorn.Layer.BattleGround.VornLayerCharacterInfo");

void Screen::OnCreate() {
  ZarnBaseDialog::OnCreate();
  OnChoice(m_GroupTapInfoGroup, this, [this](int tab) { SetInformationUI(InfoGroup(tab)); });
}

void Screen::SetCharacter(engine::Ref<battle::VornActorCharacter> character) {
  m_Character = character;
  if (IsVisible()) SetInformationUI(m_CurrentInfoGroup);
}

void Screen::DialogShow() {
  ZarnBaseDialog::DialogShow();
  OnOpen();
  ShowChoice(m_GroupTapInfoGroup, 0);
  SetInformationUI(InfoGroup::Class);
}

void Screen::DialogHide() {
  ZarnBaseDialog::DialogHide();
  OnClose();
}

void Screen::SetInformationUI(InfoGroup infoGroup) {
  m_CurrentInfoGroup = infoGroup;
  const bool isClass = infoGroup == InfoGroup::Class;
  m_HeaderText->Text = data::LocalizeSystem::Get(isClass ? "CHARACTER_INFO_CLASS_INFORMATION" : "CHARACTER_INFO_SKILL_INFORMATION");
  const auto detail = m_Character ? m_Character->UserDetail : nullptr;
  const bool isKnown = detail && m_Sheet.Load(detail->WeaponId, m_Character->Dynamic().Level);
  SetShown(m_ClassPage, isKnown && isClass);
  SetShown(m_SkillPage, isKnown && !isClass);
  if (!isKnown) return;
  if (isClass) return m_ClassPage->SetUI(m_Sheet, m_Character->Static());
  const auto* skills = m_Character->ActorSkill().EquipmentSkillDict.Find(net::EquipmentSubType::Weapon);
  m_SkillPage->SetUI(skills ? *skills : battle::SkillLevels(), detail->GetUserSkillData(m_Sheet.Class->DepartmentId));
}

}  // namespace ui
