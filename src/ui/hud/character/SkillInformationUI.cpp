/*
 * Shows the skills of one weapon as rows, split by tab into active and passive ones. SetUI stores
 * its own sorted copy of the skills together with the learnt record, and Refresh rebuilds the list
 * from these two, so that a change of tab needs no new data. Each row derives its whole look from
 * the skill, its level and its limit.
 */
#include "ui/hud/character/SkillInformationUI.h"

#include <algorithm>
#include <set>

#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/data/VornSkillObject.h"
#include "data/localize/LocalizeSystem.h"
#include "data/tables/SkillTables.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/appearance/UserSkill.h"
#include "ui/hud/character/SheetList.h"
#include "ui/widgets/Elements.h"

namespace ui {

using data::LocalizeSystem;
using engine::Color;
using engine::Format;

REGISTER_CLASS(SkillDetailUI, "Zarn.Vorn.Layer.BattleGround.CharacterInfo.SkillDetailUI");
REGISTER_CLASS(SkillInformationUI, "Zarn.Vorn.Layer.BattleGround.CharacterInfo.SkillInformationUI");

void SkillDetailUI::SetInfo(const data::Skill& skill, int32_t level, int32_t limitLevel) {
  // A level without a data row counts as not learnt. This one test drives the grey colours, the
  // lock, the texts and the level bar.
  const auto row = skill.GetSkillLevelData(level);
  const auto asset = battle::VornSkillManager::GetSkillObject(skill.Id);
  const bool isActive = skill.Type == data::SkillType::Active;
  const int32_t count = skill.SkillLevelList.Count();
  const std::string grey = row ? "" : "<color=grey>";
  ShowSprite(m_SkillIcon, asset ? asset->SkillIcon : nullptr);
  m_SkillIcon->Color = row ? Color::White : Color(0.5f, 0.5f, 0.5f);
  m_SkillBg->Color = !row       ? Color(0.7f, 0.7f, 0.7f)
                     : isActive ? Color(1, 0.85f, 0.3f)
                                : Color(0.55f, 0.75f, 1);
  m_LockImage->SetActive(!row);
  m_MaxImage->SetActive(row && level == limitLevel);
  SetText(m_SkillNameText, grey + skill.Name);
  SetText(m_SkillDescriptText, row ? row->FullDescription : grey + skill.Description);
  SetText(m_SkillLevelText, row ? Format(LocalizeSystem::Get("CHARACTER_INFO_SKILL_LEVEL",
                                                             "Lv. {0}/{1}<color=grey>/{2}"),
                                         level, limitLevel, count)
                                : Format(LocalizeSystem::Get("CHARACTER_INFO_SKILL_LEVEL_INACTIVE",
                                                             "<color=grey>Lv. {0}/{1}/{2}"),
                                         0, 0, count));
  // Passive and unlearnt skills write an empty text, because a reused row would otherwise keep the
  // cooldown of its former skill.
  SetText(m_SkillCooldownText,
          row && isActive ? Format(LocalizeSystem::Get("CHARACTER_INFO_COOL_DOWN", "CD: {0} Sec"),
                                   row->CooldownTime)
                          : "");
  ShowLevelBar(count, level, row ? limitLevel : 0);
}

void SkillDetailUI::ShowLevelBar(int32_t count, int32_t level, int32_t limitLevel) {
  // The bar needs at least one child to copy from. Surplus pips stay for reuse and are hidden
  // below when a skill has fewer levels.
  while (int32_t(m_LevelBar->ChildCount()) < count)
    engine::Object::Copy(m_LevelBar->Child(0), m_LevelBar);
  for (int32_t i = 0; i < int32_t(m_LevelBar->ChildCount()); ++i) {
    const auto pip = m_LevelBar->Child(i);
    pip->SetActive(i < count);
    // With 5 levels, level 2 and limit 4, pips 0 and 1 are orange, 2 and 3 blue, and 4 pale grey.
    pip->GetComponent<engine::Image>()->Color = i < level        ? Color(1, 0.72f, 0.15f)
                                                : i < limitLevel ? Color(0.55f, 0.7f, 1)
                                                                 : Color(0.8f, 0.82f, 0.88f);
  }
}

void SkillInformationUI::OnCreate() {
  OnChoice(m_SkillTabs, this, [this](int tab) {
    m_IsPassive = tab == 1;
    Refresh();
  });
}

void SkillInformationUI::SetUI(const battle::SkillLevels& skills,
                               const engine::Shared<net::UserSkill>& learnt) {
  m_Skills = skills;
  m_Learnt = learnt;
  // The sort is stable, so entries with the same Sequence keep their given order.
  std::ranges::stable_sort(m_Skills, {}, [](const auto& entry) { return entry.first->Sequence; });
  ShowChoice(m_SkillTabs, m_IsPassive);
  Refresh();
}

void SkillInformationUI::Refresh() {
  m_List->Clear();
  std::set<int32_t> listed;
  for (const auto& [skill, level] : m_Skills) {
    const bool isPassive = skill->Type != data::SkillType::Active;
    // The insertion comes last, so that only entries that pass the other tests are recorded. If an
    // Id occurs twice, the first entry in sorted order gets the row.
    if (skill->IsNormalAttack || isPassive != m_IsPassive || !listed.insert(skill->Id).second)
      continue;
    // Without a learnt entry the current level is also the limit, so a skill with level data then
    // shows the maximum mark.
    const auto entry = m_Learnt ? m_Learnt->GetClassSkill(skill->Id) : nullptr;
    m_List->Add<SkillDetailUI>().SetInfo(*skill, level, entry ? entry->Level : level);
  }
}

}  // namespace ui
