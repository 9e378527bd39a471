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

// A prize of a machine, among all that it has or among those that have just been won.
class GachaSelected : public engine::Component {
 public:
  using Prize = engine::Shared<net::BridgeItem>;

  engine::Callback<GachaSelected&> OnSelect;

  // With its frame. An amount of 0 is not shown, nor is that of a thing that does not stack.
  void SetupValue(const Prize& item, int32_t quantity);
  const Prize& ItemData() const { return m_Item; }
  void SetSelected(bool isSelected);
  void OnClick() { OnSelect(*this); }

  // A prize that has just been won pops up first, and then tells how rare it is.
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
