#pragma once

#include "economy/Wallet.h"
#include "economy/shop/ShopCatalogue.h"
#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace ui {

class DovelShopItemUI;
class RecyclingList;

// What a player can want of a product.
enum class ShopAction { Buy, Rent, Craft, Gift, TryOn, Preview };

// A list of products, one of which can be chosen: a tab of the shop, or the packages of the
// not-enough-money popup. Tabs that do more derive from it. It only tells its screen what the
// player wants.
class IVornShop : public engine::Component {
 public:
  using Product = economy::ProductRef;

  data::ZarnTabShop TabShop = data::ZarnTabShop::None;
  // Trying on no product brings the player's own look back.
  engine::Callback<ShopAction, const Product&> OnAction;

  void Init(const economy::Wallet& money) { m_Money = &money; }
  // In place of what it had. Cells are made when the tab comes up.
  virtual void Setup(economy::Products products);
  // The tab has come up.
  virtual void Reposition() { List(m_ItemList); }
  // The purchase of the chosen product has gone through, or has not.
  virtual void Completed() { Select(nullptr); }
  virtual void Incompleted() { Select(nullptr); }
  // A balance has changed.
  virtual void UpdateOwnerCost() {}
  const Product& CurrentSelected() const { return m_Selected; }

  FIELDS(TabShop, m_List, m_EmptyHint)

 protected:
  // A cell was tapped. Asks whether to buy the product.
  virtual void OnChooseItemShop(const Product& product);
  virtual void Bind(DovelShopItemUI& /*cell*/, const Product& /*product*/) {}

  const economy::Products& ItemList() const { return m_ItemList; }
  void Select(const Product& product);
  // From the top.
  void List(economy::Products products);
  void List(RecyclingList& list, economy::Products products);
  int32_t Owned(net::ZarnCurrency currency) const { return m_Money->AmountOf(currency); }

 private:
  economy::Products m_ItemList;
  Product m_Selected;
  const economy::Wallet* m_Money = nullptr;
  engine::Ref<RecyclingList> m_List;
  engine::Ref<RecyclingList> m_Shown;  // the list that was filled last
  engine::Ref<engine::Object> m_EmptyHint;
};

}  // namespace ui
