#pragma once

#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/List.h"
#include "ui/shop/market/TradeFacts.h"

namespace engine {
class Toggle;
}

namespace ui {

class RecyclingList;

// The player's own offers, with a filter for their state.
class VornMarketplaceMyPost : public engine::Component {
 public:
  using OwnPost = engine::Shared<net::UserPostData>;

  engine::Callback<> OnClickCreatePost;
  engine::Callback<const std::string&> OnClickViewDetail;  // gets the offer's id

  // The number of the player's offers of each kind.
  void SetHeader(int32_t normalCount, int32_t premiumCount);
  // With isFirstSet, the offers replace the present ones. Otherwise they are added, and the filter
  // is reset to show them. The list may be none.
  void SetItem(const engine::List<OwnPost>& posts, bool isFirstSet);
  void Clear();

  void CreatePost() { OnClickCreatePost(); }
  void OnClickCategory();

  FIELDS(m_NormalText, m_PriorityText, m_TradeCategoryUIList, m_PostList, m_NoPosts)
  using Self = VornMarketplaceMyPost;
  OPERATIONS(&Self::CreatePost, &Self::OnClickCategory)

 private:
  struct Offer {
    OwnPost Post;
    TradeItem Item;
  };

  engine::Ref<engine::Label> m_NormalText;
  engine::Ref<engine::Label> m_PriorityText;
  std::vector<engine::Ref<engine::Toggle>> m_TradeCategoryUIList;  // by state, starting with All
  engine::Ref<RecyclingList> m_PostList;
  engine::Ref<engine::Object> m_NoPosts;

  std::vector<Offer> m_Offers;
  std::vector<Offer> m_Shown;
};

}  // namespace ui
