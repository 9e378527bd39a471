/*
 * Collects viewers, lets a worker calculate the cells they see, and fades the fog plane to the
 * result. Changes to the viewers only set needUpdate; OnUpdate starts a calculation from it once
 * the wait is over, and Show later moves the finished cells into the grid. One task is held at a
 * time, and renderNow does the same work at once.
 */
#include "presentation/map/fog/Map.h"

#include <algorithm>

#include "engine/graphics/Renderer.h"
#include "engine/reflect/Describe.h"
#include "presentation/map/fog/CalcFog.h"
#include "presentation/map/fog/FogOfWarGrid.h"

namespace presentation {

REGISTER_CLASS(Map, "Zarn.Vorn.FogOfWar.Map");

engine::Ref<Map> Map::inst() {
  return engine::Local<engine::Ref<Map>>();
}

void Map::OnCreate() {
  engine::Local<engine::Ref<Map>>() = this;
}

void Map::OnStart() {
  const FogOfWarGrid& grid = *FogOfWarGrid::inst();
  fogPlaneRender->GetObject().SetLocalScale({grid.xSize / 10, 1, grid.zSize / 10});
  fogPlaneRender->OwnMaterial()->MainTexture = grid.fogTextrue;
}

void Map::addToViewList(const viewerObj& viewer) {
  const auto known = std::ranges::find(viewList, viewer.tr, &viewerObj::tr);
  (known == viewList.end() ? viewList.emplace_back() : *known) = viewer;
  needUpdate = true;
}

void Map::removeFromVieList(const engine::Object& character) {
  // The |= keeps a request that is already waiting when the character is not in the list.
  needUpdate |=
      std::erase_if(viewList, [&](const viewerObj& viewer) { return viewer.tr == &character; }) > 0;
}

std::function<Map::Cells()> Map::PrepareCalculation() {
  // Cleared before the copies are made, so a change that comes while the worker runs leads to
  // another calculation.
  needUpdate = false;
  std::erase_if(viewList, [](const viewerObj& viewer) { return !viewer.tr; });
  const FogOfWarGrid& grid = *FogOfWarGrid::inst();
  return [field = grid.Field, passes = grid.blurIter, viewers = viewList, blend = blendTime,
          calcFogWar =
              viewtype == viewType::advance ? &AdvanceCalcFog : &SimpleCalcFog]() mutable -> Cells {
    for (const viewerObj& viewer : viewers) calcFogWar(field, viewer.pos, viewer.radius);
    if (!field.UpdateFogInThread(blend)) return std::nullopt;
    field.blurFog(passes);
    return std::move(field.colorBuff);
  };
}

void Map::OnUpdate() {
  if (m_Calculation) {
    if (m_Calculation->IsDone())
      Show(std::move(std::exchange(m_Calculation, nullptr)->Result()), 0);
    return;
  }
  // The fade stands still during a calculation, so the copied blend still matches the picture when
  // the result arrives.
  if (blendTime < 1) SetBlend(blendTime + engine::Time::Delta() * blendSpeed);
  m_SecondsToWait -= engine::Time::Delta();
  if (m_SecondsToWait <= 0 && needUpdate) m_Calculation = engine::StartTask(PrepareCalculation());
}

void Map::renderNow() {
  // The result of an older task must not replace this one later.
  m_Calculation = nullptr;
  Show(PrepareCalculation()(), 1);
}

void Map::Show(Cells cells, float blend) {
  m_SecondsToWait = updateFreq;
  if (!cells) return;
  FogOfWarGrid& grid = *FogOfWarGrid::inst();
  // Only the cells are replaced; changes made to mapData in the meantime stay.
  grid.Field.colorBuff = std::move(*cells);
  grid.UpdateTexture();
  SetBlend(blend);
}

void Map::SetBlend(float blend) {
  blendTime = std::min(blend, 1.0f);
  fogPlaneRender->OwnMaterial()->Blend = blendTime;
}

}  // namespace presentation
