#pragma once

#include <cstdint>
#include <optional>

#include "battle/world/grid/Audience.h"
#include "battle/world/grid/VornMapCell.h"
#include "framework/resources/ObjectType.h"
#include "net/protocol/map/ViewRecords.h"

namespace net {
class ZarnUdpRakNetBaseServer;
}

namespace battle {

class VornActorMonster;

// Boxes of all sorts are one kind; none for what the grid does not keep.
std::optional<GridKind> GridKindOf(framework::ObjectType objectType);
// Those that lie on the map: not users, monsters or spawn points.
data::VornUserCache::InstanceDict& InstancesOfKind(data::VornUserCache& cache, GridKind kind);
// As clients are told of a monster that comes into their view.
engine::Shared<net::MonsterDetail> DescribeMonster(VornActorMonster& monster);
void DescribeMonster(VornActorMonster& monster, net::MonsterDetail& detail);

// Writes the records that make clients create and remove things. Nothing is built for nobody.
class ViewMessages {
 public:
  ViewMessages(engine::Ref<data::VornUserCache> cache,
               engine::Ref<net::ZarnUdpRakNetBaseServer> manager)
      : m_UserCache(cache), m_Manager(manager) {}

  void Show(GridKind kind, int32_t id, bool isAlwaysActive, Audience::Addresses to);
  void Hide(GridKind kind, int32_t id, Audience::Addresses to);
  void SendSnapshot(std::span<const int32_t> userIds, engine::Shared<net::SpawnResponse> objects,
                    const net::SystemAddress& to);
  // None for an unknown user.
  engine::Shared<net::UserFullDetail> UpdateUserDetailStatus(int32_t userId);

 private:
  void ShowUser(int32_t userId, Audience::Addresses to);
  void ShowMonster(int32_t uid, Audience::Addresses to);
  void ShowObject(GridKind kind, int32_t uid, bool isAlwaysActive, Audience::Addresses to);

  engine::Ref<data::VornUserCache> m_UserCache;
  engine::Ref<net::ZarnUdpRakNetBaseServer> m_Manager;
};

}  // namespace battle
