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

// Translates keys to texts. The table Localization is downloaded in the player's language.
class LocalizeSystem : public framework::ZarnBaseSystem {
 public:
  // Ignores the case of the key, and treats spaces as underscores. If there is no text, it returns
  // the default or else a text that contains the key.
  static std::string Get(std::string_view key,
                         const std::optional<std::string>& defaultText = std::nullopt);
  // Empty if there is no text. The key must match exactly.
  static std::string ContainKey(std::string key);
  // The picture whose path is the key's text.
  static engine::Shared<engine::Sprite> GetSprite(std::string_view key);
  static engine::Shared<engine::Sprite> GetSprite(framework::Culture culture, Pack pack,
                                                  std::string_view name);
  static engine::Shared<engine::Texture> GetTexture(framework::Culture culture, Pack pack,
                                                    std::string_view name);
  static std::string Language();      // for example "th", as in the addresses of tables
  static std::string LanguageFull();  // for example "Thai"
  // For example "2 days 5 minutes". Parts that are 0 are left out, so the result can be empty.
  static std::string ToTimeDuration(int32_t days, int32_t hours, int32_t minutes, int32_t seconds);

  void Init(engine::Shared<framework::ZarnBaseConfig> config) override;
  // Copies the texts from the loaded table.
  void Initialize();
  // Drops the texts. They must be loaded again in the new language, followed by Initialize.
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
