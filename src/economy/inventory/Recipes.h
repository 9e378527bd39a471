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

// What crafting a thing takes.
struct Recipe {
  int32_t Id = 0;  // A row of AlchemyMain.
  std::vector<engine::Shared<data::AlchemyDetail>> Materials;
  int32_t Coins = 0;
};

// None for what cannot be crafted. Hair styles and uniforms go by their row of ObjectColor.
std::optional<Recipe> FindRecipe(data::MaterialType kind, int32_t itemId);

// The pieces of equipment that are crafted from one another, the first level first. A piece outside
// of any such chain stands alone.
std::vector<int32_t> FindLevels(int32_t equipmentId);

// Something that a salvaged thing gives.
struct Product {
  net::ItemGroupType Group = {};
  int32_t ItemId = 0;
  int32_t Quantity = 0;
};

// Of one piece of equipment; empty for what cannot be salvaged. Boxes that open by themselves are
// replaced by what they hold.
std::vector<Product> FindProducts(int32_t equipmentId);

}  // namespace economy
