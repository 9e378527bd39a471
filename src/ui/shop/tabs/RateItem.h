#pragma once

#include "economy/shop/PackOdds.h"
#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "net/protocol/inventory/SlotData.h"

namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine
namespace net {
struct BridgeItem;
}

namespace ui {

class CellList;

// A possible content of a pack.
class DovelShopRateItemUI : public engine::Component {
 public:
  using SpriteRef = engine::Shared<engine::Sprite>;
  engine::Callback<const DovelShopRateItemUI&> OnChoose;

  void SetContent(const engine::Shared<net::BridgeItem>& item);
  void Validate() { OnChoose(*this); }

  const net::BridgeItem& Item() const { return *m_Item; }
  // The picture that is shown; none if there is none.
  SpriteRef Icon() const;
  SpriteRef Frame() const;
  SpriteRef Part() const;

  FIELDS(m_Icon, m_IconPart, m_Rarity)
  OPERATIONS(&DovelShopRateItemUI::Validate)

 private:
  engine::Ref<engine::Image> m_Icon;
  engine::Ref<engine::Image> m_IconPart;
  engine::Ref<engine::Image> m_Rarity;
  engine::Shared<net::BridgeItem> m_Item;
};

// The chance that a pack contains a certain number of items of one rarity.
class SlotPercentUI : public engine::Component {
 public:
  void SetContent(int count, double percent);

  FIELDS(m_SlotCount, m_SlotPercent)

 private:
  engine::Ref<engine::Label> m_SlotCount;
  engine::Ref<engine::Label> m_SlotPercent;
};

// The odds of one rarity.
class RateItem : public engine::Component {
 public:
  net::ItemRarity Rarity = {};

  void Show(const economy::RarityPool& pool, net::ItemGroupType group,
            const engine::Callback<const DovelShopRateItemUI&>& onChoose);

  FIELDS(Rarity, m_Items, m_PercenItems)

 private:
  engine::Ref<CellList> m_Items;
  engine::Ref<CellList> m_PercenItems;
};

}  // namespace ui
