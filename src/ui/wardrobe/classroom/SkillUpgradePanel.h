#pragma once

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

// Where the player raises and lowers the skills of a club. It is a draft until the player confirms,
// and leaving the club or the panel drops it.
class SkillUpgradePanel : public engine::Component {
 public:
  using Department = data::CharacterClassDepartment;

  engine::Callback<const engine::Shared<net::UserSkill>&> OnLearnSkill;
  engine::Callback<Department, int32_t /*userItemId*/> OnResetSkill;
  engine::Callback<> OnResetPressed;  // Answer it with ShowReset.

  void Init(ClassroomPopup& popup);
  // Begins anew from the account's record.
  void LoadUserData(Department department, const ClassCatalogue& classes);
  void SetSelectedGroupClass(Department department, bool checkSame);
  // The lobby has accepted a change, which the account's record has already.
  void OnUpdateUserSkill(const net::UserSkill& update);
  // Asks before a reset, which costs one of the items that the player owns so many of.
  void ShowReset(int32_t userItemId, int32_t ownedCount);
  void OnClose();

  // What the buttons do.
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
  // What the tables say; read when the panel first opens, not while the hall loads.
  struct Lessons {
    Lessons() : Draft(Trees) {}

    SkillTrees Trees;
    SkillDraft Draft;
  };

  void OnSelectedSkill(int32_t classId, int32_t skillId);
  void ShowChange(int32_t changedSkillId);

  engine::Ref<SkillTreePanel> m_SkillTreePanel;
  engine::Ref<SkillInfoPanel> m_SkillInfoPanel;

  engine::Ref<ClassroomPopup> m_Popup;
  const ClassCatalogue* m_Classes = nullptr;
  std::optional<Lessons> m_Lessons;
  std::optional<Department> m_SelectedClassDepartment;  // None while the panel is closed.
  int32_t m_SelectedClassId = 0;
  int32_t m_SelectedSkillId = -1;
};

}  // namespace ui
