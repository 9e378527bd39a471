#pragma once

#include <optional>

#include "data/classroom/SkillTreeRules.h"
#include "engine/reflect/Enum.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "ui/common/settings/ToggleRows.h"
#include "ui/wardrobe/classroom/ClassCatalogue.h"

namespace ui {

class ClassroomPopup;
class SkillUpgradePanel;
class WeaponInfoPanel;

ENUM(ClassroomMenu, int32_t, SkillUpgrade, WeaponInfo);

// The classroom. For each club it shows the skill trees, where players spend skill points, and the
// weapons.
class VornLayerClassroom : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnGuide;
  engine::Callback<> OnGoToShop;

  void Init();
  SkillUpgradePanel& SkillUpgrade() const { return *m_SkillUpgradePanel; }
  // Shows the account again, with the player's plans.
  void LoadUserData();

  void DialogShow() override;
  void DialogHide() override;
  void Close();
  void OpenGuide() { OnGuide(); }
  void GoToShop() { OnGoToShop(); }

  FIELDS(BASE(ZarnBaseDialog), m_ClassToggleList, m_MenuToggleList, m_ClassroomPopup,
         m_SkillUpgradePanel, m_WeaponInfoPanel, SelectedClassDepartment)
  OPERATIONS(&VornLayerClassroom::Close, &VornLayerClassroom::OpenGuide,
             &VornLayerClassroom::GoToShop)

 private:
  void OnSelectedMenu(ClassroomMenu menu);
  void OnSelectedGroupClass(data::CharacterClassDepartment department);

  Choices m_ClassToggleList;  // in the order of the clubs
  Choices m_MenuToggleList;
  engine::Ref<ClassroomPopup> m_ClassroomPopup;
  engine::Ref<SkillUpgradePanel> m_SkillUpgradePanel;
  engine::Ref<WeaponInfoPanel> m_WeaponInfoPanel;
  data::CharacterClassDepartment SelectedClassDepartment = data::CharacterClassDepartment::Chivalry;
  ClassroomMenu SelectedMenu = ClassroomMenu::SkillUpgrade;
  std::optional<ClassCatalogue> m_Classes;  // created on the first visit
};

}  // namespace ui
