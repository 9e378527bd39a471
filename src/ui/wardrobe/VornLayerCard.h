#pragma once

#include <optional>
#include <vector>

#include "framework/layers/ZarnBaseDialog.h"
#include "ui/wardrobe/Wardrobe.h"

namespace ui {

class UniformClassMenu;
class VornCard;

// Shows the cards of each class, without the rest of the fitting room.
class VornLayerCard : public framework::ZarnBaseDialog {
 public:
  // Call it once. Both objects must exist as long as the screen is used.
  void Init(economy::HallInventory& owned, economy::ClassLooks& looks);
  VornCard& Card() const { return *m_Card; }

  // Starts with the class whose look the avatar wears.
  void DialogShow() override;
  void DialogHide() override;
  void OnClassMenuToggle(int32_t classId);

  FIELDS(BASE(ZarnBaseDialog), m_Card, m_ClassMenus)
  OPERATIONS(&VornLayerCard::DialogHide, &VornLayerCard::OnClassMenuToggle)

 private:
  engine::Ref<VornCard> m_Card;
  std::vector<engine::Ref<UniformClassMenu>> m_ClassMenus;
  std::optional<Wardrobe> m_Wardrobe;
};

}  // namespace ui
