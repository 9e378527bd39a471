/*
 * Sets the place, size, picture and marks of a map icon. The component's own object carries the
 * position, while its child m_RectScale carries the scale and the visibility, so a hidden icon can
 * still be moved.
 */
#include "ui/hud/map/BaseIcon.h"

#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Mathf.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "ui/hud/map/MapView.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::RectOf;
using engine::Shared;
using engine::Sprite;
using engine::Vector2;

REGISTER_CLASS(BaseIcon, "Zarn.Vorn.Widget.BaseIcon");
REGISTER_CLASS(PartyIcon, "Zarn.Vorn.Widget.PartyIcon");

// Icons are reused from a pool, so the visibility and the relic mark left by the last use are
// reset here.
void BaseIcon::Init(int32_t id, float baseScale) {
  m_Id = id;
  m_BaseIconScale = baseScale;
  SetVisible(true);
  SetActiveRelicIndicator(false);
}

void BaseIcon::SetSprite(const Shared<Sprite>& sprite) {
  ShowSprite(m_IconImg, sprite);
}

void BaseIcon::UpdatePosition(const MapView& view) {
  UpdateIconPosition(view.ToMap(WorldPosition));
  SetScaleIcon(view.IconScale);
}

void BaseIcon::UpdateIconPosition(Vector2 position) {
  RectOf(GetObject()).SetAnchoredPosition(position);
}

void BaseIcon::SetScaleIcon(float scale) {
  // An icon with a base scale of 0.5 on a map with scale 2 is drawn at 1.
  m_RectScale->SetLocalScale({m_BaseIconScale * scale, m_BaseIconScale * scale, 1});
}

bool BaseIcon::IsVisible() const {
  return m_RectScale->IsActive();
}

void BaseIcon::SetVisible(bool isVisible) {
  m_RectScale->SetActive(isVisible);
}

void BaseIcon::SetActiveRelicIndicator(bool isActive) {
  SetShown(m_RelicIndicator, isActive);
}

void BaseIcon::SetHostile(bool isHostile) {
  SetShown(m_HostileMark, isHostile);
}

void PartyIcon::SetSpriteArrow(const Shared<Sprite>& sprite) {
  m_ArrowImg->Sprite = sprite;
}

void PartyIcon::SetActiveArrow(bool isActive) {
  m_PivotArrowRect->SetActive(isActive);
}

void PartyIcon::PointArrow(Vector2 direction) {
  // With x before y, the angle is measured clockwise from straight up. A positive rotation turns
  // counterclockwise, hence the minus: the direction (1, 0) gives -90 degrees.
  m_PivotArrowRect->SetLocalEulerAngles(
      {0, 0, -engine::Atan2(direction.x, direction.y) * engine::Rad2Deg});
}

void PartyIcon::SetNewWeaponIcon(const Shared<Sprite>& sprite) {
  ShowSprite(m_WeaponIcon, sprite);
}

}  // namespace ui
