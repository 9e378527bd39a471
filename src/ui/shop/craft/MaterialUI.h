#pragma once

#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "ui/widgets/rewards/LatestIcon.h"

namespace engine {
class Image;
class Label;
class Toggle;
}  // namespace engine
namespace net {
struct BridgeItem;
}

namespace ui {

// A material of a recipe, and how many of it the player has.
struct CraftNeed {
  engine::Shared<net::BridgeItem> Item;
  int32_t Owned = 0;  // without what is worn, rented or in the mailbox
  int32_t Needed = 0;
  bool IsElsewhere = false;  // the player wears one or has it in the mailbox, as AcquireFrom says

  int32_t Missing() const { return Needed > Owned ? Needed - Owned : 0; }
  int64_t Cost() const;  // for the missing amount
};

// A material of the recipe.
class MaterialUI : public engine::Component {
 public:
  engine::Callback<const net::BridgeItem&> OnDetail;

  void SetDisplay(const CraftNeed& need);
  void ShowDetail() { OnDetail(*m_Item); }

  FIELDS(m_Icon, m_AmountText, m_Colors)
  OPERATIONS(&MaterialUI::ShowDetail)

 private:
  engine::Ref<engine::Image> m_Icon;
  engine::Ref<engine::Label> m_AmountText;
  std::vector<engine::Color> m_Colors;  // not enough, enough

  engine::Shared<net::BridgeItem> m_Item;
  LatestIcon m_LatestIcon;
};

// A missing material that can be bought.
class BuyMaterialUI : public engine::Component {
 public:
  engine::Callback<> OnSelect;
  engine::Callback<const net::BridgeItem&> OnDetail;

  // It is selected at first, unless the player only has to fetch it.
  void SetDisplay(const CraftNeed& need);
  void Choose() { OnSelect(); }
  void ShowDetail() { OnDetail(*m_Need.Item); }
  bool IsSelected() const;
  const CraftNeed& Need() const { return m_Need; }

  FIELDS(m_Select, m_Name, m_Icon, m_NeedText, m_OwnText, m_CostText)
  OPERATIONS(&BuyMaterialUI::Choose, &BuyMaterialUI::ShowDetail)

 private:
  engine::Ref<engine::Toggle> m_Select;
  engine::Ref<engine::Label> m_Name;
  engine::Ref<engine::Image> m_Icon;
  engine::Ref<engine::Label> m_NeedText;
  engine::Ref<engine::Label> m_OwnText;
  engine::Ref<engine::Label> m_CostText;

  CraftNeed m_Need;
  LatestIcon m_LatestIcon;
};

}  // namespace ui
