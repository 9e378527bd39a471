/*
 * Builds the list of skills for each club from the rows of the skill tree and the levels that an
 * account has learnt. A skill belongs to the department of its class, and a club is added when its
 * first skill turns up. The remaining points are not stored but computed on each call, as the
 * maximum for the account's level minus the cost of the learnt levels.
 */
#include "Skills.h"

#include <algorithm>

#include "Tables.h"
#include "data/classroom/SkillTreeRules.h"
#include "data/tables/CharacterTables.h"

namespace peer {
namespace {

using Skills = net::List<net::Shared<net::ClassSkill>>;

int32_t LevelOf(const Profile& profile, const data::Skill& skill) {
  const auto learnt = std::ranges::find(profile.Skills, skill.Id, &Profile::Skill::Id);
  return learnt == profile.Skills.end() ? skill.StartLevel : learnt->Level;
}

int32_t CostOf(const data::Skill& skill, int32_t level) {
  int32_t cost = 0;
  // The start level is free: from level 1 to 3, the costs of steps 2 and 3 are added. A skill that
  // is not learnt costs nothing.
  for (int32_t step = skill.StartLevel + 1; step <= level; ++step)
    cost += data::GetSkillLevelSp(skill, step);
  return cost;
}

}  // namespace

net::List<net::Shared<net::UserSkill>> DescribeSkills(const Profile& profile) {
  const auto clubs = net::List<net::Shared<net::UserSkill>>::New();
  // Each club starts with this full amount; spending in one club takes nothing from another.
  const int32_t points = data::CalculateMaxSp(profile.Level, RowsOf<data::AccountProgression>(),
                                              RowsOf<data::ProgressionBenefit>());
  for (const auto& node : RowsOf<data::SkillTree>()) {
    const auto skill = FindRow<data::Skill>(node->SkillId);
    const auto jobClass = FindRow<data::CharacterClass>(int32_t(skill->JobClass));
    auto club = std::ranges::find(clubs, jobClass->DepartmentId, &net::UserSkill::DepartmentId);
    if (club == clubs.end()) {
      clubs.Add(net::New<net::UserSkill>());
      // The old iterator was the end of the list before the entry was added, so it has to be set
      // to the new entry.
      club = clubs.end() - 1;
      (*club)->DepartmentId = uint8_t(jobClass->DepartmentId);
      (*club)->SkillPoint = points;
      (*club)->ClassSkillList = Skills::New();
    }
    const auto known = net::New<net::ClassSkill>();
    known->ClassId = uint8_t(jobClass->Id);
    known->SkillId = skill->Id;
    known->Level = LevelOf(profile, *skill);
    (*club)->SkillPoint -= CostOf(*skill, known->Level);
    (*club)->ClassSkillList.Add(known);
  }
  return clubs;
}

// Builds the list of all clubs and picks one from it, so both functions agree on the points.
net::Shared<net::UserSkill> DescribeSkills(const Profile& profile, int32_t department) {
  const auto clubs = DescribeSkills(profile);
  const auto club = std::ranges::find(clubs, department, &net::UserSkill::DepartmentId);
  return club == clubs.end() ? nullptr : *club;
}

}  // namespace peer
