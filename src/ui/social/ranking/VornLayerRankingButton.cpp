/*
 * Opens the leaderboard by finding the side menu of the hall and pressing its ranking button;
 * without such a menu, nothing happens.
 */
#include "ui/social/ranking/VornLayerRankingButton.h"

#include "engine/core/Scene.h"
#include "engine/reflect/Describe.h"
#include "ui/hall/VornLayerCommunityHallActivityPanel.h"

namespace ui {

REGISTER_CLASS(VornLayerRankingButton, "Zarn.Vorn.Layer.VornLayerRankingButton");

void VornLayerRankingButton::Open() {
  const auto menu = engine::FindFirst<VornLayerCommunityHallActivityPanel>(true);
  if (menu) menu->Press(MenuButton::Ranking);
}

}  // namespace ui
