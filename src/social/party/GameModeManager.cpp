#include "social/party/GameModeManager.h"

#include <algorithm>
#include <vector>

#include "data/cache/VornGameModeLocalCache.h"
#include "data/cache/VornPartySetupCache.h"
#include "data/masterdata/Rows.h"
#include "data/tables/MapTables.h"
#include "engine/reflect/Enum.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "net/protocol/gameplay/GameplayEnums.h"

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

// The modes in which the player can search for a match. A mode without an active map is closed.
std::vector<int32_t> OpenModes() {
  std::vector<int32_t> open;
  data::Tables().ForEachRow<data::ModeMap>([&](const engine::Shared<data::ModeMap>& row) {
    const auto mode = data::Tables().GetMasterData<data::Mode>(row->ModeId);
    const auto type = engine::ParseEnumOr(mode->Name, net::ZarnMatchType::None);
    const bool isSearched =
        type == net::ZarnMatchType::Casual || type == net::ZarnMatchType::Ranked;
    if (row->IsActive > 0 && isSearched) open.push_back(row->ModeId);
  });
  return open;
}

}  // namespace

GameModeManager::GameModeManager() : m_GameMode(FirstChoice()) {
  const std::vector<int32_t> open = OpenModes();
  const bool isClosed = !open.empty() && std::ranges::count(open, m_GameMode->ModeId) == 0;
  if (isClosed) m_GameMode->ModeId = open.front();
  if (!isClosed && data::FindRow<data::WorldMap>(m_GameMode->MapId)) return;
  m_GameMode->MapId = m_GameMode->ModeMapId = 0;
  Stored().Save(*m_GameMode);
}

void GameModeManager::SetGameMode(const net::GameMode& gameMode) {
  m_GameMode->Copy(gameMode);
  Stored().Save(*m_GameMode);
  m_OnGameModeChanged(m_GameMode);
}

}  // namespace social
