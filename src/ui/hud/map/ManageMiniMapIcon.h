#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <unordered_map>
#include <utility>
#include <vector>

#include "battle/actors/BattleTypes.h"
#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/shop/ShopEnums.h"
#include "ui/hud/map/MapView.h"

namespace battle {
class VornMapSystem;
}  // namespace battle

namespace engine {
class Object;
class Sprite;
}  // namespace engine

namespace framework {
class VornObjectPool;
}  // namespace framework

namespace net {
struct Position;
}  // namespace net

namespace ui {

class BaseIcon;
class PartyIcons;

// Reward means airdrops. Dropped backpacks count as chests.
ENUM(ETypeIcon, int32_t, Party, Enemy, Monster, Shop, Reward, Chest, Relic);

// Has an icon for everything that the map service reports, and decides which icons are visible. The
// icons that the local character reveals by moving are determined only once a frame, so reports are
// cheap even with many icons.
class ManageMiniMapIcon : public engine::Component {
 public:
  void AddCallbackVornMapSystem(battle::VornMapSystem& map);
  void SetView(const MapView& view);

  void UpdateParty(const std::vector<int32_t>& userIds);
  void UpdateMemberWeapon(int32_t userId);
  void ChangeClassActor(int32_t userId);
  void UpdatePositionActor(int32_t userId, const net::Position& position, bool isSelf);
  void RemoveActor(int32_t userId);
  // False if there was no such icon.
  bool RemoveIconChest(int32_t uid) { return Remove(ETypeIcon::Chest, uid); }

  // Applies to all icons except the player's own one in the middle of the minimap.
  void SetActiveParentIcon(bool isActive);
  void SetRevealChest(bool isReveal, float distance);
  void SetActiveRelicIndicatorOnActor(int32_t userId, bool isActive);

  engine::Ref<BaseIcon> FindIcon(ETypeIcon type, int32_t id) const;

  void OnLateUpdate() override;

  FIELDS(m_PartyIcons, m_ParentIcon, m_IconPool, m_MonsterIconSprites, m_AirDropIconSprite,
         m_ChestIconTexture)

 private:
  struct Entry {
    engine::Ref<BaseIcon> Icon;
    battle::ActorRef Actor;  // only for enemies and monsters
  };
  using Entries = std::unordered_map<int32_t, Entry>;

  void UpdatePositionMonster(int32_t uid, const net::Position& position);
  void UpdatePositionShop(int32_t uid, int32_t shopId, const net::Position& position);
  void UpdatePositionAirDrop(int32_t uid, const net::Position& position, bool isOpened);
  void UpdatePositionChest(int32_t uid, const net::Position& position, bool isOpened);
  void UpdatePositionBackpack(int32_t uid, const net::Position& position);
  void UpdatePositionRelic(int32_t uid, int32_t equipmentId, const net::Position& position);
  void RemoveReward(int32_t uid);
  void OnOpenBoxReward(int32_t uid, net::ZarnDropItemType type);
  void OnInvisible(battle::ActorRef, bool) { m_IsRevealStale = true; }

  // The picture is only requested for a new icon.
  template <class Picture>
  Entry& Place(ETypeIcon type, int32_t id, const net::Position& position, float baseScale,
               Picture picture);
  bool Remove(ETypeIcon type, int32_t id);
  void Watch(Entry& entry, battle::ActorRef actor);
  void Reveal(ETypeIcon type, const Entry& entry) const;
  void MoveRelic(ETypeIcon type, int32_t id);
  void ShowRelic(bool isShown) const;
  Entries& Of(ETypeIcon type) { return m_Icons.at(std::size_t(type)); }

  engine::Ref<PartyIcons> m_PartyIcons;
  engine::Ref<engine::Object> m_ParentIcon;
  engine::Ref<framework::VornObjectPool> m_IconPool;
  std::vector<engine::Shared<engine::Sprite>> m_MonsterIconSprites;  // boss, mini-boss, other
  engine::Shared<engine::Sprite> m_AirDropIconSprite;
  engine::Shared<engine::Sprite> m_ChestIconTexture;

  MapView m_View;
  std::array<Entries, std::size_t(ETypeIcon::Relic) + 1> m_Icons;
  std::optional<std::pair<ETypeIcon, int32_t>> m_RelicHolder;  // characters are stored as enemies
  std::optional<float> m_RevealChestDistance;                  // none: chests are not revealed
  float m_RevealIconDistance = 0;
  bool m_IsRevealStale = false;
};

}  // namespace ui
