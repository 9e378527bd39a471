/*
 * Passes two banner actions to the side menu found in the scene, so they run whatever action the
 * menu holds for that button at the time. Without a menu, nothing happens.
 */
#include "ui/hall/VornLayerCommunityHallBanner.h"

#include "engine/core/Scene.h"
#include "engine/reflect/Describe.h"
#include "ui/hall/VornLayerCommunityHallActivityPanel.h"

namespace ui {
namespace {

void Press(MenuButton button) {
  const auto menu = engine::FindFirst<VornLayerCommunityHallActivityPanel>(true);
  if (menu) menu->Press(button);
}

}  // namespace

REGISTER_CLASS(VornLayerCommunityHallBanner, "Zarn.Vorn.Layer.VornLayerCommunityHallBanner");

void VornLayerCommunityHallBanner::openDovelShop() {
  Press(MenuButton::Shop);
}

void VornLayerCommunityHallBanner::openLeaderBoard() {
  Press(MenuButton::Ranking);
}

}  // namespace ui
