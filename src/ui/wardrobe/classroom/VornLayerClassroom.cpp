/*
 * Switches between the skill panel and the weapon panel for the chosen club. The toggles change
 * SelectedMenu or SelectedClassDepartment, and LoadUserData then draws the screen from these two
 * values. Init must run before the toggles are used, since it connects them and gives the skill
 * panel its popup.
 */
#include "ui/wardrobe/classroom/VornLayerClassroom.h"

#include "engine/reflect/Describe.h"
#include "ui/wardrobe/classroom/ClassroomPopup.h"
#include "ui/wardrobe/classroom/SkillUpgradePanel.h"
#include "ui/wardrobe/classroom/WeaponInfoPanel.h"
#include "ui/widgets/Elements.h"

namespace ui {

using data::CharacterClassDepartment;

namespace {
// The toggles count from 0, so toggle 2 stands for Chivalry + 2. DialogShow subtracts the same
// offset to mark the current club.
constexpr int FirstDepartment = int(CharacterClassDepartment::Chivalry);
}

REGISTER_CLASS(VornLayerClassroom, "Zarn.Vorn.Layer.Classroom.VornLayerClassroom");

void VornLayerClassroom::Init() {
  m_SkillUpgradePanel->Init(*m_ClassroomPopup);
  OnChoice(m_ClassToggleList, this, [this](int number) {
    OnSelectedGroupClass(CharacterClassDepartment(number + FirstDepartment));
  });
  OnChoice(m_MenuToggleList, this, [this](int number) { OnSelectedMenu(ClassroomMenu(number)); });
}

void VornLayerClassroom::DialogShow() {
  ZarnBaseDialog::DialogShow();
  ShowChoice(m_ClassToggleList, int(SelectedClassDepartment) - FirstDepartment);
  ShowChoice(m_MenuToggleList, int(SelectedMenu));
  LoadUserData();
}

void VornLayerClassroom::DialogHide() {
  // Checked before the base class hides the dialog, so that hiding a dialog that isn't visible
  // doesn't close the panel again.
  if (IsVisible()) m_SkillUpgradePanel->OnClose();
  ZarnBaseDialog::DialogHide();
}

void VornLayerClassroom::Close() {
  DialogHide();
}

void VornLayerClassroom::LoadUserData() {
  // Both panels take the catalogue by reference, so it must exist before either is filled.
  if (!m_Classes) m_Classes.emplace();
  m_ClassroomPopup->Cancel();  // it may offer what the player has learnt meanwhile
  const bool isSkillUpgrade = SelectedMenu == ClassroomMenu::SkillUpgrade;
  SetShown(m_SkillUpgradePanel, isSkillUpgrade);
  SetShown(m_WeaponInfoPanel, !isSkillUpgrade);
  isSkillUpgrade ? m_SkillUpgradePanel->LoadUserData(SelectedClassDepartment, *m_Classes)
                 : m_WeaponInfoPanel->Show(SelectedClassDepartment, *m_Classes);
}

void VornLayerClassroom::OnSelectedMenu(ClassroomMenu menu) {
  SelectedMenu = menu;
  m_SkillUpgradePanel->OnClose();
  LoadUserData();
}

void VornLayerClassroom::OnSelectedGroupClass(CharacterClassDepartment department) {
  if (department == SelectedClassDepartment) return;
  SelectedClassDepartment = department;
  LoadUserData();
}

}  // namespace ui
