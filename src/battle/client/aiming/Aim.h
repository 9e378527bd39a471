#pragma once

#include "battle/actors/BattleTypes.h"
#include "battle/skills/ActorLife.h"
#include "battle/skills/data/SkillRows.h"
#include "battle/skills/data/VornSkillObject.h"

namespace battle::client {

// The skill that the local player aims, and its direction. It keeps its values after the skill was
// used, until the next press.
struct Aim {
  SkillRows Rows;  // the level is a copy, because a charge changes it
  Shared<VornSkillObject> SkillObj;
  bool IsCharge = false;
  bool IsAimSkill = false;    // The button is held.
  bool IsAutoAim = false;     // The button is held and has not been dragged, so the aim follows its
                              // target.
  bool IsSkillStart = false;  // The press was accepted, so a release may use the skill.
  ActorLife TargetActor;
  Vector3 Direction;
  Vector3 AreaOffset;  // From the character to the middle of the area.

  bool HasSkill() const { return Rows && SkillObj; }
  const data::Skill& Skill() const { return *Rows.Skill; }
  const data::SkillLevel& Level() const { return *Rows.Level; }
  bool Is(data::AreaType area) const { return Skill().AreaType == area; }
  // Such a skill needs no area, and leaves its target to the next one.
  bool IsAtOneTarget() const { return Is(data::AreaType::Single) || Skill().IsNormalAttack; }
  bool IsOnSelf() const { return Skill().TargetType == data::TargetType::Self; }
  bool IsAtCaster() const { return Skill().OriginType == data::OriginType::Caster; }
  // A circle that can be put anywhere within the skill's range.
  bool IsPlacedCircle() const { return Is(data::AreaType::Circle) && !IsAtCaster(); }
  // A charge that holds the character in place.
  bool IsRooted() const { return IsCharge && !SkillObj->Charge.IsMoveable; }
};

// The shape that a skill will cover, in metres and degrees.
struct SkillIndicatorData {
  data::AreaType AreaType = {};
  float Radius = 0;
  float Theta = 0;
  float Width = 0;
  float Height = 0;

  bool operator==(const SkillIndicatorData&) const = default;
};

// What is drawn on the floor around the character.
struct AimShapes {
  float RangeDistance = 0;  // 0 shows no circle
  bool IsAreaShown = false;
  SkillIndicatorData Area;
  bool IsCancelling = false;  // The finger is over the cancel area.
};

}  // namespace battle::client
