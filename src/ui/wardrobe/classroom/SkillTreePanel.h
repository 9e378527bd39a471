#pragma once

#include <map>
#include <string>
#include <vector>

#include "data/classroom/SkillTreeRules.h"
#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

namespace ui {

class ClassCatalogue;
class SkillDraft;
class SkillTreeButton;
class SkillTreeClassButton;
class SkillTreeConnectedLine;
class SkillTreeParticles;
class SkillTrees;
class SubClassCard;

struct SkillTreeBg {
  data::CharacterClassDepartment ClassDepartment = {};
  engine::Shared<engine::Sprite> Bg;
  FIELDS(ClassDepartment, Bg)
};

// Shows the skill trees of a club. There is a tab for each class. The tree of the selected class
// has lines from each skill to those that require it. All elements come from pools.
class SkillTreePanel : public engine::Component {
 public:
  // Also called when a tree opens, with its topmost skill, or -1 if there is no tree.
  engine::Callback<int32_t /*classId*/, int32_t /*skillId*/> OnSelectedSkill;

  // Keeps references to all three.
  void Init(const SkillTrees& trees, const SkillDraft& draft, const ClassCatalogue& classes);
  // The draft must contain the skills of the club.
  void SetSkillTree(data::CharacterClassDepartment department);
  void GenerateSkillTree(int32_t classId, bool checkSameClassSelected);
  void ReturnAllPool();

  // Call it after a change of the draft. If a skill becomes available, an effect moves along the
  // line to it.
  void ShowDraft(int32_t changedSkillId);
  // Shows the learned levels.
  void ResetAllSkillLevel();
  void SetSelectedParticle(int32_t skillId);
  void SetConfirmParticle(int32_t skillId);
  // None if the skill is not visible.
  engine::Ref<SkillTreeButton> GetSkillButton(int32_t skillId) const;

  FIELDS(m_SkillTreeBgImage, m_SkillTreeBgList, m_ClassButtonObj, m_ClassButtonContainer,
         m_SkillTreeButtonObj, m_SkillTreeContainer, m_SkillConnectedLineObj,
         m_SkillConnectedLineContainer, m_SubClassPanelList, m_Particles)

 private:
  void SetSkillTreeBg(data::CharacterClassDepartment department);
  void SetClassButtons(data::CharacterClassDepartment department);
  void SetSelectedClassButton(int32_t classId);
  engine::Ref<SkillTreeButton> AddSkill(const data::SkillTree& node);
  void GenerateConnector();
  void ConnectParents(const data::SkillTree& node);
  void UpdateSkillLevel(SkillTreeButton& node, int32_t level, bool isConfirm);
  void ShowAvailable(SkillTreeButton& node);
  void ReturnSkillTree();

  engine::Ref<engine::Image> m_SkillTreeBgImage;
  std::vector<SkillTreeBg> m_SkillTreeBgList;
  engine::Ref<engine::Object> m_ClassButtonObj;
  engine::Ref<engine::Object> m_ClassButtonContainer;
  engine::Ref<engine::Object> m_SkillTreeButtonObj;
  engine::Ref<engine::Object> m_SkillTreeContainer;
  engine::Ref<engine::Object> m_SkillConnectedLineObj;
  engine::Ref<engine::Object> m_SkillConnectedLineContainer;
  std::vector<engine::Ref<SubClassCard>> m_SubClassPanelList;
  engine::Ref<SkillTreeParticles> m_Particles;

  const SkillTrees* m_Trees = nullptr;
  const SkillDraft* m_Draft = nullptr;
  const ClassCatalogue* m_Classes = nullptr;
  int32_t m_SelectedClass = 0;
  std::map<int32_t, engine::Ref<SkillTreeButton>> m_SkillButtonDict;
  std::map<int32_t, engine::Ref<SkillTreeClassButton>> m_ClassButtonDict;
  // The lines that lead to each skill.
  std::map<int32_t, std::vector<engine::Ref<SkillTreeConnectedLine>>> m_ConnectedLineDict;
};

}  // namespace ui
