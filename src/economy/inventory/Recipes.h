#pragma once

#include <optional>
#include <vector>

#include "engine/reflect/Shared.h"

namespace data {
struct AlchemyDetail;
enum class MaterialType : int32_t;
}  // namespace data
namespace net {
enum class ItemGroupType : int32_t;
}

namespace economy {

// What is needed to craft an item.
struct Recipe {
  int32_t Id = 0;  // row of AlchemyMain
  std::vector<engine::Shared<data::AlchemyDetail>> Materials;
  int32_t Coins = 0;
};

// None for items that cannot be crafted. For hair styles and uniforms, pass their row of
// ObjectColor.
std::optional<Recipe> FindRecipe(data::MaterialType kind, int32_t itemId);

// The chain of equipment in which each piece is crafted from the previous one, starting with the
// first level. Contains only this piece if it is in no such chain.
std::vector<int32_t> FindLevels(int32_t equipmentId);

// Something that is gained by salvaging.
struct Product {
  net::ItemGroupType Group = {};
  int32_t ItemId = 0;
  int32_t Quantity = 0;
};

// What salvaging one piece of equipment gives. Empty if it cannot be salvaged. Boxes that open by
// themselves are replaced by their contents.
std::vector<Product> FindProducts(int32_t equipmentId);

}  // namespace economy
