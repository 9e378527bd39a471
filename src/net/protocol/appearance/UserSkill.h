#pragma once

#include "net/transport/Message.h"

namespace net {

struct ClassSkill : ZarnIUdpRakNetMessage {
  uint8_t ClassId = 0;
  int32_t SkillId = 0;
  int32_t Level = 0;
  FIELDS(ClassId, SkillId, Level)
  int32_t Priority = 0;

  ClassSkill() = default;
  ClassSkill(const ClassSkill& other);
  ClassSkill& operator=(const ClassSkill&) = default;
};

// The skill tree of one department.
struct UserSkill : ZarnIUdpRakNetMessage {
  uint8_t DepartmentId = 0;
  int32_t SkillPoint = 0;
  List<Shared<ClassSkill>> ClassSkillList;
  FIELDS(DepartmentId, SkillPoint, AS(Wire::NeverNone, ClassSkillList))

  UserSkill() = default;
  // Copies the skills as well.
  UserSkill(const UserSkill& other);
  UserSkill& operator=(const UserSkill&) = default;
  // None if the skill was not learned, which is logged.
  Shared<ClassSkill> GetClassSkill(int32_t skillId) const;
};

}  // namespace net
