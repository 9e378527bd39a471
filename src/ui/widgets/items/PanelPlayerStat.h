/*
 * Holds the elements of the statistics panel and the setters that fill them. Setters with a
 * current value and a change differ only in label and unit, and share the private Show. The plain
 * setters for money, name, experience, class and health show no change. All of them write straight
 * to the elements, so they can be called in any order.
 */
#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace ui {

// The statistics of a character, each with the change that the selected item would make.
class PanelPlayerStat : public engine::Component {
 public:
  using Text = engine::Ref<engine::Label>;

  Text CurrencyText, NameText, EXPText, ClassText;
  engine::Ref<engine::Image> ClassIcon;
  Text HPText, AttackText, MAttackText, DefText, MDefText;
  Text DodgeText, CriticalText, ASPDText, MoveSpeedText, RegenRateText;
  // Lists every element declared above, in the same order.
  FIELDS(CurrencyText, NameText, EXPText, ClassText, ClassIcon, HPText, AttackText, MAttackText,
         DefText, MDefText, DodgeText, CriticalText, ASPDText, MoveSpeedText, RegenRateText)

  void SetCurrency(int32_t money);
  void SetName(const std::string& name, int32_t level);
  void SetEXP(int32_t current, int32_t max);
  void SetClass(const std::string& className);
  void SetClassIcon(const engine::Shared<engine::Sprite>& sprite);
  // Takes finished text, so the caller formats the number.
  void SetHP(const std::string& hp);

  void SetAttack(float current, int32_t changed) { Show(AttackText, current, changed, ""); }
  void SetMAttack(float current, int32_t changed) { Show(MAttackText, current, changed, ""); }
  void SetDef(float current, int32_t changed) { Show(DefText, current, changed, ""); }
  void SetMDef(float current, int32_t changed) { Show(MDefText, current, changed, ""); }
  // The value is already in percent, unlike the factor of SetASPD: 12.5 shows as "12.5%".
  void SetDodge(float current, int32_t changed) { Show(DodgeText, current, changed, "%"); }
  void SetCritical(float current, int32_t changed) { Show(CriticalText, current, changed, "%"); }
  void SetMoveSpeed(float current, int32_t changed) { Show(MoveSpeedText, current, changed, ""); }
  void SetRegenRate(float current, int32_t changed) { Show(RegenRateText, current, changed, ""); }
  // The speed is a factor, and the change is in percent.
  void SetASPD(float current, int32_t changed);

  // For example "1,200 (+50)", with the change in colour.
  static std::string GetStatusText(float current, int32_t changed, const std::string& unit);

 private:
  // Needs no state of the panel, as the label to fill is passed in.
  static void Show(const Text& label, float current, int32_t changed, const char* unit);
};

}  // namespace ui
