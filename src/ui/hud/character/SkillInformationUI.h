#pragma once

#include <vector>

#include "battle/skills/state/EquipmentSkills.h"
#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"
#include "ui/common/settings/ToggleRows.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace net {
struct UserSkill;
}

namespace ui {

class SheetList;

// One skill with its level, as a row of the skill page.
class SkillDetailUI : public engine::Component {
 public:
  // Level 0 means that the skill is not learned. The limit is the highest level unlocked in the
  // classroom.
  void SetInfo(const data::Skill& skill, int32_t level, int32_t limitLevel);

  FIELDS(m_SkillBg, m_SkillIcon, m_LockImage, m_MaxImage, m_SkillNameText, m_SkillLevelText,
         m_SkillCooldownText, m_SkillDescriptText, m_LevelBar)

 private:
  void ShowLevelBar(int32_t count, int32_t level, int32_t limitLevel);

  engine::Ref<engine::Image> m_SkillBg;
  engine::Ref<engine::Image> m_SkillIcon;
  engine::Ref<engine::Object> m_LockImage;
  engine::Ref<engine::Object> m_MaxImage;
  engine::Ref<engine::Label> m_SkillNameText;
  engine::Ref<engine::Label> m_SkillLevelText;
  engine::Ref<engine::Label> m_SkillCooldownText;
  engine::Ref<engine::Label> m_SkillDescriptText;
  engine::Ref<engine::Object> m_LevelBar;  // its first child is copied for each further level
};

// The skill page: the weapon's active or passive skills, without the normal attack.
class SkillInformationUI : public engine::Component {
 public:
  // `learnt` may be none.
  void SetUI(const battle::SkillLevels& skills, const engine::Shared<net::UserSkill>& learnt);

  void OnCreate() override;
  // Starts with the active skills the next time.
  void OnDisable() override { m_IsPassive = false; }

  FIELDS(m_SkillTabs, m_List)

 private:
  void Refresh();

  Choices m_SkillTabs;
  engine::Ref<SheetList> m_List;
  battle::SkillLevels m_Skills;
  engine::Shared<net::UserSkill> m_Learnt;
  bool m_IsPassive = false;
};

}  // namespace ui
