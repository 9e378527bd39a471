#pragma once

#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "ui/widgets/rewards/LatestIcon.h"

namespace engine {
class Image;
class Label;
class Object;
}  // namespace engine
namespace net {
struct BridgeItem;
}

namespace ui {

// A prize of a machine, either in the list of all prizes or among those just won.
class GachaSelected : public engine::Component {
 public:
  using Prize = engine::Shared<net::BridgeItem>;

  engine::Callback<GachaSelected&> OnSelect;

  // Includes the frame. The amount is hidden if it is 0 or if the item cannot be stacked.
  void SetupValue(const Prize& item, int32_t quantity);
  const Prize& ItemData() const { return m_Item; }
  void SetSelected(bool isSelected);
  void OnClick() { OnSelect(*this); }

  // For a new prize: shows an animation, and then an effect for the rarity.
  void Appear();
  void Reveal();

  FIELDS(SlotSelected, ItemImage, QuantityTextMesh, ItemNameTextMesh, RentalImage, Rarity,
         RarityParticle, OpenEffect)
  OPERATIONS(&GachaSelected::OnClick)

 private:
  engine::Ref<engine::Image> SlotSelected;
  engine::Ref<engine::Image> ItemImage;
  engine::Ref<engine::Label> QuantityTextMesh;
  engine::Ref<engine::Label> ItemNameTextMesh;
  engine::Ref<engine::Object> RentalImage;
  engine::Ref<engine::Image> Rarity;
  std::vector<engine::Ref<engine::Object>> RarityParticle;  // rare, epic, legendary
  engine::Ref<engine::Object> OpenEffect;

  Prize m_Item;
  int32_t m_Quantity = 0;
  LatestIcon m_Pictures;
};

}  // namespace ui
