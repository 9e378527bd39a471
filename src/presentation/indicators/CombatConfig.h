#pragma once

#include "engine/graphics/Material.h"
#include "framework/core/ZarnBaseSystem.h"

namespace presentation {

// The look of the shapes on the floor that show where a skill is aimed. Materials are tinted with
// their emission colour.
class CombatConfig : public framework::ZarnBaseConfig {
 public:
  engine::Shared<engine::Material> SkillIndicatorCircle;
  engine::Shared<engine::Material> SkillIndicatorCone;
  engine::Shared<engine::Material> SkillIndicatorArrow;
  engine::Shared<engine::Material> SkillIndicatorBorder;  // border of a cone
  engine::Shared<engine::Material> SkillIndicatorRange;
  engine::Color SkillIndicatorColorDefault = engine::Color::White;
  engine::Color SkillIndicatorColorCancel = engine::Color::White;
  float SkillIndicatorColorIntensity = 1;
  float SkillIndicatorBorderColorIntensity = 1;
  engine::Shared<engine::Sprite> IndicatorArrowSprite;  // its end bands keep their proportions
  int32_t Segment = 30;                                 // points on an arc
  FIELDS(BASE(ZarnBaseConfig), SkillIndicatorCircle, SkillIndicatorCone, SkillIndicatorArrow,
         SkillIndicatorBorder, SkillIndicatorRange, SkillIndicatorColorDefault,
         SkillIndicatorColorCancel, SkillIndicatorColorIntensity,
         SkillIndicatorBorderColorIntensity, IndicatorArrowSprite, Segment)
};

}  // namespace presentation
