/*
 * Fills the button that shows the present game mode. SetGameMode reads the map's row from the
 * master data and writes the team size and map first. The match type, its picture and the details
 * follow only for a known mode id.
 */
#include "ui/social/modes/VornLayerGameModeButton.h"

#include <array>

#include "data/localize/LocalizeSystem.h"
#include "data/masterdata/DatabaseSystem.h"
#include "data/tables/MapTables.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/core/ZarnFramework.h"
#include "net/protocol/lobby/GameMode.h"

namespace ui {

REGISTER_CLASS(VornLayerGameModeButton, "Zarn.Vorn.Layer.VornLayerGameModeButton");

void VornLayerGameModeButton::SetGameMode(const engine::Shared<net::GameMode>& gameMode) {
  if (!gameMode) return;
  const auto database = framework::ZarnFramework::GetSystem<data::DatabaseSystem>();
  const auto map = database->GetMasterData<data::WorldMap>(gameMode->MapId);
  // A map id below 1 means a random map. The map row is not read then.
  const bool isRandom = gameMode->MapId < 1;
  ShowSprite(*m_TeamSizeImage, SpriteAt(TeamSizeSpriteList, gameMode->TeamSize - 1));
  m_MapSizeText->Text = isRandom ? "?" : std::to_string(map->MaxPlayer);
  m_MapNameText->Text = isRandom ? data::LocalizeSystem::Get("RANDOM", "RANDOM") : map->Name;

  constexpr std::array Keys = {"CASUAL", "RANK", "CUSTOM"};  // by mode id, from 1
  constexpr int32_t RankedModeId = 2;
  const int32_t index = gameMode->ModeId - 1;
  // Mode ids other than 1 to 3 leave the match type, picture and details as they were.
  if (index < 0 || index >= std::ssize(Keys)) return;
  m_MatchTypeText->Text = data::LocalizeSystem::Get(Keys[index]);
  m_MapImage->Sprite = SpriteAt(MatchTypeSprite, index);
  // The ranked mode hides team size, map size and map name.
  m_Details->SetActive(gameMode->ModeId != RankedModeId);
}

void VornLayerGameModeButton::ActiveMainMenuBar(bool isActive) {
  m_MainMenuBar->SetActive(isActive);
}

}  // namespace ui
