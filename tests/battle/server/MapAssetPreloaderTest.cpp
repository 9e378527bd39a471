#include <gmock/gmock.h>

#include "../Match.h"
#include "battle/world/MapAssetPreloader.h"
#include "framework/resources/VornObjectPoolingManager.h"

namespace battle {
namespace {

TEST(MapAssetPreloaderTest, FindsWhatEquipmentSummonsAndGoesOnPastAnUnknownMonster) {
  constexpr int32_t Foil = 102, Cart = 132;  // only the cart summons something
  Match match({.Parties = {{Ann}}});
  std::vector<float> progress;
  const auto run = [&](auto preload, MapAssetPreloader::Ids ids) {
    progress.clear();
    bool isDone = false;
    data::Tables().StartRoutine(preload(
        ids, [&] { isDone = true; }, [&](float share) { progress.push_back(share); }));
    EXPECT_TRUE(match.RunUntil([&] { return isDone; }));
  };
  run(&MapAssetPreloader::PreloadMonsterFromEquipmentSkill, {Foil, Cart, Cart, 9999});
  EXPECT_THAT(progress, testing::ElementsAre(1));

  run([](auto... arguments) { return MapAssetPreloader::PreloadMonster(arguments...); }, {9999, 1});
  EXPECT_THAT(progress, testing::ElementsAre(0.5F, 1));
  EXPECT_THAT(std::exchange(match.Errors, {}),
              testing::ElementsAre("Cannot preload monster id 9999"));
  EXPECT_TRUE(
      framework::VornObjectPoolingManager::Contain(framework::ObjectType::Monster, "MonsterBase"));
}

}  // namespace
}  // namespace battle
