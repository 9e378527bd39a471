/*
 * Answers requests to learn skills and to reset them. Both work on the player's profile and let
 * DescribeSkills turn it into a view of one department, with its skills and the points left. Learn
 * takes such a view before and after it writes the new levels, and judges the request by comparing
 * them. Reset uses the first view to select the skills to erase and sends the second as its
 * answer. Refusals leave both methods as exceptions that carry a status.
 */
#include "Belongings.h"
#include "Describe.h"
#include "LobbyFeature.h"
#include "Skills.h"
#include "Tables.h"
#include "data/classroom/SkillTreeRules.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "net/protocol/user/UserRecords.h"

namespace peer {
namespace {

using Ids = net::User::MessageId;
using Skills = net::List<net::Shared<net::ClassSkill>>;

// Learn uses this one status for each of its refusals, from a malformed request to a lack of
// points.
constexpr int32_t NotYetLearnable = 2030101;
constexpr int32_t NothingToForget = 2040006;

// The result points into the profile's list, so don't keep it while skills are added or erased.
Profile::Skill* FindLearnt(Profile& profile, int32_t skillId) {
  const auto found = std::ranges::find(profile.Skills, skillId, &Profile::Skill::Id);
  return found == profile.Skills.end() ? nullptr : &*found;
}

// The level replaces the old one and is not added to it. A skill that was never learnt gets its
// entry here.
void SetLevel(Profile& profile, int32_t skillId, int32_t level) {
  Profile::Skill* learnt = FindLearnt(profile, skillId);
  if (learnt == nullptr) learnt = &profile.Skills.emplace_back(Profile::Skill{.Id = skillId});
  learnt->Level = level;
}

// Returns whether an account with these skills may learn this one up to its level.
bool IsAllowed(const Profile& profile, const net::UserSkill& skills, const net::ClassSkill& skill) {
  // -1 marks a skill that is missing from the list, as distinct from one listed at level 0.
  const auto levelOf = [&](int32_t skillId) {
    const auto found = std::ranges::find(skills.ClassSkillList, skillId, &net::ClassSkill::SkillId);
    return found == skills.ClassSkillList.end() ? -1 : (*found)->Level;
  };
  // A skill without a node in the tree is never allowed. The test for the end comes first because
  // the node is dereferenced in the check.
  const auto& nodes = RowsOf<data::SkillTree>();
  const auto node = std::ranges::find(nodes, skill.SkillId, &data::SkillTree::SkillId);
  return node != nodes.end() &&
         data::CheckSkillLvAvailable(**node, *FindRow<data::Skill>(skill.SkillId), skill.Level,
                                     {profile.Level, levelOf});
}

bool ResetsSkills(const Profile::Item& thing) {
  const auto row = thing.ObjectType == "Item" ? FindRow<data::Item>(thing.ItemId) : nullptr;
  return row && std::ranges::any_of(row->Effects, [](const auto& entry) {
           return FindRow<data::Effect>(entry->EffectId)->Key == data::EffectKey::SkillReset;
         });
}

// Teaches skills for skill points. For an item, resets all skills of a club.
class Classroom : public LobbyFeature {
 public:
  explicit Classroom(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::UserSystem) {
    Serve(Ids::UserLearnSkillRequest, &Classroom::Learn);
    Serve(Ids::UserResetSkillRequest, &Classroom::Reset);
  }

 private:
  net::UserLearnSkillResponse Learn(Player& player, const net::UserLearnSkillRequest& request) {
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    const auto wanted = request.UserSkill;
    // Taken before any level is written, so the loop below can compare each wanted level with the
    // old one. A missing UserSkill gives null and ends in the same refusal as a failed
    // description.
    const auto before = wanted ? DescribeSkills(profile, wanted->DepartmentId) : nullptr;
    const bool isSound = before && !wanted->ClassSkillList.IsNoneOrEmpty() &&
                         wanted->ClassSkillList.Count() <= before->ClassSkillList.Count();
    if (!isSound) throw Refusal{NotYetLearnable};
    for (const auto& skill : wanted->ClassSkillList) {
      // A wanted level must be above the old one and within the skill's level list. With level 2
      // of 5, the request may ask for 3, 4 or 5, but not for 2 or 6.
      const auto known =
          std::ranges::find(before->ClassSkillList, skill->SkillId, &net::ClassSkill::SkillId);
      const bool isNext =
          known != before->ClassSkillList.end() && skill->Level > (*known)->Level &&
          skill->Level <= FindRow<data::Skill>(skill->SkillId)->SkillLevelList.Count();
      if (!isNext) throw Refusal{NotYetLearnable};
      SetLevel(profile, skill->SkillId, skill->Level);
    }
    // Described only after all levels are set, so skills in one request may build on each other in
    // any order. The points left are taken from the same view, and a negative number means that
    // the request costs too much.
    const auto after = DescribeSkills(profile, wanted->DepartmentId);
    const bool isAllowed = std::ranges::all_of(wanted->ClassSkillList, [&](const auto& skill) {
      return IsAllowed(profile, *after, *skill);
    });
    if (!isAllowed || after->SkillPoint < 0) throw Refusal{NotYetLearnable};

    net::UserLearnSkillResponse response;
    // The answer repeats the request's skills, but the points come from the new description, not
    // from the client.
    response.UserSkill = net::New<net::UserSkill>(*wanted);
    response.UserSkill->SkillPoint = after->SkillPoint;
    return response;
  }

  net::UserResetSkillResponse Reset(Player& player, const net::UserResetSkillRequest& request) {
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    const auto before = DescribeSkills(profile, request.DepartmentId);
    const Profile::Item* item = FindThing(profile, request.UserItemId);
    if (!before || item == nullptr || !ResetsSkills(*item)) throw Refusal{Refusal::NotEnough};
    TakeThing(profile, item->Id);
    // Only skills in this department's list are erased, so those of other departments stay. The
    // result is the number erased, and 0 means that none of them had been learnt.
    const auto forgotten = std::erase_if(profile.Skills, [&](const Profile::Skill& skill) {
      return std::ranges::count(before->ClassSkillList, skill.Id, &net::ClassSkill::SkillId) > 0;
    });
    if (forgotten == 0) throw Refusal{NothingToForget};

    net::UserResetSkillResponse response;
    // Described again after the erasure. The inventory goes along because an item has been used
    // up.
    response.UserSkill = DescribeSkills(profile, request.DepartmentId);
    response.UserInventory = DescribeInventory(profile, net::InventoryType::Utility);
    return response;
  }
};

LOBBY_FEATURE(Classroom);

}  // namespace
}  // namespace peer
