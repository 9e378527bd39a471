/*
 * Fills the settings from the rows of GameConfig: Init hands each row to Apply, which finds the
 * member by its key and converts the text to the member's type. FindSettingProblem tries the value
 * on a scratch object first, so that a bad row does not touch the live setting.
 */
#include "data/config/GameConfigModel.h"

#include <algorithm>

#include "data/config/SettingProblem.h"
#include "data/masterdata/DatabaseSystem.h"
#include "data/tables/MapTables.h"
#include "engine/content/Json.h"
#include "engine/content/ValueText.h"
#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"
#include "framework/core/ZarnFramework.h"

namespace data {

REGISTER_CLASS(GameConfigModel, "Zarn.Vorn.Database.GameConfigModel");

namespace {

// Empty text is kept for a text, refused for a list, and read as 0 for the other kinds.
bool ReadSetting(const engine::ValueType& type, void* setting, const std::string& text) {
  if (type.Kind == engine::ValueKind::Text) {
    *static_cast<std::string*>(setting) = text;
    return true;
  }
  if (type.Kind == engine::ValueKind::List) {
    const std::shared_ptr<void> list = type.New();
    bool fits = !text.empty();
    const auto onMisfit = [&](const engine::JsonMisfit&) { fits = false; };
    if (!fits || !engine::ReadJson(text, type, list.get(), {.OnMisfit = onMisfit})) return false;
    // Assigned only when the whole list fits, so one bad element cannot leave a half-changed
    // setting.
    if (fits) type.Assign(setting, list.get());
    return fits;
  }
  if (type.Kind == engine::ValueKind::Bool) {
    const auto number = engine::TryParseInt(text.empty() ? "0" : text);
    if (number) *static_cast<bool*>(setting) = *number != 0;
    return number.has_value();
  }
  return engine::ReadValueText(type, setting, text.empty() ? "0" : text);
}

const engine::Field* FindSetting(std::string_view key) {
  const engine::Field* found = engine::Class::Of<GameConfigModel>()->Fields().Find(key);
  // Only the exact key counts, whatever Find returns.
  return found && found->Key == key ? found : nullptr;
}

}  // namespace

bool GameConfigModel::IsLoaded() {
  const auto database = framework::ZarnFramework::GetSystem<DatabaseSystem>();
  // Does not call I(), so asking cannot fix the settings too early.
  return database && database->IsDataReady<GameConfig>();
}

std::string GameConfigModel::WebPage(std::string_view path) {
  // Nothing is put between the two parts, so the path must begin with a slash.
  return "https://royale.example" + std::string(path);
}

void GameConfigModel::Init() {
  const engine::Ref<DatabaseSystem> database =
      framework::ZarnFramework::GetSystem<DatabaseSystem>();
  // Without a database, the defaults stay.
  if (!database) return;
  database->ForEachRow<GameConfig>(
      [this](const auto& row) { Apply(row->ConfigKey, row->ConfigValue); });
}

std::string FindSettingProblem(std::string_view key, const std::string& value) {
  const engine::Field* setting = FindSetting(key);
  if (!setting) return "there is no setting " + std::string(key);
  if (ReadSetting(*setting->Type, setting->Type->New().get(), value)) return {};
  return "\"" + value + "\" for " + std::string(key) + " is not " +
         std::string(engine::DescribeKind(*setting->Type));
}

void GameConfigModel::Apply(std::string_view key, const std::string& value) {
  if (const std::string problem = FindSettingProblem(key, value); !problem.empty()) {
    // Leaving here also ensures that the setting looked up below is not null.
    return engine::LogWarning("the table GameConfig: " + problem);
  }
  const engine::Field* setting = FindSetting(key);
  ReadSetting(*setting->Type, setting->In(this), value);
  // Each attempt takes one second, and the last one must end within the limit.
  if (key == "RECONNECT_TIME_LIMIT") {
    // Uses the limit stored just above. The clamp keeps the unsigned subtraction from wrapping:
    // 360 gives 359, while 0 is raised to 1 and gives 0.
    MaxReconnectRetryCount = uint32_t(std::clamp(ReconnectTimeLimit, 1.0F, 1e6F)) - 1;
  }
}

}  // namespace data
