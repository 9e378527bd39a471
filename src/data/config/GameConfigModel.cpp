#include "data/config/GameConfigModel.h"

#include <algorithm>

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

bool ReadSetting(const engine::ValueType& type, void* setting, const std::string& text) {
  if (type.Kind == engine::ValueKind::Text) {
    *static_cast<std::string*>(setting) = text;
    return true;
  }
  if (type.Kind == engine::ValueKind::List) {
    const std::shared_ptr<void> list = type.New();
    if (text.empty() || !engine::ReadJson(text, type, list.get())) return false;
    type.Assign(setting, list.get());
    return true;
  }
  if (type.Kind == engine::ValueKind::Bool) {
    const auto number = engine::TryParseInt(text.empty() ? "0" : text);
    if (number) *static_cast<bool*>(setting) = *number != 0;
    return number.has_value();
  }
  return engine::ReadValueText(type, setting, text.empty() ? "0" : text);
}

}  // namespace

bool GameConfigModel::IsLoaded() {
  const auto database = framework::ZarnFramework::GetSystem<DatabaseSystem>();
  return database && database->IsDataReady<GameConfig>();
}

std::string GameConfigModel::WebPage(std::string_view path) {
  return "https://royale.example" + std::string(path);
}

void GameConfigModel::Init() {
  const engine::Ref<DatabaseSystem> database =
      framework::ZarnFramework::GetSystem<DatabaseSystem>();
  if (!database) return;
  database->ForEachRow<GameConfig>(
      [this](const auto& row) { Apply(row->ConfigKey, row->ConfigValue); });
}

void GameConfigModel::Apply(std::string_view key, const std::string& value) {
  const engine::Field* setting = engine::Class::Of<GameConfigModel>()->Fields().Find(key);
  if (!setting || setting->Key != key) return;
  if (!ReadSetting(*setting->Type, setting->In(this), value)) {
    engine::LogError("The game's configuration has \"" + value + "\" for " + std::string(key) +
                     ", which is not " + std::string(engine::DescribeKind(*setting->Type)));
    return;
  }
  // Each attempt takes one second, and the last one must end within the limit.
  if (key == "RECONNECT_TIME_LIMIT") {
    MaxReconnectRetryCount = uint32_t(std::clamp(ReconnectTimeLimit, 1.0F, 1e6F)) - 1;
  }
}

}  // namespace data
