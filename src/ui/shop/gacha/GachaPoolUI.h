/*
 * Declares a panel that is filled through Show with the prizes of one rarity.
 */
#pragma once

#include "economy/gacha/MachinePrizes.h"
#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Label;
}

namespace ui {

class CellList;
class GachaSelected;

// The prizes of one rarity, with their chance.
class GachaPoolUI : public engine::Component {
 public:
  // VornLayerGacha looks up the prize group by this value, and hides the panel if there is none.
  net::ItemRarity Rarity = {};

  void Show(const economy::PrizeGroup& group, const engine::Callback<GachaSelected&>& onSelect);

  FIELDS(Rarity, m_Rate, m_PoolContainer)

 private:
  engine::Ref<engine::Label> m_Rate;
  engine::Ref<CellList> m_PoolContainer;
};

}  // namespace ui
