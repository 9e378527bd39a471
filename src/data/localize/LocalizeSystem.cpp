#include "data/localize/LocalizeSystem.h"

#include <algorithm>
#include <utility>

#include "data/tables/MapTables.h"
#include "engine/reflect/Describe.h"
#include "engine/reflect/OrderedMap.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/EditMenu.h"
#include "framework/core/ZarnFramework.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"

namespace data {

using engine::Shared;
using framework::Culture;

REGISTER_RECORD(AssetPack);
REGISTER_RECORD(LanguagePack);
REGISTER_RECORD(LocalizePack);
REGISTER_CLASS(LocalizeConfig, "Zarn.Vorn.Localize.LocalizeConfig");
REGISTER_CLASS(LocalizeSystem, "Zarn.Vorn.Localize.LocalizeSystem");

namespace {

// Separate from the service, because texts are needed everywhere, even without the service.
struct Texts {
  engine::OrderedMap<std::string, std::string> ByKey;
  Culture CurrentLanguage = Culture::None;
  LocalizePack LocalizePack;
};
Texts& CurrentTexts() {
  return engine::Local<Texts>();
}

AssetPack FindInPack(Culture culture, Pack pack, std::string_view name) {
  const LocalizePack& packs = CurrentTexts().LocalizePack;
  const LanguagePack* languages = pack == Pack::Combat      ? &packs.Combat
                                  : pack == Pack::Inventory ? &packs.Inventory
                                  : pack == Pack::Loading   ? &packs.Loading
                                                            : nullptr;
  if (!languages || (culture != Culture::EN && culture != Culture::TH)) return {};
  const std::vector<AssetPack>& assets = culture == Culture::EN ? languages->EN : languages->TH;
  const auto found = std::ranges::find(assets, name, &AssetPack::Name);
  return found == assets.end() ? AssetPack() : *found;
}

}  // namespace

std::string LocalizeSystem::Get(std::string_view key,
                                const std::optional<std::string>& defaultText) {
  const std::string upperKey = engine::ToUpper(key);
  const std::string text = ContainKey(upperKey);
  if (!text.empty()) return text;
  return defaultText ? *defaultText : "ERROR KEY \"" + upperKey + "\"";
}

std::string LocalizeSystem::ContainKey(std::string key) {
  const auto& texts = CurrentTexts().ByKey;
  if (const std::string* text = texts.Find(key)) return *text;
  std::ranges::replace(key, ' ', '_');
  const std::string* text = texts.Find(key);
  return text ? *text : "";
}

Shared<engine::Sprite> LocalizeSystem::GetSprite(std::string_view key) {
  const std::string path = ContainKey(engine::ToUpper(key));
  const auto resources = framework::ZarnFramework::GetSystem<framework::ZarnResourceSystem>();
  if (path.empty() || !resources) return nullptr;
  return resources->Loader()->LoadAssetBundleAsset<engine::Sprite>(path, true);
}

Shared<engine::Sprite> LocalizeSystem::GetSprite(Culture culture, Pack pack,
                                                 std::string_view name) {
  return FindInPack(culture, pack, name).SpriteIcon;
}

Shared<engine::Texture> LocalizeSystem::GetTexture(Culture culture, Pack pack,
                                                   std::string_view name) {
  return FindInPack(culture, pack, name).TextureIcon;
}

std::string LocalizeSystem::Language() {
  switch (CurrentTexts().CurrentLanguage) {
    case Culture::TH:
      return "th";
    case Culture::KR:
      return "kr";
    case Culture::CN:
      return "cn";
    default:
      return "en";
  }
}

std::string LocalizeSystem::LanguageFull() {
  switch (CurrentTexts().CurrentLanguage) {
    case Culture::TH:
      return "Thai";
    case Culture::KR:
      return "Korea";
    case Culture::CN:
      return "Chiness";
    default:
      return "English";
  }
}

std::string LocalizeSystem::ToTimeDuration(int32_t days, int32_t hours, int32_t minutes,
                                           int32_t seconds) {
  const std::pair<int32_t, const char*> parts[] = {
      {days, "DAY"}, {hours, "HOUR"}, {minutes, "MINUTE"}, {seconds, "SECOND"}};
  std::string duration;
  for (const auto& [number, unit] : parts) {
    if (number <= 0) continue;
    if (!duration.empty()) duration += ' ';
    duration += engine::Format("{0:N0} {1}", number, Get(unit));
  }
  return duration;
}

void LocalizeSystem::Init(Shared<framework::ZarnBaseConfig> config) {
  ZarnBaseSystem::Init(config);
  m_SystemName = "LocalizeSystem";
  m_DatabaseSystem = framework::ZarnFramework::GetSystem<DatabaseSystem>();
  m_Config = config.As<LocalizeConfig>();
  if (!m_Config) m_Config = engine::New<LocalizeConfig>();
  if (const auto* settings = framework::Settings()) m_Config->Language = settings->Data.Language;
  CurrentTexts().LocalizePack = m_Config->LocalizePack;
  SwitchLanguage(m_Config->Language);
}

void LocalizeSystem::Initialize() {
  if (!m_DatabaseSystem) return;
  m_DatabaseSystem->ForEachRow<Localization>(
      [](const auto& row) { CurrentTexts().ByKey.Set(row->LocalizeKey, row->LocalizeValue); });
  engine::EditWords::Current() = {Get("CUT", "Cut"), Get("COPY", "Copy"), Get("PASTE", "Paste"),
                                  Get("SELECT_ALL", "Select all")};
}

void LocalizeSystem::SwitchLanguage(Culture culture) {
  CurrentTexts().ByKey.Clear();
  CurrentTexts().CurrentLanguage = culture;
  m_Config->Language = culture;
}

}  // namespace data
