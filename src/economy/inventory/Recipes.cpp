/*
 * Answers questions about crafting and salvaging from two tables. A row of AlchemyMain names an
 * item and the type of its recipe, and rows of AlchemyDetail point back to it through AlchemyId.
 * Most searches go from the main row to its details, but LevelAbove goes the other way. Main rows
 * that are not active are ignored.
 */
#include "economy/inventory/Recipes.h"

#include <algorithm>

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"
#include "net/protocol/player/Currency.h"

namespace economy {
namespace {

using data::AlchemyDetail;
using data::AlchemyMain;
using data::MaterialType;

bool IsCraft(const AlchemyMain& recipe) {
  return recipe.IsActive && recipe.AlchemyType == data::AlchemyType::Craft;
}

engine::Shared<AlchemyMain> RecipeOf(MaterialType kind, int32_t itemId,
                                     data::AlchemyType type = data::AlchemyType::Craft) {
  return data::FindRowWhere<AlchemyMain>([&](const AlchemyMain& row) {
    return row.IsActive && row.AlchemyType == type && row.MaterialType == kind &&
           row.ItemId == itemId;
  });
}

// 0 if nothing is crafted from this item.
int32_t LevelAbove(int32_t equipmentId) {
  const auto use = data::FindRowWhere<AlchemyDetail>([&](const AlchemyDetail& row) {
    return row.MaterialType == MaterialType::Equipment && row.ItemId == equipmentId;
  });
  const auto recipe = use ? data::FindRow<AlchemyMain>(use->AlchemyId) : nullptr;
  // A detail row may also belong to a salvage recipe, where the piece is a product and not an
  // ingredient, so the type of the recipe is checked here.
  return recipe && IsCraft(*recipe) ? recipe->ItemId : 0;
}

// Reverse of LevelAbove: finds the recipe that makes this piece, then the equipment among its
// ingredients.
int32_t LevelBelow(int32_t equipmentId) {
  const auto recipe = RecipeOf(MaterialType::Equipment, equipmentId);
  if (!recipe) return 0;
  const auto part = data::FindRowWhere<AlchemyDetail>([&](const AlchemyDetail& row) {
    return row.AlchemyId == recipe->Id && row.MaterialType == MaterialType::Equipment;
  });
  return part ? part->ItemId : 0;
}

}  // namespace

std::optional<Recipe> FindRecipe(MaterialType kind, int32_t itemId) {
  const auto row = RecipeOf(kind, itemId);
  if (!row) return std::nullopt;
  Recipe recipe{.Id = row->Id};
  data::Tables().ForEachRow<AlchemyDetail>([&](const engine::Shared<AlchemyDetail>& part) {
    if (part->AlchemyId != row->Id) return;
    // Coin rows are added up, so rows of 100 and 50 give 150 Coins. Any other virtual currency
    // appears neither in Materials nor in Coins.
    if (part->MaterialType != MaterialType::VirtualCurrency) {
      recipe.Materials.push_back(part);
    } else if (part->ItemId == int32_t(net::ZarnCurrency::Coin)) {
      recipe.Coins += part->Quantity;
    }
  });
  return recipe;
}

std::vector<int32_t> FindLevels(int32_t equipmentId) {
  std::vector<int32_t> levels{equipmentId};
  // Recipes can form a circle.
  const auto isNew = [&](int32_t id) { return id != 0 && std::ranges::count(levels, id) == 0; };
  // If B is made from A and C from B, a call with B first appends C and then puts A in front: A,
  // B, C. If A and B are made from each other, a call with A adds B once and stops in both
  // directions.
  for (int32_t id = LevelAbove(equipmentId); isNew(id); id = LevelAbove(id)) levels.push_back(id);
  for (int32_t id = LevelBelow(equipmentId); isNew(id); id = LevelBelow(id)) {
    levels.insert(levels.begin(), id);
  }
  return levels;
}

std::vector<Product> FindProducts(int32_t equipmentId) {
  const auto recipe = RecipeOf(MaterialType::Equipment, equipmentId, data::AlchemyType::Disenchant);
  std::vector<Product> products;
  if (!recipe) return products;
  using battle::InventoryHelper;
  data::Tables().ForEachRow<AlchemyDetail>([&](const engine::Shared<AlchemyDetail>& part) {
    if (part->AlchemyId != recipe->Id) return;
    const auto box = part->MaterialType == MaterialType::Reward
                         ? InventoryHelper::GetReward(part->ItemId)
                         : nullptr;
    // The box is also null for parts that are no reward, so those are listed as they are.
    if (!box || !box->IsForceOpen) {
      products.push_back({InventoryHelper::ConvertMaterialTypeToItemGroupType(part->MaterialType),
                          part->ItemId, part->Quantity});
      return;
    }
    // Goes down one level only: a box among these contents is listed as a box.
    for (const auto& detail : box->RewardDetails) {
      products.push_back({InventoryHelper::ConvertRewardObjectToItemGroupType(detail->RewardObject),
                          detail->RewardKeyValue, detail->RewardAmount});
    }
  });
  return products;
}

}  // namespace economy
