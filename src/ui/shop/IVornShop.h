#pragma once

#include "economy/Wallet.h"
#include "economy/shop/ShopCatalogue.h"
#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace ui {

class DovelShopItemUI;
class RecyclingList;

// The actions on a product.
enum class ShopAction { Buy, Rent, Craft, Gift, TryOn, Preview };

// A list of products, of which one can be selected. It is used for the tabs of the shop, and for
// the packages in the pop-up for missing money. Tabs with more functions derive from it. It only
// reports the player's actions to its screen.
class IVornShop : public engine::Component {
 public:
  using Product = economy::ProductRef;

  data::ZarnTabShop TabShop = data::ZarnTabShop::None;
  // TryOn without a product restores the player's own look.
  engine::Callback<ShopAction, const Product&> OnAction;

  void Init(const economy::Wallet& money) { m_Money = &money; }
  // Replaces all products. Cells are created when the tab is shown.
  virtual void Setup(economy::Products products);
  // Called when the tab is shown.
  virtual void Reposition() { List(m_ItemList); }
  // Called when the purchase of the selected product was successful or has failed.
  virtual void Completed() { Select(nullptr); }
  virtual void Incompleted() { Select(nullptr); }
  // Called when a balance has changed.
  virtual void UpdateOwnerCost() {}
  // Called when the player has got or lost something.
  virtual void Refresh();
  const Product& CurrentSelected() const { return m_Selected; }

  FIELDS(TabShop, m_List, m_EmptyHint)

 protected:
  // Called when a cell was tapped. Asks whether to buy the product.
  virtual void OnChooseItemShop(const Product& product);
  virtual void Bind(DovelShopItemUI& /*cell*/, const Product& /*product*/) {}

  const economy::Products& ItemList() const { return m_ItemList; }
  void Select(const Product& product);
  // Scrolls to the top.
  void List(economy::Products products);
  void List(RecyclingList& list, economy::Products products);
  int32_t Owned(net::ZarnCurrency currency) const { return m_Money->AmountOf(currency); }

 private:
  economy::Products m_ItemList;
  Product m_Selected;
  const economy::Wallet* m_Money = nullptr;
  engine::Ref<RecyclingList> m_List;
  engine::Ref<RecyclingList> m_Shown;  // last list that was filled
  engine::Ref<engine::Object> m_EmptyHint;
};

}  // namespace ui
