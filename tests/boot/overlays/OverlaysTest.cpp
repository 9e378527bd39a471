/*
 * Tests two overlay screens in a started program: the first choice of graphics quality and the
 * line with the build version. Each test starts the services it lists, creates the screen and
 * works it through its components.
 */
#include <gtest/gtest.h>

#include "../../framework/layers/Program.h"
#include "boot/overlays/VornLayerFirstTimeGraphicSetting.h"
#include "engine/core/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "online/servers/ForceUpdateSystem.h"
#include "ui/common/VornLayerBuildVersion.h"

namespace boot {
namespace {

TEST(OverlaysTest, TheChoiceOfGraphicsIsToldOnceTheScreenIsGone) {
  framework::Program program;
  program.Start({"Zarn.Core.Resource.ZarnResourceSystem", "Zarn.Core.Dialog.ZarnDialogSystem"});
  const auto screen = program.CreateScreen<VornLayerFirstTimeGraphicSetting>(
      "FirstTimeGraphicSetting/VornLayerFirstTimeGraphicSetting");
  ASSERT_TRUE(screen);

  std::string chosen;
  screen->CallbackSelectGraphic = [&](int32_t quality) {
    // Visibility is read inside the callback, so "hidden" proves that the screen closes before it
    // reports the choice.
    chosen += std::to_string(quality) + (screen->IsVisible() ? "shown " : "hidden ");
  };
  for (const auto& button : screen->GetObject().GetComponentsInChildren<engine::Button>(true)) {
    // A click hides the screen, so it is shown again before each press.
    screen->DialogShow();
    button->Click();
  }
  EXPECT_EQ(chosen, "0hidden 1hidden ");
}

TEST(OverlaysTest, TheVersionLineNamesTheServersByTheirFirstLetter) {
  framework::Program program;
  program.Start({"Zarn.Core.Resource.ZarnResourceSystem", "Zarn.Core.Dialog.ZarnDialogSystem",
                 "Zarn.Core.ForceUpdate.ForceUpdateSystem"});
  const auto screen =
      program.CreateScreen<ui::VornLayerBuildVersion>("Common/VornLayerBuildVersion");
  ASSERT_TRUE(screen);
  const auto line = [&] {
    screen->UpdateBuildVersion();
    return screen->GetObject().GetComponentsInChildren<engine::Label>(true)[0]->Text;
  };
  EXPECT_EQ(line(), "1.0");
  framework::ZarnFramework::GetSystem<online::ForceUpdateSystem>()->CurrentServer.Title = "ไทย";
  // The Thai letter takes three bytes in UTF-8, so cutting the title after one byte would break
  // it.
  EXPECT_EQ(line(), "1.0(ไ)");
}

}  // namespace
}  // namespace boot
