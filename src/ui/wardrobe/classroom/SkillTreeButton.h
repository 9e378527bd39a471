#pragma once

#include <string>

#include "data/tables/SkillTables.h"
#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"

namespace engine {
class CanvasGroup;
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace ui {

// A skill in a tree, with its icon and its level. A locked skill is pale, but can be selected so
// that the player can read its conditions.
class SkillTreeButton : public engine::Component {
 public:
  engine::Callback<> OnPress;

  void Init(const data::Skill& skill, const engine::Shared<engine::Sprite>& icon);
  // The level is either learned or only planned.
  void SetLevel(int32_t level, bool isConfirm, bool isNextLvAvailable);
  void SetAvailable(bool isNextLvAvailable);
  void OnClick() { OnPress(); }

  int32_t SkillId() const { return m_SkillId; }
  data::SkillType SkillType() const { return m_SkillType; }
  int32_t CurrentLevel() const { return m_CurrentLevel; }
  bool IsAvailable() const { return m_IsAvailable; }
  engine::Ref<engine::Object> ParticleParent() const { return ParticleContainer; }

  FIELDS(SkillIcon, SkillBg, LevelText, m_Group, PassiveBg, ActiveBg, ParticleContainer,
         SimpleColor, IncrementColor, MaxLvColor)
  OPERATIONS(&SkillTreeButton::OnClick)

 private:
  engine::Ref<engine::Image> SkillIcon;
  engine::Ref<engine::Image> SkillBg;
  engine::Ref<engine::Label> LevelText;
  engine::Ref<engine::CanvasGroup> m_Group;
  engine::Shared<engine::Sprite> PassiveBg;
  engine::Shared<engine::Sprite> ActiveBg;
  engine::Ref<engine::Object> ParticleContainer;
  engine::Color SimpleColor;
  engine::Color IncrementColor;  // while a higher level is planned
  engine::Color MaxLvColor;

  int32_t m_SkillId = 0;
  data::SkillType m_SkillType = {};
  int32_t m_Level = 0;  // learned level
  int32_t m_CurrentLevel = 0;
  int32_t m_MaxLevel = 0;
  bool m_IsAvailable = false;
};

}  // namespace ui
