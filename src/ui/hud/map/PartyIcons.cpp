/*
 * Shows the party on the map, with one icon per living member. UpdateParty rebuilds the list,
 * while MoveOwn and MoveMember store new world positions and place the icons again. On the minimap
 * the player's icon stays in the middle, and members outside the frame are pinned to its edge with
 * an arrow. Their direction is measured from the player's position, so a move of the player places
 * everyone again.
 */
#include "ui/hud/map/PartyIcons.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/BattleTypes.h"
#include "battle/actors/VornActorCharacter.h"
#include "data/cache/VornUserCache.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "ui/hud/map/BaseIcon.h"
#include "ui/widgets/Catalogue.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Format;
using engine::Object;
using engine::Ref;
using engine::Vector2;

REGISTER_CLASS(PartyIcons, "Zarn.Vorn.Widget.PartyIcons");

namespace {

constexpr float EdgeScale = 0.75f;

// Returns how far a point is from the centre, relative to the edge of the rectangle in the same
// direction. Above 1, the point is outside.
float EdgeRatio(Vector2 point, Vector2 size) {
  // The doubling is there because the edge is half the size away from the centre. For a size of
  // 200 by 100, the point (150, 25) gives max(0.75, 0.25) * 2 = 1.5, so it is outside.
  return std::max(std::abs(point.x) / size.x, std::abs(point.y) / size.y) * 2;
}

}  // namespace

void PartyIcons::SetView(const MapView& view) {
  m_View = view;
  PlaceAll();
}

void PartyIcons::UpdateParty(const std::vector<int32_t>& userIds) {
  // A list that is too long is refused before anything is removed, so the previous icons stay.
  if (userIds.size() > MaxMembers) {
    return engine::LogMessage(
        Format("Not set icon party because party is over limit member : {0}", userIds.size()));
  }
  while (!m_PartyIconList.empty()) Remove(m_PartyIconList.back()->GetId());
  const Ref<data::VornUserCache> cache = data::UserCache();
  for (int slot = 0; slot < int(userIds.size()); ++slot) {
    const int32_t userId = userIds[std::size_t(slot)];
    const auto* detail = cache->UserDetailDict.Find(userId);
    // A dead member is skipped but still uses up the slot, so the others keep the sprites of their
    // slots.
    if (detail != nullptr && (*detail)->IsDead) continue;
    Vector2 position = m_View.Padding;
    if (detail != nullptr && (*detail)->UserPosition)
      position = (*detail)->UserPosition->ToVector2();
    // The actor's position wins over the cached one; with neither, the icon starts at the
    // picture's corner.
    if (const auto actor = battle::FindCharacter(userId)) position = GroundPoint(actor->Position());
    Create(userId, slot, position, userId == cache->UserId() || userId == 0);
  }
  PlaceAll();
}

void PartyIcons::Create(int32_t userId, int slot, Vector2 position, bool isOwn) {
  const Ref<PartyIcon> icon =
      Object::Copy(m_BasePartyIcon, m_ParentIcon)->GetComponent<PartyIcon>();
  icon->Init(userId, 1);
  icon->WorldPosition = position;
  icon->SetSprite(ElementAt(m_PartyIconSprites, slot));
  icon->SetSpriteArrow(ElementAt(m_PartyArrowSprites, isOwn ? 0 : 1));
  icon->SetActiveArrow(isOwn);
  m_PartyIconList.push_back(icon);
  UpdateWeapon(userId);
  if (!isOwn) return;
  // Later calls tell the player's icon apart by this reference, and the arrow's first direction is
  // measured from m_CurrentPos.
  m_OwnIcon = icon;
  m_CurrentPos = position;
}

void PartyIcons::UpdateWeapon(int32_t userId) {
  const Ref<PartyIcon> icon = Find(userId);
  const battle::CharacterRef actor = battle::FindCharacter(userId);
  // Without an actor the weapon is unknown, so the weapon icon is cleared with null.
  if (icon) icon->SetNewWeaponIcon(actor ? WeaponClassIcon(actor->UserDetail->WeaponId) : nullptr);
}

void PartyIcons::Remove(int32_t userId) {
  const Ref<PartyIcon> icon = Find(userId);
  if (!icon) return;
  std::erase(m_PartyIconList, icon);
  icon->GetObject().DestroyNow();
}

Ref<PartyIcon> PartyIcons::Find(int32_t userId) const {
  const auto found = std::ranges::find_if(
      m_PartyIconList, [&](const auto& icon) { return icon->GetId() == userId; });
  return found == m_PartyIconList.end() ? nullptr : *found;
}

void PartyIcons::MoveOwn(Vector2 position) {
  // The arrow points along the last step, so this must come before m_CurrentPos is overwritten. A
  // step from (10, 10) to (10, 14) gives (0, 4); standing still gives no direction and keeps the
  // old one.
  if (m_OwnIcon && position != m_CurrentPos) m_OwnIcon->PointArrow(position - m_CurrentPos);
  m_CurrentPos = position;
  PlaceAll();
}

void PartyIcons::MoveMember(int32_t userId, Vector2 position) {
  const Ref<PartyIcon> icon = Find(userId);
  // The player's icon is moved by MoveOwn, which also keeps m_CurrentPos up to date.
  if (!icon || icon == m_OwnIcon) return;
  icon->WorldPosition = position;
  PlaceMember(*icon);
}

void PartyIcons::PlaceAll() {
  for (const Ref<PartyIcon>& icon : m_PartyIconList) {
    if (icon == m_OwnIcon) {
      PlaceOwn();
    } else {
      PlaceMember(*icon);
    }
  }
}

void PartyIcons::PlaceOwn() {
  // The full map keeps the player's icon among the others; the minimap puts it on a separate
  // layer, at that layer's zero point.
  const Ref<Object> layer = m_View.IsFull ? m_ParentIcon : m_ParentCurrent;
  if (m_OwnIcon->GetObject().Parent() != layer) m_OwnIcon->GetObject().SetParent(layer, false);
  m_OwnIcon->WorldPosition = m_CurrentPos;
  m_OwnIcon->UpdatePosition(m_View);
  if (!m_View.IsFull) m_OwnIcon->UpdateIconPosition(Vector2::Zero);
}

void PartyIcons::PlaceMember(PartyIcon& icon) const {
  icon.SetVisible(bool(battle::FindCharacter(icon.GetId())));
  icon.UpdatePosition(m_View);
  const Vector2 own = m_View.ToMap(m_CurrentPos);
  const Vector2 way = m_View.ToMap(icon.WorldPosition) - own;
  const bool isBeyond = !m_View.IsFull && EdgeRatio(way, m_View.FrameSize) > 1;
  icon.SetActiveArrow(isBeyond);
  if (!isBeyond) return;
  // Dividing by the ratio shortens the way until it meets the edge of a slightly smaller frame.
  // With a frame of 200 by 200 and a border limit of 20, a way of (300, 0) has the ratio 300 / 180
  // * 2 = 3.33 and becomes (90, 0), which is 10 units inside the edge. This follows UpdatePosition
  // so that the edge position is the one that remains.
  icon.UpdateIconPosition(own +
                          way / EdgeRatio(way, m_View.FrameSize - Vector2::One * m_BorderLimit));
  icon.SetScaleIcon(EdgeScale * m_View.IconScale);
  icon.PointArrow(way);
}

}  // namespace ui
