/*
 * Keeps two optional circles in world units, the present and the next one, and redraws them as
 * rings when a circle or the map view changes. The line depends on the next circle, the view and
 * the player's position, so a change to one of these redraws it too. Init has to come first, since
 * it sets the line widths and drops circles from before.
 */
#include "ui/hud/map/UIMaskZone.h"

#include <cmath>

#include "engine/math/Mathf.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Polyline.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Ring.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Vector2;

REGISTER_CLASS(UIMaskZone, "Zarn.Vorn.Widget.UIMaskZone");

namespace {

void Place(engine::Ring& ring, Vector2 centre, float diameter) {
  ring.GetRectTransform().SetAnchoredPosition(centre);
  ring.SetDiameter(diameter);
}

}  // namespace

void UIMaskZone::Init(const MapView& view) {
  m_Circle->Thickness = m_LineToSaveZone->Thickness = m_CircleNextBoader;
  m_Present = m_Next = std::nullopt;
  UpdateSizeMap(view);
}

void UIMaskZone::UpdateSizeMap(const MapView& view) {
  m_View = view;
  UpdateDamageCircle();
  UpdateCircle();
  UpdateLineToSaveZone();
}

void UIMaskZone::ShrinkingDamageCircle(float scale, Vector2 centre) {
  m_Present = {scale, centre};
  UpdateDamageCircle();
}

void UIMaskZone::SetNextCircle(float scale, Vector2 centre) {
  m_Next = {scale, centre};
  UpdateCircle();
  UpdateLineToSaveZone();
}

bool UIMaskZone::CheckUpdateLineToSaveZone(Vector2 playerPosition) {
  m_PlayerPosition = playerPosition;
  UpdateLineToSaveZone();
  return m_Next.has_value();
}

void UIMaskZone::UpdateDamageCircle() {
  SetShown(m_RedArea, m_Present.has_value());
  SetShown(m_GreenArea, m_Present.has_value());
  if (!m_Present) return;
  const Vector2 centre = m_View.ToMap(m_Present->Centre);
  const float diameter = m_Present->Diameter * m_View.Scale();
  // The band is as wide as the map's diagonal, so it covers the map from any centre on it. Adding
  // it on both sides puts its inner edge on the circle: diameter 200 and thickness 500 give an
  // outer diameter of 1200.
  m_RedArea->Thickness = m_View.MapSize.Length();
  Place(*m_RedArea, centre, diameter + 2 * m_RedArea->Thickness);
  Place(*m_GreenArea, centre, diameter);
}

void UIMaskZone::UpdateCircle() {
  SetShown(m_Circle, m_Next.has_value());
  if (m_Next)
    Place(*m_Circle, m_View.ToMap(m_Next->Centre), std::floor(m_Next->Diameter * m_View.Scale()));
}

void UIMaskZone::UpdateLineToSaveZone() {
  const bool isOutside =
      m_Next && Distance(m_PlayerPosition, m_Next->Centre) > m_Next->Diameter / 2;
  SetShown(m_LineToSaveZone, isOutside);
  if (!isOutside) return;
  // The point on the circle's edge nearest to the player: with the centre at (0, 0), diameter 100
  // and the player at (80, 0), it is (50, 0).
  const Vector2 nearest =
      engine::MoveTowards(m_Next->Centre, m_PlayerPosition, m_Next->Diameter / 2);
  m_LineToSaveZone->Points = {m_View.ToMap(m_PlayerPosition), m_View.ToMap(nearest)};
}

}  // namespace ui
