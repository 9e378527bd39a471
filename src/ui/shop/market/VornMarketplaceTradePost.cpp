/*
 * Lists other players' offers and lets the player narrow them by category, rarity, sort order or a
 * single item found by name. The filters live in m_SearchParameterList, and each change edits that
 * list and ends in Search, which hands it to the owner. The owner's answer comes back through
 * SetItem. Searching by name works differently: it looks through a local catalogue of tradable
 * items, and only choosing a result sends a request.
 */
#include "ui/shop/market/VornMarketplaceTradePost.h"

#include <algorithm>

#include "data/localize/LocalizeSystem.h"
#include "data/market/TradeCategories.h"
#include "data/masterdata/Rows.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "ui/shop/market/TradeCategories.h"
#include "ui/shop/market/TradeItemUI.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/RecyclingList.h"

namespace ui {
namespace {

using engine::Shared;
using net::EquipmentSubType;
using net::ItemRarity;
using net::SearchType;

// Returns whether there was one.
bool Remove(const VornMarketplaceTradePost::Parameters& parameters, SearchType type) {
  // Erases the entries of this type and compares their number with 0, so a type that is absent
  // gives false and changes nothing.
  return std::erase_if(parameters.Items(),
                       [type](const auto& each) { return each->SearchType == type; }) > 0;
}

// Replaces the value of this search type, or adds it.
void Set(const VornMarketplaceTradePost::Parameters& parameters, SearchType type, int32_t value) {
  // Updating in place keeps one entry per search type, so choosing another category does not leave
  // the former one in the request.
  const auto known =
      std::ranges::find(parameters, type, [](const auto& each) { return each->SearchType; });
  if (known != parameters.end()) {
    (*known)->SearchValueList = {value};
    return;
  }
  const auto parameter = engine::New<net::SearchParameter>();
  parameter->SearchType = type;
  parameter->SearchValueList = {value};
  parameters.Add(parameter);
}

}  // namespace

REGISTER_CLASS(TradeRarityUI, "Zarn.Vorn.Ui.TradeRarityUI");
REGISTER_CLASS(VornMarketplaceTradePost, "Zarn.Vorn.Marketplace.VornMarketplaceTradePost");

// Puts a category and a sort order into the list before the first request. The sort entry is only
// ever replaced afterwards, so each request carries one.
void VornMarketplaceTradePost::OnCreate() {
  Set(m_SearchParameterList, SearchType::ItemType, int32_t(m_CurrentTradeCategory));
  Set(m_SearchParameterList, SearchType::Sort, int32_t(net::SortType::Time));
  m_Categories->OnChosen = {this, &VornMarketplaceTradePost::OnCategory};
}

void VornMarketplaceTradePost::OnOpen() {
  // The category list reports its first choice to OnCategory, which starts the search. That needs
  // the link made in OnCreate.
  m_SearchInputField->PlaceholderLabel->Text = data::LocalizeSystem::Get("MARKETPLACE_SEARCH");
  m_Categories->ChooseFirst();
}

void VornMarketplaceTradePost::SetItem(const Posts& posts) {
  m_Offers.clear();
  for (const auto& post : posts ? posts : Posts::New()) {
    // Prices and quantities start at 1, so a sold out offer with quantity 0 is skipped.
    if (!post || post->Price < 1 || post->Quantity < 1) continue;
    if (const auto item = FactsOf(post->ItemType, post->ItemId)) m_Offers.push_back({post, item});
  }
  m_PostList->Show<TradeItemUI>(
      int(m_Offers.size()), [self = engine::Ref(this)](TradeItemUI& row, int index) {
        const Offer& offer = self->m_Offers[std::size_t(index)];
        row.ShowPost(*offer.Post, offer.Item);
        // The offer is captured by value, so a tap still has its own post and item even if SetItem
        // has refilled m_Offers since.
        row.OnChosen = [self, offer] { self->OnClickItem(offer.Post, offer.Item); };
      });
  m_PostList->ScrollToTop();
  m_NoPosts->SetActive(m_Offers.empty());
}

// Empties what is visible but keeps the search parameters and the catalogue, so Refresh can repeat
// the last search.
void VornMarketplaceTradePost::Clear() {
  m_Offers.clear();
  m_PostList->Clear();
  CloseSearch();
  m_RarityPanel->SetActive(false);
}

void VornMarketplaceTradePost::OnSearchTextEndEdit(const std::string& text) {
  // Emptying the field leaves the search by name, whereas a text that is merely too short changes
  // nothing, not even an open result panel.
  if (text.empty()) return EndSearch();
  // Counted in UTF-16 units and not in bytes, so a short text with accented letters does not pass
  // by its byte length.
  if (engine::Utf16Length(text) < 3) return;
  // Built once, when a long enough text first arrives, and then reused by later searches.
  if (m_Catalogue.empty()) FillCatalogue();
  // The catalogue's names are in lower case too, so case does not matter. The text may occur
  // anywhere in a name: "Ring" also finds "Spring Boots".
  const std::string wanted = engine::ToLower(text);
  m_Found.clear();
  std::ranges::copy_if(m_Catalogue, std::back_inserter(m_Found), [&](const Ware& ware) {
    return ware.Name.find(wanted) != std::string::npos &&
           (m_SearchAllToggle->IsOn() || IsInCategory(ware));
  });
  m_SearchPanel->SetActive(true);
  SetShown(m_NothingFound, m_Found.empty());
  m_NothingFound->Text = data::LocalizeSystem::Get(
      m_SearchAllToggle->IsOn() ? "MARKETPLACE_SEARCH_NONE" : "MARKETPLACE_SEARCH_NONE_HERE");
  m_SearchList->Show<TradeItemUI>(int(m_Found.size()),
                                  [self = engine::Ref(this)](TradeItemUI& row, int index) {
                                    // Copied out of m_Found, which the next search refills, so
                                    // that the row's callback keeps its own item.
                                    const TradeItem item = self->m_Found[std::size_t(index)].Item;
                                    row.ShowItem(item);
                                    row.OnChosen = [self, item] { self->OnClickSearchItem(*item); };
                                  });
}

void VornMarketplaceTradePost::OnClickSearchAll() {
  // Runs the same text again, because the toggle changes both which items match and which message
  // an empty result shows.
  OnSearchTextEndEdit(m_SearchInputField->Text());
}

void VornMarketplaceTradePost::SortByPrice(bool isOn) {
  // Being switched off is ignored, so moving from one sort order to the other starts one search
  // instead of two.
  if (isOn) SortBy(net::SortType::Price);
}

void VornMarketplaceTradePost::SortByTime(bool isOn) {
  if (isOn) SortBy(net::SortType::Time);
}

void VornMarketplaceTradePost::ToggleRarities() {
  m_RarityPanel->SetActive(!m_RarityPanel->IsActive());
}

void VornMarketplaceTradePost::OnSetRarity(ItemRarity rarity) {
  for (const auto& cell : m_RarityImageList) {
    // Goes through all cells, so the former choice loses its check mark. The matching cell lends
    // its caption's text and colour to the closed filter.
    SetShown(cell->m_CheckImage, cell->m_Rarity == rarity);
    if (cell->m_Rarity != rarity) continue;
    m_RarityText->Text = cell->m_Caption->Text;
    m_RarityText->Color = cell->m_Caption->Color;
  }
  m_RarityPanel->SetActive(false);
  // All rarities are requested by leaving the entry out, so an earlier choice has to be removed.
  if (rarity == ItemRarity::NotSpecify) {
    Remove(m_SearchParameterList, SearchType::Rarity);
  } else {
    Set(m_SearchParameterList, SearchType::Rarity, int32_t(rarity));
  }
  Search();
}

void VornMarketplaceTradePost::Search() {
  OnCustomSearchItem(0, m_SearchParameterList);
}

// Also ends a search for a single item: its id is removed and the category put back. The rarity
// and the sort order stay as they were.
void VornMarketplaceTradePost::OnCategory(net::TradeCategory category,
                                          EquipmentSubType subCategory) {
  // Remembered for IsInCategory, and for EndSearch, which returns to this choice.
  m_CurrentTradeCategory = category;
  m_CurrentSubCategory = subCategory;
  m_SearchInputField->Clear();
  CloseSearch();
  Remove(m_SearchParameterList, SearchType::Id);
  Set(m_SearchParameterList, SearchType::ItemType, int32_t(category));
  // None means the whole category. The entry is removed, since otherwise the former subcategory
  // would go on limiting the results.
  if (subCategory == EquipmentSubType::None) {
    Remove(m_SearchParameterList, SearchType::SubType);
  } else {
    Set(m_SearchParameterList, SearchType::SubType, int32_t(subCategory));
  }
  Search();
}

void VornMarketplaceTradePost::SortBy(net::SortType order) {
  Set(m_SearchParameterList, SearchType::Sort, int32_t(order));
  Search();
}

// Collects the tradable rows of three tables in one list. The type is passed along with the id
// because FactsOf needs both to find an item.
void VornMarketplaceTradePost::FillCatalogue() {
  const auto add = [this](const auto& row, net::PostItemType type) {
    if (!row->IsTrade) return;
    const TradeItem item = FactsOf(type, row->Id);
    // The name is lowered once here, so a search only has to lower the player's text.
    m_Catalogue.push_back({item, engine::ToLower(item->Name), data::CategoryOf(*row)});
  };
  auto& tables = data::Tables();
  tables.ForEachRow<data::Item>([&](const auto& row) { add(row, net::PostItemType::Item); });
  tables.ForEachRow<data::Equipment>(
      [&](const auto& row) { add(row, net::PostItemType::Equipment); });
  tables.ForEachRow<data::Reward>([&](const auto& row) { add(row, net::PostItemType::Reward); });
}

bool VornMarketplaceTradePost::IsInCategory(const Ware& ware) const {
  // Without a chosen subcategory the category alone decides. Otherwise the item's own subtype has
  // to match as well.
  return ware.Category == m_CurrentTradeCategory &&
         (m_CurrentSubCategory == EquipmentSubType::None ||
          m_CurrentSubCategory == ware.Item->SubType);
}

void VornMarketplaceTradePost::EndSearch() {
  CloseSearch();
  // Only a chosen result puts an id into the list. Without one the offers of the category are
  // still listed, so no new request is needed.
  if (Remove(m_SearchParameterList, SearchType::Id)) {
    OnCategory(m_CurrentTradeCategory, m_CurrentSubCategory);
  }
}

// The field keeps the name for as long as only this item is listed.
void VornMarketplaceTradePost::OnClickSearchItem(const net::MarketplaceItem& item) {
  m_SearchInputField->SetText(item.Name);
  CloseSearch();
  // The id takes the place of the category, as a search through everything can find an item
  // outside the current one. OnCategory puts the category back later.
  Remove(m_SearchParameterList, SearchType::ItemType);
  Set(m_SearchParameterList, SearchType::Id, item.Id);
  Search();
}

}  // namespace ui
