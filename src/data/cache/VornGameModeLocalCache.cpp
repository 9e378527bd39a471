/*
 * Translates between the lobby's game mode message and the stored choice. The numbers pass through
 * the enums unchanged in both directions.
 */
#include "data/cache/VornGameModeLocalCache.h"

#include "engine/reflect/Describe.h"

namespace data {

REGISTER_CLASS(VornGameModeLocalCache::SerializableData, "Zarn.Vorn.Cache.GameModeData");
REGISTER_CLASS(VornGameModeLocalCache, "Zarn.Vorn.Cache.VornGameModeLocalCache");

void VornGameModeLocalCache::SetGameMode(const net::GameMode& gameMode) {
  Data.ModeId = gameMode.ModeId;
  Data.TeamSize = ZarnTeamSize(gameMode.TeamSize);
  Data.MapId = gameMode.MapId;
  Data.ModeMapId = gameMode.ModeMapId;
  Data.DifficultyLevel = ZarnDifficultyLevel(gameMode.DifficultyLevel);
}

void VornGameModeLocalCache::Save(const net::GameMode& gameMode) {
  SetGameMode(gameMode);
  Save();
}

// False means that nothing could be loaded and the defaults were requested instead.
bool VornGameModeLocalCache::Load() {
  if (ZarnLocalCacheOf::Load()) return true;
  SetDefault();
  return false;
}

// Data of version 0 is not converted field by field but given up for the defaults.
void VornGameModeLocalCache::UpdateVersion() {
  if (Data.CacheVersion == 0) SetDefault();
}

engine::Shared<net::GameMode> VornGameModeLocalCache::GetGameMode() {
  // Created on first use and then overwritten in place, so earlier holders see the new values too.
  if (!m_GameMode) m_GameMode = engine::Shared<net::GameMode>::New();
  *m_GameMode = net::GameMode(Data.ModeId, int32_t(Data.TeamSize), Data.MapId,
                              int32_t(Data.DifficultyLevel), Data.ModeMapId);
  return m_GameMode;
}

}  // namespace data
