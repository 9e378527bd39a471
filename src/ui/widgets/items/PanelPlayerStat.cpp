/*
 * Writes a character's values into the labels of the panel. Values that an item can change go
 * through Show, which lets GetStatusText build the text with its coloured difference. The other
 * setters format their text themselves or pass it on as it is. No value is kept besides the
 * elements, so a later call replaces what was shown.
 */
#include "ui/widgets/items/PanelPlayerStat.h"

#include <cmath>

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Format;

REGISTER_CLASS(PanelPlayerStat, "Zarn.Vorn.Ui.PanelPlayerStat");

void PanelPlayerStat::SetCurrency(int32_t money) {
  SetText(CurrencyText, AmountText(money));
}

void PanelPlayerStat::SetName(const std::string& name, int32_t level) {
  NameText->SetPlainText(data::LocalizeSystem::Get("LEVEL") + Format("{0} {1}", level, name));
}

void PanelPlayerStat::SetEXP(int32_t current, int32_t max) {
  SetText(EXPText, Format("{0:n0} / {1:n0}", current, max));
}

void PanelPlayerStat::SetClass(const std::string& className) {
  SetText(ClassText, className);
}

void PanelPlayerStat::SetClassIcon(const engine::Shared<engine::Sprite>& sprite) {
  ShowSprite(ClassIcon, sprite);
}

void PanelPlayerStat::SetHP(const std::string& hp) {
  SetText(HPText, hp);
}

void PanelPlayerStat::SetASPD(float current, int32_t changed) {
  // Scales the factor to whole percent, the unit of the change: 1.256 with a change of 5 becomes
  // "126% (+5%)".
  Show(ASPDText, std::round(current * 100), changed, "%");
}

std::string PanelPlayerStat::GetStatusText(float current, int32_t changed,
                                           const std::string& unit) {
  const std::string value = Format("{0:#,##0.##}{1}", current, unit);
  if (changed == 0) return value;
  // A negative number brings its own minus sign, so only a gain needs a plus: -5 with "%" gives
  // "(-5%)".
  return value + Format(R"( <color="#{0}">({1}{2:n0}{3})</color>)",
                        changed > 0 ? "74cb2d" : "fea900", changed > 0 ? "+" : "", changed, unit);
}

void PanelPlayerStat::Show(const Text& label, float current, int32_t changed, const char* unit) {
  SetText(label, GetStatusText(current, changed, unit));
}

}  // namespace ui
