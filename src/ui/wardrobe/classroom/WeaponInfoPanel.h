#pragma once

#include <vector>

#include "data/classroom/SkillTreeRules.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace data {
struct Equipment;
}
namespace engine {
class Image;
class Label;
}  // namespace engine

namespace ui {

class ClassCatalogue;
class SubClassCard;

// A weapon with its statistics at the first level of a match.
class WeaponInfoRow : public engine::Component {
 public:
  void Show(const data::Equipment& weapon);

  FIELDS(Icon, Frame, NameText, DescriptionText, StatsText)

 private:
  engine::Ref<engine::Image> Icon;
  engine::Ref<engine::Image> Frame;
  engine::Ref<engine::Label> NameText;
  engine::Ref<engine::Label> DescriptionText;
  engine::Ref<engine::Label> StatsText;
};

// The weapons of a club, for each sub-class of its class.
class WeaponInfoPanel : public engine::Component {
 public:
  void Show(data::CharacterClassDepartment department, const ClassCatalogue& classes);

  FIELDS(m_SubClassPanelList, m_WeaponListList, m_WeaponRow, m_SkillListList, m_SkillIcon)

 private:
  std::vector<engine::Ref<SubClassCard>> m_SubClassPanelList;
  // For each sub-class, the weapons and the skills that they give.
  std::vector<engine::Ref<engine::Object>> m_WeaponListList;
  engine::Ref<engine::Object> m_WeaponRow;
  std::vector<engine::Ref<engine::Object>> m_SkillListList;
  engine::Ref<engine::Object> m_SkillIcon;
};

}  // namespace ui
