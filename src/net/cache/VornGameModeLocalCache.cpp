/*
 * Copies a game mode into a cached record and builds a GameMode from that record again. The
 * numbers of team size and difficulty become enums on the way in and plain integers on the way
 * out.
 */
#include "net/cache/VornGameModeLocalCache.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_CLASS(VornGameModeLocalCache::SerializableData, "Zarn.Vorn.Cache.GameModeData");
REGISTER_CLASS(VornGameModeLocalCache, "Zarn.Vorn.Cache.VornGameModeLocalCache");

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

bool VornGameModeLocalCache::Load() {
  // After a failed load the record holds the defaults, so it can be used even when the result is
  // false.
  if (ZarnLocalCacheOf::Load()) return true;
  SetDefault();
  return false;
}

void VornGameModeLocalCache::UpdateVersion() {
  // Version 0 marks a record that has to be replaced by the defaults.
  if (Data.CacheVersion == 0) SetDefault();
}

Shared<GameMode> VornGameModeLocalCache::GetGameMode() {
  // One object is reused: each call overwrites it, so holders of an earlier result see the new
  // values too.
  if (!m_GameMode) m_GameMode = Shared<GameMode>::New();
  *m_GameMode = GameMode(Data.ModeId, int32_t(Data.TeamSize), Data.MapId,
                         int32_t(Data.DifficultyLevel), Data.ModeMapId);
  return m_GameMode;
}

}  // namespace net
