/*
 * Checks how rows of text change the settings of a GameConfigModel component. All rows are applied
 * in one pass, good and broken ones mixed, and the fields are read afterwards, so a row that
 * cannot be used must neither stop the pass nor damage its field.
 */
#include "data/config/GameConfigModel.h"

#include "../../engine/content/ContentTest.h"

namespace data {
namespace {

using GameConfigModelTest = engine::ContentTest;

TEST_F(GameConfigModelTest, RowsOfTheTableReplaceDefaults) {
  engine::Ref<engine::Object> object = engine::Object::Create("Settings");
  GameConfigModel& config = *object->AddComponent<GameConfigModel>();
  // The starting values are checked first, because later checks rely on fields that keep them.
  EXPECT_FALSE(config.IsGuestLoginEnable);
  EXPECT_FALSE(config.TutorialItemIdList);

  const std::pair<const char*, const char*> rows[] = {
      {"IS_GUEST_LOGIN_ENABLE", "2"},
      {"name_max_size", "99"},
      {"NameMaxSize", "99"},
      {"ALLOW_MULTIPLE_WEAPON", "1"},
      {"RECONNECT_TIME_LIMIT", "60.9"},
      {"ZOOM_LEVEL_GAMEPLAY_POSITION", "[2, 1.5]"},
      {"QUICK_SLOT_PRIORITY_LIST", "[[4], []]"},
      {"TUTORIAL_ITEM_ID_LIST", "[1, 2"},
      {"RESCURE_TIME", "soon"},
      {"ERROR_CODE_DISPLAY_MODE", "2"},
      {"REVIVE_HP", ""},
      {"NEWS_URL", "http://127.0.0.1/news"},
  };
  for (const auto& [key, value] : rows) config.Apply(key, value);

  // The text "2" turns the flag on, so a number other than 1 counts as true as well.
  EXPECT_TRUE(config.IsGuestLoginEnable);
  EXPECT_EQ(config.NameMaxSize, 12) << "keys are exact";
  EXPECT_FALSE(config.AllowMultipleWeapon) << "a key without effect";
  EXPECT_EQ(config.ReconnectTimeLimit, 60.9F);
  // No row names the retry count. With a time limit of 60.9 it is 59.
  EXPECT_EQ(config.MaxReconnectRetryCount, 59U);
  EXPECT_EQ(config.ZoomLevelGameplayPosition.Items(), (std::vector<float>{2, 1.5F}));
  EXPECT_EQ(config.QuickSlotPriorityList[0][0], 4);
  EXPECT_FALSE(config.TutorialItemIdList) << "a broken list changes nothing";
  // "soon" is not a number, so the field keeps its former value.
  EXPECT_EQ(config.RescueTime, 2.5F);
  EXPECT_EQ(config.ErrorCodeDisplay, DisplayMode::Long) << "the rows after a broken one count";
  EXPECT_EQ(config.ReviveHP, 0);
  EXPECT_EQ(config.NewsUrl, "http://127.0.0.1/news");
}

}  // namespace
}  // namespace data
