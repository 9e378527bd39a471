/*
 * Shows one skill and the state of the draft. SetClass sets the name and pictures that depend on
 * the class, and UpdateInfo refreshes the points, both level texts and the buttons. The panel
 * keeps no copy of the skill or the draft, so UpdateInfo has to be called again after each change
 * of the selection or the plan.
 */
#include "ui/wardrobe/classroom/SkillInfoPanel.h"

#include <cctype>

#include "battle/skills/data/VornSkillManager.h"
#include "data/catalogue/VornActorObjects.h"
#include "data/localize/LocalizeSystem.h"
#include "data/tables/CharacterTables.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollRect.h"
#include "ui/wardrobe/classroom/SkillDraft.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"

namespace ui {
namespace {

using data::LocalizeSystem;
using engine::Format;

std::string TypeText(data::SkillType type) {
  switch (type) {
    case data::SkillType::Active:
      return LocalizeSystem::Get("SKILL_TYPE_ACTIVE");
    case data::SkillType::Passive:
      return LocalizeSystem::Get("SKILL_TYPE_PASSIVE");
    case data::SkillType::PassiveAura:
      return LocalizeSystem::Get("SKILL_TYPE_PASSIVEAURA");
    default:
      // Types without a translation here show the text of their enum value.
      return engine::EnumText(type);
  }
}

// Replaces names such as "{cooldown_time}" with the numbers of the level.
std::string FillIn(const std::string& text, const data::SkillLevel& level) {
  // isalnum is undefined for negative values, which bytes of non-ASCII text can have as plain
  // char; hence the cast.
  const auto isPartOfName = [](char letter) {
    return std::isalnum(static_cast<unsigned char>(letter)) != 0 || letter == '_';
  };
  std::string filled;
  for (std::size_t i = 0; i < text.size(); ++i) {
    std::size_t end = i + 1;
    while (text[i] == '{' && end < text.size() && isPartOfName(text[end])) ++end;
    // For "{ab}s", end stops at 3 and the lookup receives "{ab}" with its braces; the loop then
    // goes on at "s". A brace without a matching end is copied as ordinary text.
    if (text[i] == '{' && end < text.size() && text[end] == '}') {
      filled += engine::ToText(level.GetStatusValue(text.substr(i, end - i + 1)));
      i = end;
    } else {
      filled += text[i];
    }
  }
  return filled;
}

}  // namespace

REGISTER_CLASS(SkillInfoPanel, "Zarn.Vorn.Layer.Classroom.SkillInfoPanel");

void SkillInfoPanel::SetClass(const data::CharacterClass& row,
                              const data::VornActorCharacterObject* asset) {
  SetText(m_ClassNameText, row.Name);
  // The name is already set at this point, so a class without an asset still gets the right title.
  if (asset == nullptr) return;
  ShowSprite(m_ClassIcon, asset->BigClassIconWithBg);
  for (const auto& icon : {m_RemainSpIcon, m_NextLvSpIcon, m_TotalSpIcon})
    icon->Sprite = asset->SpIcon;
}

void SkillInfoPanel::UpdateInfo(int32_t skillId, const SkillDraft& draft) {
  SetText(m_RemainSpText, Format("{0}/{1}", draft.GetMockClassSp(), draft.MaxSp()));
  SetText(m_TotalCostSpText, AmountText(draft.TotalSpCost()));
  const auto skill = battle::VornSkillManager::GetSkillData(skillId);
  if (skill) {
    ShowCurrentLevel(*skill, draft.GetMockSkillLevel(skillId));
    ShowNextLevel(*skill, draft);
  } else {
    SetText(m_CurrentLvInfoText, "");
    HideNextLevel();
  }
  m_UpgradeButton->IsInteractable = draft.CanUpgrade(skillId);
  m_DowngradeButton->IsInteractable = draft.CanDowngrade(skillId);
  // Asks for the whole class of the selected skill, so a plan of any of its sub-classes enables
  // the button. Without a skill row there is no class to ask for.
  m_QuickUpgradeButton->IsInteractable = skill && draft.CanQuickUpgrade(int32_t(skill->JobClass));
  m_ClearButton->IsInteractable = m_ConfirmUpgradeButton->IsInteractable = draft.TotalSpCost() > 0;
  // Compares the learnt points, not the planned ones: 7 of 10 left enables the reset, while
  // purchases that are merely planned do not.
  m_ResetButton->IsInteractable = draft.GetClassSp() < draft.MaxSp();
}

void SkillInfoPanel::ScrollToTop() {
  // Scrolling still in motion would otherwise carry the text away from the top.
  m_DescriptionContent->StopMovement();
  m_DescriptionContent->SetVerticalPosition(1);
}

void SkillInfoPanel::ShowCurrentLevel(const data::Skill& skill, int32_t level) {
  const auto row = skill.GetSkillLevelData(level);
  // The level text brings its own trailing blank, so level 2 reads "Name Lv.2 (Type)" and level 0
  // or -1 reads "Name (Type)". Without a level row, the general description is used.
  SetText(m_CurrentLvInfoText,
          Format("<size=120%><color=#203D75><b>{0} {1}({2})</b></color></size>\n{3}", skill.Name,
                 level > 0 ? Format("Lv.{0} ", level) : "", TypeText(skill.Type),
                 row ? row->FullDescription : skill.Description));
}

void SkillInfoPanel::ShowNextLevel(const data::Skill& skill, const SkillDraft& draft) {
  const int32_t level = draft.GetMockSkillLevel(skill.Id);
  // At the last level, such as 5 of 5, there is no next row and the whole block is hidden.
  const auto next =
      level < skill.SkillLevelList.Count() ? skill.GetSkillLevelData(level + 1) : nullptr;
  if (!next) return HideNextLevel();
  std::string text;
  // Conditions still missing for the next level go above its heading, in their own colour.
  if (const std::string lack = draft.GetSkillRequireText(skill.Id, level + 1); !lack.empty())
    text = Format("<color=#D93A50>{0}\n</color>", lack);
  text += Format(
      "<size=120%><color=#A4A9BC><b>{0}</b></color></size>\n",
      Format(LocalizeSystem::Get("SKILL_NEXT_LEVEL", "Next: {0} Lv.{1}"), skill.Name, next->Level));
  // The wording comes from the current level's row, but the numbers filled in are those of the
  // next level. Without a current row, just the heading remains.
  if (const auto current = skill.GetSkillLevelData(level))
    text += FillIn(current->UpgradeDescription, *next);
  SetText(m_NextLvInfoText, text);
  SetText(m_NextLvCostSpText,
          Format(LocalizeSystem::Get("SKILL_COST", "Cost: {0} SP"), next->SkillPoint));
  // An earlier call may have hidden these three for a skill at its last level.
  SetShown(m_NextLvInfoText, true);
  SetShown(m_NextLvSpIcon, true);
  SetShown(m_NextLvCostSpText, true);
}

void SkillInfoPanel::HideNextLevel() {
  SetShown(m_NextLvInfoText, false);
  SetShown(m_NextLvSpIcon, false);
  SetShown(m_NextLvCostSpText, false);
}

}  // namespace ui
