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

// A weapon, with what it gives at the first level of a match.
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

// The weapons of a club, for each of the ways that its class can go.
class WeaponInfoPanel : public engine::Component {
 public:
  void Show(data::CharacterClassDepartment department, const ClassCatalogue& classes);

  FIELDS(m_SubClassPanelList, m_WeaponListList, m_WeaponRow)

 private:
  std::vector<engine::Ref<SubClassCard>> m_SubClassPanelList;
  std::vector<engine::Ref<engine::Object>> m_WeaponListList;  // one for each of these
  engine::Ref<engine::Object> m_WeaponRow;
};

}  // namespace ui
