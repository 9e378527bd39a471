/*
 * Converts between world positions and points on the landing map, and places the markers of allies
 * and enemies there. A press is converted to a world position and handed to OnDropoutPress; no
 * marker is placed by the press itself. Allies reuse a fixed set of markers, while each enemy
 * position gets a new copy of a template.
 */
#include "ui/hud/map/DropoutMap.h"

#include <algorithm>

#include "battle/world/grid/VornMapSystem.h"
#include "engine/animation/Tween.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"
#include "framework/core/ZarnFramework.h"
#include "ui/hud/map/MapView.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Image;
using engine::Object;
using engine::PointerEvent;
using engine::Quaternion;
using engine::RectOf;
using engine::RectTransform;
using engine::Ref;
using engine::Shared;
using engine::Sprite;
using engine::Tween;
using engine::Vector2;

REGISTER_CLASS(DropoutMap, "Zarn.Vorn.Widget.DropoutMap");
REGISTER_CLASS(FadeDropoutIconEntity, "Zarn.Vorn.Widget.FadeDropoutIconEntity");

namespace {

constexpr float FadeSeconds = 1.5f;
constexpr float MarkerWidth = 40;
constexpr float AngleBetweenMarkers = 60;

MapView ViewOf(Object& picture) {
  const auto map = framework::ZarnFramework::GetSystem<battle::VornMapSystem>();
  // At least 1 in each direction, so that a map size of 0 does not give a terrain without extent.
  return {.TerrainSize = {float(std::max(map->MapSizeX, 1)), float(std::max(map->MapSizeZ, 1))},
          .MapSize = RectOf(picture).Size()};
}

}  // namespace

void DropoutMap::SetMap(const Shared<Sprite>& sprite) {
  GetObject().GetComponent<Image>()->Sprite = sprite;
}

Vector2 DropoutMap::GetMinimapPositionFromDropPosition(const net::Position& position) const {
  const MapView view = ViewOf(GetObject());
  // ToMap counts from the lower left corner, and markers count from the middle. On a picture 400
  // wide, a point 300 from the left edge ends up at 100.
  return view.ToMap(position.ToVector2()) - view.MapSize / 2;
}

net::Position DropoutMap::GetDropPositionFromMinimapPosition(Vector2 point) const {
  const MapView view = ViewOf(GetObject());
  const Vector2 world = view.ToWorldUnpadded(point + view.MapSize / 2);
  return {world.x, world.y};
}

void DropoutMap::OnPointerDown(PointerEvent& event) {
  const RectTransform& rect = RectOf(GetObject());
  Vector2 point;
  if (!rect.ScreenToLocal(event.Position, point)) return;
  // The local point is relative to the pivot of the rectangle, which need not be its middle.
  OnDropoutPress(GetDropPositionFromMinimapPosition(point - rect.GetRect().Center()));
}

void DropoutMap::PlaceAlly(int32_t memberOrder, const net::Position& position) {
  // Orders start at 1, so member 2 has the marker at index 1. An order of 0 or less has no marker.
  const Ref<Object> marker = memberOrder > 0 ? ElementAt(m_AllyDropIcon, memberOrder - 1) : nullptr;
  if (!marker) return;
  RectOf(*marker).SetAnchoredPosition(GetMinimapPositionFromDropPosition(position));
  marker->SetActive(false);  // restarts its animation
  marker->SetActive(true);
  // Comes after the marker is shown, because hidden markers do not count as neighbours.
  FanOutAllies();
}

void DropoutMap::FanOutAllies() {
  const auto place = [](const Ref<Object>& marker) { return RectOf(*marker).AnchoredPosition(); };
  const std::size_t count = m_AllyDropIcon.size();
  for (std::size_t i = 0; i < count; ++i) {
    int neighbours = 0;  // on the right minus on the left
    for (std::size_t j = 0; j < count; ++j) {
      const Vector2 way = place(m_AllyDropIcon[j]) - place(m_AllyDropIcon[i]);
      if (j == i || !m_AllyDropIcon[j]->IsActive() || way.Length() > MarkerWidth) continue;
      // Pins with the same x are ordered by index. Two pins in one place thus get +1 and -1 and
      // turn by 30 and -30 degrees; three get +2, 0 and -2 and turn by 60, 0 and -60.
      neighbours += way.x > 0 || (way.x == 0 && j > i) ? 1 : -1;
    }
    m_AllyDropIcon[i]->SetLocalRotation(
        Quaternion::Euler(0, 0, float(neighbours) * AngleBetweenMarkers / 2));
  }
}

void DropoutMap::PlaceEnemy(const net::Position& position) {
  if (!GetObject().IsActiveInScene()) return;
  const Ref<Object> marker = Object::Copy(m_EnemyDropIcon, &GetObject());
  RectOf(*marker).SetAnchoredPosition(GetMinimapPositionFromDropPosition(position));
  marker->SetAsFirstSibling();
  marker->SetActive(true);
}

void DropoutMap::ClearMarkers() {
  // Copies of the enemy marker are not touched here.
  for (const Ref<Object>& marker : m_AllyDropIcon) marker->SetActive(false);
}

void FadeDropoutIconEntity::OnEnable() {
  if (FadeoutTime <= 0) return;
  // With the default FadeoutTime of 3, the marker is destroyed after 3 + 1.5 = 4.5 seconds.
  Tween::Fade(GetObject().GetComponent<Image>(), 0, FadeSeconds).Delay(FadeoutTime).OnDone([this] {
    GetObject().Destroy();
  });
}

}  // namespace ui
