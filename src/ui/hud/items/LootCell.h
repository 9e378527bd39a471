#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace battle::client {
class OwnInventory;
struct GearComparison;
}  // namespace battle::client

namespace engine {
class Image;
class Label;
class Object;
class Sprite;
}  // namespace engine

namespace net {
struct SlotData;
}  // namespace net

namespace ui {
class InteractiveItemButton;
}  // namespace ui

namespace ui {

// One statistic of an item.
class LootStatRow : public engine::Component {
 public:
  engine::Ref<engine::Image> StatIcon;
  engine::Ref<engine::Label> StatDescriptionText;
  FIELDS(StatIcon, StatDescriptionText)
};

// One row of the loot list. Equipment is compared with what the character wears.
class LootCell : public engine::Component {
 public:
  engine::Ref<InteractiveItemButton> Button;

  void Show(const net::SlotData& loot, const battle::client::OwnInventory& inventory);
  // Leaves an empty place, which still takes touches.
  void Clear();
  // The progress of the delay before an automatic pick-up, from 0 to 1. 0 hides the bar.
  void ShowDelay(float share);

  FIELDS(Button, m_Background, ItemImage, SlotRare, QuantityTextMesh, NameText, DescriptionText,
         RecommendIcon, ClassIconImage, StatList, DelaySlider, m_StatIconSprite)

 private:
  void ShowEquipment(const battle::client::GearComparison& compared);

  engine::Ref<engine::Image> m_Background;
  engine::Ref<engine::Image> ItemImage;
  engine::Ref<engine::Image> SlotRare;
  engine::Ref<engine::Label> QuantityTextMesh;
  engine::Ref<engine::Label> NameText;
  engine::Ref<engine::Label> DescriptionText;
  engine::Ref<engine::Object> RecommendIcon;
  engine::Ref<engine::Image> ClassIconImage;
  std::vector<engine::Ref<LootStatRow>> StatList;  // further statistics are not shown
  engine::Ref<engine::Image> DelaySlider;
  // In the order of the comparison.
  std::vector<engine::Shared<engine::Sprite>> m_StatIconSprite;
};

}  // namespace ui
