#include "net/cache/VornGameModeLocalCache.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_CLASS(VornGameModeLocalCache::SerializableData, "Zarn.Vorn.Cache.GameModeData");
REGISTER_CLASS(VornGameModeLocalCache, "Zarn.Vorn.Cache.VornGameModeLocalCache");

namespace {

constexpr const char* Key = "GAMEMODE";

}  // namespace

void VornGameModeLocalCache::SetGameMode(const GameMode& gameMode) {
  Data.ModeId = gameMode.ModeId;
  Data.TeamSize = ZarnTeamSize(gameMode.TeamSize);
  Data.MapId = gameMode.MapId;
  Data.ModeMapId = gameMode.ModeMapId;
  Data.DifficultyLevel = ZarnDifficultyLevel(gameMode.DifficultyLevel);
}

void VornGameModeLocalCache::Save(const GameMode& gameMode) {
  SetGameMode(gameMode);
  Save();
}

void VornGameModeLocalCache::Save() {
  SavePref(Key, Data);
}

bool VornGameModeLocalCache::Load() {
  if (LoadPref(Key, Data)) return true;
  SetDefault();
  return false;
}

void VornGameModeLocalCache::UpdateVersion() {
  if (Data.CacheVersion == 0) SetDefault();
}

Shared<GameMode> VornGameModeLocalCache::GetGameMode() {
  if (!m_GameMode) m_GameMode = Shared<GameMode>::New();
  *m_GameMode = GameMode(Data.ModeId, int32_t(Data.TeamSize), Data.MapId,
                         int32_t(Data.DifficultyLevel), Data.ModeMapId);
  return m_GameMode;
}

}  // namespace net
