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

// All sorts of boxes are one kind. None for types that the grid does not contain.
std::optional<GridKind> GridKindOf(framework::ObjectType objectType);
// The things that lie on the map, as opposed to users, monsters and spawn points.
data::VornUserCache::InstanceDict& InstancesOfKind(data::VornUserCache& cache, GridKind kind);
// The record by which clients learn of a monster that comes into view.
engine::Shared<net::MonsterDetail> DescribeMonster(VornActorMonster& monster);
void DescribeMonster(VornActorMonster& monster, net::MonsterDetail& detail);

// Sends the records that make clients create and remove things. It builds no record without
// receivers.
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
