#pragma once

#include "framework/cache/ZarnBaseLocalCache.h"
#include "net/protocol/lobby/GameMode.h"

namespace data {

ENUM(ZarnTeamSize, int32_t, Solo = 1, Duo, Party);
ENUM(ZarnDifficultyLevel, int32_t, Normal = 1, Medium, Hard);

// The kind of match that the player has chosen last.
class VornGameModeLocalCache : public framework::ZarnLocalCacheOf<VornGameModeLocalCache> {
 public:
  static constexpr const char* Key = "GAMEMODE";
  struct SerializableData {
    int32_t ModeId = 1;
    ZarnTeamSize TeamSize = ZarnTeamSize::Party;
    int32_t MapId = 0;
    int32_t ModeMapId = 0;
    ZarnDifficultyLevel DifficultyLevel = ZarnDifficultyLevel::Normal;
    uint16_t CacheVersion = 1;  // 0 in files from before the version was stored
    FIELDS(ModeId, TeamSize, MapId, ModeMapId, DifficultyLevel, CacheVersion)
  };
  SerializableData Data;

  void SetGameMode(const net::GameMode& gameMode);
  using ZarnLocalCacheOf::Save;
  void Save(const net::GameMode& gameMode);
  bool Load() override;
  void UpdateVersion() override;
  // Returns the same record every time, with its members updated.
  engine::Shared<net::GameMode> GetGameMode();

 private:
  engine::Shared<net::GameMode> m_GameMode;
};

}  // namespace data
