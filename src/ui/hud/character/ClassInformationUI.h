#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace battle {
struct StaticStatistics;
}

namespace data {
struct EquipmentLevel;
}

namespace ui {

struct CharacterSheet;

// A class with its sub-class and the character's level.
class ClassUI : public engine::Component {
 public:
  void SetUI(const CharacterSheet& sheet);

  FIELDS(m_ClassIcon, m_SubClassIcon, m_ClassText, m_SubClassText, m_LevelText)

 private:
  engine::Ref<engine::Image> m_ClassIcon;
  engine::Ref<engine::Image> m_SubClassIcon;
  engine::Ref<engine::Label> m_ClassText;
  engine::Ref<engine::Label> m_SubClassText;
  engine::Ref<engine::Label> m_LevelText;
};

// The value of the weapon, followed by the additional bonus in brackets and in colour, if there is
// one.
std::string FullStatsText(float weaponStats, float equipmentStats, const engine::Color& color,
                          bool isPercent);

// The class page: the department's bonus, the weapon, and the character's statistics.
class ClassInformationUI : public engine::Component {
 public:
  void SetUI(const CharacterSheet& sheet, const battle::StaticStatistics& statistics);

  FIELDS(m_ClassUI, m_BuffIcon, m_BuffDetailText, m_Weapon, m_Rarity, m_WeaponText, m_StatsUI,
         m_FullStatsUI, m_StatsSprite, m_ColorStats)

 private:
  struct Statistic {
    const char* Key;
    float Weapon;
    float Character;  // including the weapon
    bool IsPercent = false;
  };
  using Statistics = std::array<Statistic, 10>;

  static Statistics Compare(const data::EquipmentLevel& weapon,
                            const battle::StaticStatistics& all);
  void ShowWeaponStatistics(const Statistics& statistics);
  void ShowFullStatistics(const Statistics& statistics);

  engine::Ref<ClassUI> m_ClassUI;
  engine::Ref<engine::Image> m_BuffIcon;
  engine::Ref<engine::Label> m_BuffDetailText;
  engine::Ref<engine::Image> m_Weapon;
  engine::Ref<engine::Image> m_Rarity;
  engine::Ref<engine::Label> m_WeaponText;
  // Rows with the children "Icon" and "Value". The complete ones also have "Name".
  std::vector<engine::Ref<engine::Object>> m_StatsUI;
  std::vector<engine::Ref<engine::Object>> m_FullStatsUI;
  std::vector<engine::Shared<engine::Sprite>> m_StatsSprite;
  std::vector<engine::Color> m_ColorStats;  // for a positive and for a negative bonus
};

}  // namespace ui
