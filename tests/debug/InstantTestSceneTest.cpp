/*
 * Starts InstantTestScene on a phone that has not logged in, and checks that the server versions
 * are loaded and that a character record is present once the loading object is hidden.
 */
#include "debug/InstantTestScene.h"

#include "../hall/HallTest.h"
#include "data/cache/VornUserCache.h"
#include "data/masterdata/DatabaseSystem.h"

namespace debug {
namespace {

using InstantTestSceneTest = hall::HallTest;

TEST_F(InstantTestSceneTest, LoadsTheVersionsAndStandsInForTheCharacterWithoutALogin) {
  hall::Phone& phone = AddPhone();
  phone.Reach("Touch2StartButton", 600);
  const auto database = framework::ZarnFramework::GetSystem<data::DatabaseSystem>();
  // Emptied so that the check below proves the scene filled it again.
  database->ServerVersionDict = {};
  const auto scene = engine::Object::Create("Scene")->AddComponent<InstantTestScene>();
  scene->Loading = engine::Object::Create("Loading");

  ASSERT_TRUE(phone.WaitFor([&] { return !scene->Loading->IsActive(); }, 600));
  EXPECT_TRUE(database->ServerVersionDict);
  EXPECT_EQ(data::UserCache()->CurrentCharacterFullData()->Data->Gender, 1);
}

}  // namespace
}  // namespace debug
