/*
 * Reports its object to the map's view list when it enters another fog cell, not on every frame. A
 * radius of 0 switches the reports off.
 */
#include "presentation/map/fog/FogCharacter.h"

#include "data/config/GameConfigModel.h"
#include "engine/reflect/Describe.h"
#include "presentation/map/fog/FogOfWarGrid.h"
#include "presentation/map/fog/Map.h"

namespace presentation {

REGISTER_CLASS(FogCharacter, "Zarn.Vorn.FogOfWar.FogCharacter");

void FogCharacter::OnStart() {
  radius = data::GameConfigModel::I().FieldOfView;
}

void FogCharacter::OnUpdate() {
  const auto grid = FogOfWarGrid::inst();
  const auto map = Map::inst();
  if (radius <= 0 || !grid || !map) return;
  const engine::Vector3 cell = grid->Field.getGirdByPos(GetObject().Position());
  // gridPos is empty at first, so the first update with a grid and a map always reports.
  if (gridPos == cell) return;
  gridPos = cell;
  map->addToViewList({&GetObject(), GetObject().Position(), radius});
}

void FogCharacter::Die() {
  // Without this, the next change of cell would add the viewer again.
  radius = 0;
  if (const auto map = Map::inst()) map->removeFromVieList(GetObject());
}

}  // namespace presentation
