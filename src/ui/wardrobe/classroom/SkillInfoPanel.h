#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace data {
struct CharacterClass;
struct Skill;
struct SkillLevel;
class VornActorCharacterObject;
}  // namespace data
namespace engine {
class Button;
class Image;
class Label;
class ScrollRect;
}  // namespace engine

namespace ui {

class SkillDraft;

// Describes the selected skill: its effects at the present and the next level, the cost, and the
// available buttons.
class SkillInfoPanel : public engine::Component {
 public:
  // Sets the class of the tree. If the asset lacks a picture, the present one stays.
  void SetClass(const data::CharacterClass& row, const data::VornActorCharacterObject* asset);
  // For a skill without a row, such as -1, the texts are empty.
  void UpdateInfo(int32_t skillId, const SkillDraft& draft);
  void ScrollToTop();

  FIELDS(m_ClassIcon, m_ClassNameText, m_RemainSpIcon, m_RemainSpText, m_DescriptionContent,
         m_CurrentLvInfoText, m_NextLvInfoText, m_NextLvSpIcon, m_NextLvCostSpText, m_TotalSpIcon,
         m_TotalCostSpText, m_UpgradeButton, m_DowngradeButton, m_ResetButton, m_ClearButton,
         m_QuickUpgradeButton, m_ConfirmUpgradeButton)

 private:
  void ShowCurrentLevel(const data::Skill& skill, int32_t level);
  void ShowNextLevel(const data::Skill& skill, const SkillDraft& draft);
  void HideNextLevel();

  engine::Ref<engine::Image> m_ClassIcon;
  engine::Ref<engine::Label> m_ClassNameText;
  engine::Ref<engine::Image> m_RemainSpIcon;
  engine::Ref<engine::Label> m_RemainSpText;
  engine::Ref<engine::ScrollRect> m_DescriptionContent;
  engine::Ref<engine::Label> m_CurrentLvInfoText;
  engine::Ref<engine::Label> m_NextLvInfoText;
  engine::Ref<engine::Image> m_NextLvSpIcon;
  engine::Ref<engine::Label> m_NextLvCostSpText;
  engine::Ref<engine::Image> m_TotalSpIcon;
  engine::Ref<engine::Label> m_TotalCostSpText;
  engine::Ref<engine::Button> m_UpgradeButton;
  engine::Ref<engine::Button> m_DowngradeButton;
  engine::Ref<engine::Button> m_ResetButton;
  engine::Ref<engine::Button> m_ClearButton;
  engine::Ref<engine::Button> m_QuickUpgradeButton;
  engine::Ref<engine::Button> m_ConfirmUpgradeButton;
};

}  // namespace ui
