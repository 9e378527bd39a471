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

// The player's own offers, by their state.
class VornMarketplaceMyPost : public engine::Component {
 public:
  using OwnPost = engine::Shared<net::UserPostData>;

  engine::Callback<> OnClickCreatePost;
  engine::Callback<const net::UserPostData&, const TradeItem&> OnClickViewDetail;

  // How many offers of each kind the player has.
  void SetHeader(int32_t normalCount, int32_t premiumCount);
  // In place of those before, or with them. All are shown, whatever state was chosen. The list may
  // be none.
  void SetItem(const engine::List<OwnPost>& posts, bool isFirstSet);
  void Clear() { SetItem(nullptr, true); }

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
  std::vector<engine::Ref<engine::Toggle>> m_TradeCategoryUIList;  // by state, from All on
  engine::Ref<RecyclingList> m_PostList;
  engine::Ref<engine::Object> m_NoPosts;

  std::vector<Offer> m_Offers;
  std::vector<Offer> m_Shown;
};

}  // namespace ui
