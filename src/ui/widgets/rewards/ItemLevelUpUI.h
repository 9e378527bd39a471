/*
 * Declares a reusable cell with the icon, name and count of one reward.
 */
#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "ui/widgets/rewards/LatestIcon.h"

namespace engine {
class Label;
}

namespace ui {

// A reward for a new level.
class ItemLevelUpUI : public engine::Component {
 public:
  engine::Ref<engine::Image> ItemImage;
  engine::Ref<engine::Label> ItemCount;
  engine::Ref<engine::Label> ItemName;
  FIELDS(ItemImage, ItemCount, ItemName)

  void Init(const std::string& assetPath, const std::string& name, int32_t count);

 private:
  // Belongs to the cell, so a new Init outdates only this cell's earlier request.
  LatestIcon m_Icon;
};

}  // namespace ui
