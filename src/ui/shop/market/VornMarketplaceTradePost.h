#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/List.h"
#include "ui/shop/market/TradeFacts.h"

namespace engine {
class InputField;
class Toggle;
}  // namespace engine

namespace ui {

class RecyclingList;
class TradeCategories;

// A row in the rarity filter. NotSpecify means all rarities.
class TradeRarityUI : public engine::Component {
 public:
  net::ItemRarity m_Rarity = {};
  engine::Ref<engine::Object> m_CheckImage;
  engine::Ref<engine::Label> m_Caption;
  FIELDS(m_Rarity, m_CheckImage, m_Caption)
};

// The offers of other players, filtered by category and rarity and sorted, or the results of a
// search by name.
class VornMarketplaceTradePost : public engine::Component {
 public:
  using Parameters = engine::List<engine::Shared<net::SearchParameter>>;
  using Posts = engine::List<engine::Shared<net::PostData>>;

  // The parameters belong to this view and will change later.
  engine::Callback<int, const Parameters&> OnCustomSearchItem;
  engine::Callback<const engine::Shared<net::PostData>&, const TradeItem&> OnClickItem;

  // Selects the first category and starts a search.
  void OnOpen();
  // Repeats the present search.
  void Refresh() { Search(); }
  // Offers that cannot be bought are left out. The list may be none.
  void SetItem(const Posts& posts);
  void Clear();

  // Ignores texts with less than three letters.
  void OnSearchTextEndEdit(const std::string& text);
  void OnClickSearchAll();
  void CloseSearch() { m_SearchPanel->SetActive(false); }
  void SortByPrice(bool isOn);
  void SortByTime(bool isOn);
  void ToggleRarities();
  void OnSetRarity(net::ItemRarity rarity);

  void OnCreate() override;

  FIELDS(m_Categories, m_SearchInputField, m_SearchAllToggle, m_SearchPanel, m_SearchList,
         m_NothingFound, m_RarityPanel, m_RarityText, m_RarityImageList, m_PostList, m_NoPosts)
  using Self = VornMarketplaceTradePost;
  OPERATIONS(&Self::OnSearchTextEndEdit, &Self::OnClickSearchAll, &Self::CloseSearch,
             &Self::SortByPrice, &Self::SortByTime, &Self::ToggleRarities, &Self::OnSetRarity)

 private:
  struct Offer {
    engine::Shared<net::PostData> Post;
    TradeItem Item;
  };
  // An item that can be traded.
  struct Ware {
    TradeItem Item;
    std::string Name;  // in lower case
    net::TradeCategory Category = {};
  };

  void Search();
  void OnCategory(net::TradeCategory category, net::EquipmentSubType subCategory);
  void SortBy(net::SortType order);
  void FillCatalogue();
  bool IsInCategory(const Ware& ware) const;
  void EndSearch();
  void OnClickSearchItem(const net::MarketplaceItem& item);

  engine::Ref<TradeCategories> m_Categories;
  engine::Ref<engine::InputField> m_SearchInputField;
  engine::Ref<engine::Toggle> m_SearchAllToggle;
  engine::Ref<engine::Object> m_SearchPanel;
  engine::Ref<RecyclingList> m_SearchList;
  engine::Ref<engine::Label> m_NothingFound;
  engine::Ref<engine::Object> m_RarityPanel;
  engine::Ref<engine::Label> m_RarityText;
  std::vector<engine::Ref<TradeRarityUI>> m_RarityImageList;
  engine::Ref<RecyclingList> m_PostList;
  engine::Ref<engine::Object> m_NoPosts;

  Parameters m_SearchParameterList = Parameters::New();
  net::TradeCategory m_CurrentTradeCategory = {};
  net::EquipmentSubType m_CurrentSubCategory = net::EquipmentSubType::None;
  std::vector<Ware> m_Catalogue;  // filled by the first search by name
  std::vector<Ware> m_Found;
  std::vector<Offer> m_Offers;
};

}  // namespace ui
