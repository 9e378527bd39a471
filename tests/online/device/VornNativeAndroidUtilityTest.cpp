/*
 * Asks for the permission to record audio under three prepared answers, and checks that the
 * callback gets true only for the granted one.
 */
#include "online/device/VornNativeAndroidUtility.h"

#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "engine/device/Permissions.h"

namespace online {
namespace {

using engine::PermissionAnswer;

TEST(VornNativeAndroidUtilityTest, OnlyAGrantedPermissionCounts) {
  engine::Application application;
  engine::Application::Scope scope(application);
  auto& permissions = engine::Permissions::Current();
  std::string answers;
  const auto ask = [&] {
    VornNativeAndroidUtility::AskForAndroidRecordAudioPermission(
        {[&](bool isGranted) { answers += isGranted ? "yes " : "no "; }});
    // Gives the answer time to arrive before the next one is prepared, so that the answers stay in
    // order.
    for (int i = 0; i < 3; ++i) application.Step(0.01);
  };
  for (const PermissionAnswer answer :
       {PermissionAnswer::Denied, PermissionAnswer::DeniedForGood, PermissionAnswer::Granted}) {
    permissions.Decide(VornNativeAndroidUtility::RECORD_AUDIO_PERMISSION, answer);
    ask();
  }
  EXPECT_EQ(answers, "no no yes ");
}

}  // namespace
}  // namespace online
