#pragma once

#include <map>
#include <optional>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "ui/wardrobe/classroom/SkillDraft.h"

namespace ui {

class ClassCatalogue;
class ClassroomPopup;
class SkillInfoPanel;
class SkillTreePanel;

// Lets the player plan the skills of a club. Changes are only sent when the player confirms. Until
// then they are kept, also while another club is shown or the panel is closed.
class SkillUpgradePanel : public engine::Component {
 public:
  using Department = data::CharacterClassDepartment;

  engine::Callback<const engine::Shared<net::UserSkill>&> OnLearnSkill;
  engine::Callback<Department, int32_t /*userItemId*/> OnResetSkill;
  engine::Callback<> OnResetPressed;  // the owner must call ShowReset afterwards

  void Init(ClassroomPopup& popup);
  // Shows the account's record with the player's plans.
  void LoadUserData(Department department, const ClassCatalogue& classes);
  void SetSelectedGroupClass(Department department, bool checkSame);
  // Call it when the lobby has accepted a change. The account's record is up to date already.
  void OnUpdateUserSkill(const net::UserSkill& update);
  // Asks for confirmation of a reset, which uses one of these items.
  void ShowReset(int32_t userItemId, int32_t ownedCount);
  void OnClose();
  void ForgetPlans() { m_Plans.clear(); }

  // The actions of the buttons.
  void OnUpgrade();
  void OnDowngrade();
  void OnClear();
  void OnQuickUpgrade();
  void OnConfirmUpgrade();
  void OnReset() { OnResetPressed(); }

  FIELDS(m_SkillTreePanel, m_SkillInfoPanel)
  using Self = SkillUpgradePanel;
  OPERATIONS(&Self::OnUpgrade, &Self::OnDowngrade, &Self::OnClear, &Self::OnQuickUpgrade,
             &Self::OnConfirmUpgrade, &Self::OnReset)

 private:
  // Data from the tables. It is created when the panel is first opened, so that the hall loads
  // faster.
  struct Lessons {
    Lessons() : Draft(Trees) {}

    SkillTrees Trees;
    SkillDraft Draft;
  };

  void OnSelectedSkill(int32_t classId, int32_t skillId);
  void ShowChange(int32_t changedSkillId);
  void KeepPlan();

  engine::Ref<SkillTreePanel> m_SkillTreePanel;
  engine::Ref<SkillInfoPanel> m_SkillInfoPanel;

  engine::Ref<ClassroomPopup> m_Popup;
  const ClassCatalogue* m_Classes = nullptr;
  std::optional<Lessons> m_Lessons;
  std::optional<Department> m_SelectedClassDepartment;  // none while the panel is closed
  // What the player has planned in each club and not confirmed.
  std::map<Department, engine::Shared<net::UserSkill>> m_Plans;
  int32_t m_SelectedClassId = 0;
  int32_t m_SelectedSkillId = -1;
};

}  // namespace ui
