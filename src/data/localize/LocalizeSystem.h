#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "data/masterdata/DatabaseSystem.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Enum.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/core/ZarnBaseSystem.h"

namespace data {

// A picture that differs by language.
struct AssetPack {
  std::string Name;
  engine::Shared<engine::Sprite> SpriteIcon;
  engine::Shared<engine::Texture> TextureIcon;
  FIELDS(Name, SpriteIcon, TextureIcon)
};
struct LanguagePack {
  std::vector<AssetPack> EN;
  std::vector<AssetPack> TH;
  FIELDS(EN, TH)
};
ENUM(Pack, int32_t, Combat, Inventory, Loading);
struct LocalizePack {
  LanguagePack Combat;
  LanguagePack Inventory;
  LanguagePack Loading;
  FIELDS(Combat, Inventory, Loading)
};

class LocalizeConfig : public framework::ZarnBaseConfig {
 public:
  LocalizePack LocalizePack;
  framework::Culture Language = framework::Culture::None;
  FIELDS(BASE(ZarnBaseConfig), LocalizePack, Language)
};

// What players read is a key until it is shown: the table Localization, which comes in the player's
// language, has its text.
class LocalizeSystem : public framework::ZarnBaseSystem {
 public:
  // The key's case does not matter, and spaces stand for underscores. A key without a text gives
  // the default, or else a text that names the key.
  static std::string Get(std::string_view key,
                         const std::optional<std::string>& defaultText = std::nullopt);
  // Empty where there is none; the key is taken as it is.
  static std::string ContainKey(std::string key);
  // The picture that the key's text names.
  static engine::Shared<engine::Sprite> GetSprite(std::string_view key);
  static engine::Shared<engine::Sprite> GetSprite(framework::Culture culture, Pack pack,
                                                  std::string_view name);
  static engine::Shared<engine::Texture> GetTexture(framework::Culture culture, Pack pack,
                                                    std::string_view name);
  static std::string Language();      // "th", as in the addresses of tables
  static std::string LanguageFull();  // "Thai"
  // "2 days 5 minutes": the parts above 0; empty where there is none.
  static std::string ToTimeDuration(int32_t days, int32_t hours, int32_t minutes, int32_t seconds);

  void Init(engine::Shared<framework::ZarnBaseConfig> config) override;
  // Takes the texts over from the loaded table, unless there are texts already.
  void Initialize();
  // There are no texts until the table has been read in that language and taken over.
  void SwitchLanguage(framework::Culture culture);
  // Reads a table in the current language.
  template <class T>
  engine::Routine LoadData() {
    return m_DatabaseSystem->ReadMasterData<T>(Language());
  }

 private:
  engine::Ref<DatabaseSystem> m_DatabaseSystem;
  engine::Shared<LocalizeConfig> m_Config;
};

}  // namespace data
