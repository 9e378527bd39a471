#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "ui/hud/map/MapView.h"

namespace engine {
class Object;
class Sprite;
}  // namespace engine

namespace ui {

class PartyIcon;

// The icons of the local character and its party. On the minimap, the player's icon is in the
// middle, and team mates outside of the frame are shown at its edge.
class PartyIcons : public engine::Component {
 public:
  static constexpr std::size_t MaxMembers = 4;

  void SetView(const MapView& view);
  // Dead members have no icon. A list with too many members is ignored.
  void UpdateParty(const std::vector<int32_t>& userIds);
  void UpdateWeapon(int32_t userId);
  void Remove(int32_t userId);
  engine::Ref<PartyIcon> Find(int32_t userId) const;

  // The position in the world.
  engine::Vector2 OwnPosition() const { return m_CurrentPos; }
  void MoveOwn(engine::Vector2 position);
  void MoveMember(int32_t userId, engine::Vector2 position);
  // Also hides the icons of members who have no character, and shows them again.
  void PlaceAll();

  FIELDS(m_ParentCurrent, m_ParentIcon, m_BasePartyIcon, m_PartyIconSprites, m_PartyArrowSprites,
         m_BorderLimit)

 private:
  void Create(int32_t userId, int slot, engine::Vector2 position, bool isOwn);
  void PlaceOwn();
  void PlaceMember(PartyIcon& icon) const;

  engine::Ref<engine::Object> m_ParentCurrent;  // does not move in the frame
  engine::Ref<engine::Object> m_ParentIcon;     // moves with the picture
  engine::Ref<engine::Object> m_BasePartyIcon;
  std::vector<engine::Shared<engine::Sprite>> m_PartyIconSprites;   // one for each party slot
  std::vector<engine::Shared<engine::Sprite>> m_PartyArrowSprites;  // own, team mate
  float m_BorderLimit = 60;  // distance from the edge, for both sides together

  MapView m_View;
  std::vector<engine::Ref<PartyIcon>> m_PartyIconList;
  engine::Ref<PartyIcon> m_OwnIcon;
  engine::Vector2 m_CurrentPos;
};

}  // namespace ui
