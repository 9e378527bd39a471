/*
 * Registers the skill records, copies them and finds a learned skill by its id.
 */
#include "net/protocol/appearance/UserSkill.h"

#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(ClassSkill);
REGISTER_RECORD(UserSkill);

// Priority is not taken over and is 0 in the copy, whereas assignment keeps it.
ClassSkill::ClassSkill(const ClassSkill& other)
    : ZarnIUdpRakNetMessage(), ClassId(other.ClassId), SkillId(other.SkillId), Level(other.Level) {}

UserSkill::UserSkill(const UserSkill& other)
    : ZarnIUdpRakNetMessage(),
      DepartmentId(other.DepartmentId),
      SkillPoint(other.SkillPoint),
      ClassSkillList(CopyElements(other.ClassSkillList)) {}

Shared<ClassSkill> UserSkill::GetClassSkill(int32_t skillId) const {
  // Searches in list order, so the first entry wins if an id occurs twice. Callers must handle the
  // null result.
  for (const Shared<ClassSkill>& skill : ClassSkillList) {
    if (skill->SkillId == skillId) return skill;
  }
  engine::LogError("Can't find ClassSkillData on SkillId " + std::to_string(skillId));
  return nullptr;
}

}  // namespace net
