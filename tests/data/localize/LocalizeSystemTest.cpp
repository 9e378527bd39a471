/*
 * Checks the texts shown to players: lookups by key in the current language, durations, error
 * messages, and screens that fill themselves. Texts are loaded into the Localization table and
 * then taken over by LocalizeSystem, whose static methods the other parts read. The settings
 * component also matters here, since it decides how error codes are displayed and takes its values
 * from a table that must be loaded before its first use.
 */
#include "data/localize/LocalizeSystem.h"

#include "../../boot/BootTest.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/ErrorMessageSystem.h"
#include "data/localize/LocalizeMapper.h"
#include "data/tables/MapTables.h"

namespace data {
namespace {

using engine::Object;
using engine::Ref;
using framework::Culture;
using framework::ZarnFramework;

class LocalizeSystemTest : public boot::BootTest {
 protected:
  void LoadTexts(const std::string& json) {
    Load<Localization>(json);
    // A changed table takes effect through this call, so it has to follow the load.
    m_Localize->Initialize();
  }

  Ref<LocalizeSystem> m_Localize = ZarnFramework::GetSystem<LocalizeSystem>();
};

TEST_F(LocalizeSystemTest, FindsTextsByKeyInTheCurrentLanguage) {
  // The key is put in upper case for the message, yet the space stays. The lookup itself also
  // finds keys that are stored with an underscore.
  EXPECT_EQ(LocalizeSystem::Get("Hello World"), "ERROR KEY \"HELLO WORLD\"");
  LoadTexts(R"([{"id": 1, "localize_key": "HELLO_WORLD", "localize_value": "Hello!"},
                {"id": 2, "localize_key": "Title", "localize_value": "never found"},
                {"id": 3, "localize_key": "EMPTY", "localize_value": ""}])");
  EXPECT_EQ(LocalizeSystem::Get("hello world"), "Hello!");
  // The asked key is turned to upper case but the stored one is not, so a row with a key in mixed
  // case cannot be reached.
  EXPECT_EQ(LocalizeSystem::Get("Title"), "ERROR KEY \"TITLE\"");
  // An empty text counts as missing and gives way to the fallback. An empty fallback is still a
  // fallback, so it replaces the error text.
  EXPECT_EQ(LocalizeSystem::Get("empty", "none"), "none");
  EXPECT_EQ(LocalizeSystem::Get("missing", ""), "");
  LoadTexts(R"([{"id": 1, "localize_key": "HELLO_WORLD", "localize_value": "Hi!"}])");
  EXPECT_EQ(LocalizeSystem::Get("hello world"), "Hi!") << "the table has changed";

  EXPECT_EQ(LocalizeSystem::Language(), "en");
  m_Localize->SwitchLanguage(Culture::TH);
  EXPECT_EQ(LocalizeSystem::Language(), "th");
  // The English texts are gone after the switch. Thai ones appear only once they are loaded.
  EXPECT_EQ(LocalizeSystem::ContainKey("HELLO_WORLD"), "");
  LoadTexts(R"([{"id": 1, "localize_key": "HELLO_WORLD", "localize_value": "สวัสดี"}])");
  EXPECT_EQ(LocalizeSystem::Get("hello world"), "สวัสดี");
}

TEST_F(LocalizeSystemTest, NamesDurationsByTheirPartsAboveZero) {
  LoadTexts(R"([{"id": 1, "localize_key": "DAY", "localize_value": "d"},
                {"id": 2, "localize_key": "MINUTE", "localize_value": "min"}])");
  // Zero and negative parts are left out along with their unit, so the missing texts for the other
  // two units do not show. Large numbers get a thousands separator.
  EXPECT_EQ(LocalizeSystem::ToTimeDuration(1200, 0, 5, -3), "1,200 d 5 min");
  EXPECT_EQ(LocalizeSystem::ToTimeDuration(0, 0, 0, 0), "");
}

TEST_F(LocalizeSystemTest, ExplainsFailedRequestsByTheirStatus) {
  LoadTexts(R"([{"id": 1, "localize_key": "UNKNOWN_ERROR", "localize_value": "Sorry."}])");
  Load<ErrorCode>(R"([{"id": 1, "error_code": 404, "localize_value": "Not there."}])");
  const ErrorMessageSystem& errors = ErrorMessageSystem::I();
  EXPECT_EQ(errors.Get(404), "Not there.");
  // Looking up 404 must not have created the settings, as their table is loaded only in the next
  // step.
  EXPECT_FALSE(GameConfigModel::Existing()) << "an early reader would fix the settings";
  Load<GameConfig>(R"([{"id": 1, "config_key": "ERROR_CODE_DISPLAY_MODE", "config_value": "1"}])");
  // 500 has no row, so the general text is used. Display mode 1 adds the code in brackets.
  EXPECT_EQ(errors.Get(500), "Sorry.(500)");
  GameConfigModel::I().ErrorCodeDisplay = DisplayMode::Long;
  EXPECT_EQ(errors.Get(404), "Not there.\n(Error Code : 404)");
}

TEST_F(LocalizeSystemTest, FillsAScreenWhenItIsCreated) {
  LoadTexts(R"([{"id": 1, "localize_key": "YES", "localize_value": "Yes"}])");
  Ref<Object> screen = Object::Create("Screen");
  // The screen stays inactive while it is built, so that the mapper works only after its
  // LocalizeField has been set.
  screen->SetActive(false);
  Ref<engine::Label> label = Object::Create("Label", screen)->AddComponent<engine::Label>();
  Ref<engine::Label> early = Object::Create("Early", screen)->AddComponent<engine::Label>();
  Ref<engine::Dropdown> dropdown = Object::Create("List", screen)->AddComponent<engine::Dropdown>();
  dropdown->AddOptions({"old"});
  screen->AddComponent<LocalizeMapper>()->LocalizeField = {
      {.Key = "yes", .PlainText = label},
      {.PlainText = early, .ByPass = true, .Eng = "Loading", .Thai = "กำลังโหลด"},
      {.Keys = {"yes", "yes"}, .PlainDropdown = dropdown}};
  screen->SetActive(true);
  EXPECT_EQ(label->Text, "Yes");
  // This entry bypasses the table and has no key, so its text comes from the entry itself.
  EXPECT_EQ(early->Text, "Loading");
  // The former option is replaced, not extended, and a key may occur twice.
  EXPECT_EQ(dropdown->Options(), (std::vector<std::string>{"Yes", "Yes"}));
}

TEST_F(LocalizeSystemTest, TheGamesSettingsComeFromTheirTable) {
  Load<GameConfig>(R"([{"id": 9, "config_key": "NAME_MAX_SIZE", "config_value": "5"},
                       {"id": 2, "config_key": "NAME_MAX_SIZE", "config_value": "7"}])");
  // Rows apply in the order of the table and not by id: id 9 sets 5, then id 2 sets 7.
  EXPECT_EQ(GameConfigModel::I().NameMaxSize, 7);
}

}  // namespace
}  // namespace data
