#include "social/party/GameModeManager.h"

#include "data/cache/VornGameModeLocalCache.h"
#include "data/cache/VornPartySetupCache.h"
#include "data/masterdata/DatabaseSystem.h"
#include "data/tables/MapTables.h"
#include "framework/cache/ZarnCacheSystem.h"

namespace social {
namespace {

data::VornGameModeLocalCache& Stored() {
  return *framework::ZarnCacheSystem::GetCacheLocal<data::VornGameModeLocalCache>();
}

// A newcomer begins with the default, because the stored choice is that of another player.
GameModeManager::GameMode FirstChoice() {
  if (framework::ZarnCacheSystem::GetCacheMemory<data::VornOnboardingCache>()->IsTouring()) {
    Stored().SetDefault();
    Stored().Save();
  }
  return Stored().GetGameMode().Clone();
}

}  // namespace

GameModeManager::GameModeManager() : m_GameMode(FirstChoice()) {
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
