/*
 * Draws one skill of a tree: a background by kind, the level text and the paleness. Init must come
 * before SetLevel, which prints the maximum level that Init counts. SetLevel keeps the learned
 * level apart from the shown one and ends in SetAvailable, which can also be called alone when
 * only the conditions have changed.
 */
#include "ui/wardrobe/classroom/SkillTreeButton.h"

#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Elements.h"

namespace ui {
namespace {

// Adding 0.5 rounds to the nearest byte: 0.5 becomes 128, written as 80. Components must lie
// within 0 to 1, as a larger one could need three digits.
std::string HexOf(const engine::Color& color) {
  const auto byte = [](float value) { return int(value * 255 + 0.5F); };
  return engine::Format("{0:X2}{1:X2}{2:X2}", byte(color.r), byte(color.g), byte(color.b));
}

}  // namespace

REGISTER_CLASS(SkillTreeButton, "Zarn.Vorn.Layer.Classroom.SkillTreeButton");

void SkillTreeButton::Init(const data::Skill& skill, const engine::Shared<engine::Sprite>& icon) {
  m_SkillId = skill.Id;
  m_SkillType = skill.Type;
  m_MaxLevel = skill.SkillLevelList.Count();
  const bool isPassive =
      skill.Type == data::SkillType::Passive || skill.Type == data::SkillType::PassiveAura;
  ShowSprite(SkillIcon, icon);
  SkillBg->Sprite = isPassive ? PassiveBg : ActiveBg;
}

void SkillTreeButton::SetLevel(int32_t level, bool isConfirm, bool isNextLvAvailable) {
  m_CurrentLevel = level;
  if (isConfirm) m_Level = level;
  const engine::Color color = m_Level == m_MaxLevel && !isConfirm ? MaxLvColor
                              : m_Level < level                   ? IncrementColor
                                                                  : SimpleColor;
  // A learned level colors the whole text, a planned one just the number before the slash.
  LevelText->Text =
      engine::Format(isConfirm ? "<color=#{0}>{1}/{2}</color>" : "<color=#{0}>{1}</color>/{2}",
                     HexOf(color), level, m_MaxLevel);
  SetAvailable(isNextLvAvailable);
}

void SkillTreeButton::SetAvailable(bool isNextLvAvailable) {
  constexpr float LockedAlpha = 0.5F;
  // A skill with a level stays bright even if it can't be raised further, for example at its
  // maximum.
  m_IsAvailable = m_CurrentLevel != 0 || isNextLvAvailable;
  m_Group->Alpha = m_IsAvailable ? 1 : LockedAlpha;
}

}  // namespace ui
