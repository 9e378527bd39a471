#include "social/party/GameModeManager.h"

#include "data/cache/VornGameModeLocalCache.h"
#include "data/masterdata/DatabaseSystem.h"
#include "data/tables/MapTables.h"
#include "framework/cache/ZarnCacheSystem.h"

namespace social {
namespace {

data::VornGameModeLocalCache& Stored() {
  return *framework::ZarnCacheSystem::GetCacheLocal<data::VornGameModeLocalCache>();
}

}  // namespace

GameModeManager::GameModeManager() : m_GameMode(Stored().GetGameMode().Clone()) {
  const auto database = framework::ZarnFramework::GetSystem<data::DatabaseSystem>();
  if (database->GetMasterData<data::WorldMap>(m_GameMode->MapId)->Id != 0) return;
  m_GameMode->MapId = 0;
  Stored().Save(*m_GameMode);
}

void GameModeManager::SetGameMode(const net::GameMode& gameMode) {
  m_GameMode->Copy(gameMode);
  Stored().Save(*m_GameMode);
  m_OnGameModeChanged(m_GameMode);
}

}  // namespace social
