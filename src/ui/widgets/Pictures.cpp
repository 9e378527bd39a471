/*
 * Looks up the sprites of portraits and ranks and shows them. A portrait or rank tier that is not
 * found gives null, which ShowSprite accepts and turns into a disabled image.
 */
#include "ui/widgets/Pictures.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/masterdata/DatabaseSystem.h"
#include "data/tables/ProgressionTables.h"
#include "engine/core/Log.h"
#include "engine/ui/Image.h"
#include "framework/core/ZarnFramework.h"

namespace ui {

using engine::Shared;
using engine::Sprite;

Shared<Sprite> SpriteAt(const Sprites& sprites, int32_t index) {
  return index >= 0 && index < std::ssize(sprites) ? sprites[index] : nullptr;
}

void ShowSprite(engine::Image& image, Shared<Sprite> sprite) {
  image.SetEnabled(bool(sprite));
  image.Sprite = std::move(sprite);
}

Shared<Sprite> PortraitOf(const Sprites& portraits, int32_t gender, std::string_view complaint) {
  if (gender < 1 || gender > std::ssize(portraits)) engine::LogMessage(std::string(complaint));
  // Gender 2 is at index 1. Gender 0 becomes index -1, for which SpriteAt returns null.
  return SpriteAt(portraits, gender - 1);
}

Shared<data::RankTier> FindRankTier(int32_t tier) {
  Shared<data::RankTier> found;
  framework::ZarnFramework::GetSystem<data::DatabaseSystem>()->ForEachRow<data::RankTier>(
      [&](const Shared<data::RankTier>& row) {
        // The loop goes on after a match, so the check of `found` makes the first row win if a
        // tier occurs twice.
        if (!found && row->Tier == tier) found = row;
      });
  return found;
}

Shared<Sprite> RankMiniIconOf(int32_t tier) {
  const auto row = FindRankTier(tier);
  return row ? battle::InventoryHelper::GetRankMiniIcon(row->AssetPath) : nullptr;
}

}  // namespace ui
