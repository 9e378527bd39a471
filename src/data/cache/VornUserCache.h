#pragma once

#include <cstdint>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/graphics/Texture.h"
#include "engine/reflect/OrderedMap.h"
#include "framework/actor/ZarnBaseActor.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/player/UserFullData.h"
#include "net/protocol/player/UserFullDetail.h"
#include "net/transport/SystemAddress.h"

namespace battle {
struct InstanceData;
}

namespace data {

using engine::OrderedMap;
using ActorRef = engine::Ref<framework::ZarnBaseActor>;

// Who is logged in and who is in the match: the actors by id, the things on the map and, on the
// battle server, the user of each connection. Actors are stored as their base class. Ask for the
// class that you need: GetActorFromCache<VornActorBase>(id, type).
class VornUserCache : public framework::ZarnCacheMemory {
 public:
  using InstanceDict = OrderedMap<int32_t, engine::Shared<battle::InstanceData>>;

  bool IsLoggedIn = false;
  std::string AccessToken;  // sent to the lobby, also after a lost connection; never logged
  engine::List<engine::Shared<net::UserSocialLink>> SocialLink;
  int64_t ServerTimeOffset = 0;  // seconds by which the device's clock is ahead of the server's
  int32_t LoginDay = 0;          // The day of the month at the last login check.
  OrderedMap<int32_t, engine::Shared<net::UserFriend>> FriendDict;
  OrderedMap<int32_t, engine::Shared<net::UserData>> UserDataDict;
  OrderedMap<int32_t, engine::Shared<engine::Sprite>> ActorAvatarDict;

  // The match.
  bool IsSparing = true;  // practice before the match begins, in which hits do no damage
  ActorRef CurrentCharacter;
  net::MatchTimeState TimeState = net::MatchTimeState::Waiting;
  engine::Shared<net::Position> NextCirclePosition;
  float NextCircleScale = 0;
  net::EnterMode PlayerState = net::EnterMode::Player;
  int32_t CurrentObserverId = 0;  // the player whom a spectator watches
  std::vector<int32_t> WeaponList;
  OrderedMap<int32_t, engine::Shared<net::UserFullDetail>> UserDetailDict;
  OrderedMap<int32_t, ActorRef> ActorDict;    // players' characters by user id
  OrderedMap<int32_t, ActorRef> MonsterDict;  // monsters, wards and summons by unique id
  std::vector<ActorRef> PartyMembers;
  std::vector<ActorRef> ActorOnIncapacitatedList;  // knocked down, and can be rescued
  InstanceDict ItemDict;
  InstanceDict RewardDict;
  InstanceDict EquipmentDict;
  InstanceDict VirtualCurrencyDict;
  InstanceDict ShopDict;

  // The battle server's connections.
  std::unordered_map<int32_t, int32_t> UniqueIdMapper;  // connection index to user id
  std::unordered_map<int32_t, net::SystemAddress> UserAddress;
  std::unordered_map<int32_t, std::unordered_set<int32_t>> SpectatorAddress;

  // Each setter also sets the contained records. With none, the user id becomes -1.
  const engine::Shared<net::UserFullDetail>& FullDetail() const { return m_FullDetail; }
  void SetFullDetail(engine::Shared<net::UserFullDetail> detail);
  const engine::Shared<net::UserDetail>& Detail() const { return m_Detail; }
  void SetDetail(engine::Shared<net::UserDetail> detail);
  int32_t UserId() const { return m_UserId; }
  void SetUserId(int32_t id) { m_UserId = id; }
  // The id of the account. For the observer of a match, UserId is that of the watched player.
  int32_t OwnUserId() const {
    return m_Current && m_Current->Data ? m_Current->Data->UserId : m_UserId;
  }
  // The present record becomes the previous one. If the new one has a list of friends, it replaces
  // the stored friends.
  const engine::Shared<net::UserFullData>& CurrentCharacterFullData() const { return m_Current; }
  void SetCurrentCharacterFullData(engine::Shared<net::UserFullData> data);
  const engine::Shared<net::UserFullData>& PreviousCharacterFullData() const { return m_Previous; }

  // Finds an actor by the id and type in a message. None for types other than characters and
  // monsters.
  ActorRef GetActorFromCache(int32_t id, int32_t type) const;
  template <class T>
  engine::Ref<T> GetActorFromCache(int32_t id, int32_t type) const {
    return GetActorFromCache(id, type).As<T>();
  }
  ActorRef GetUserActor(int32_t id) const {
    return GetActorFromCache(id, int32_t(net::eActorType::Character));
  }
  // Removes the data of the match. Login, friends and connections are kept.
  void ClearInGameInfo();

 private:
  engine::Shared<net::UserFullDetail> m_FullDetail;
  engine::Shared<net::UserDetail> m_Detail;
  int32_t m_UserId = 0;
  engine::Shared<net::UserFullData> m_Current;
  engine::Shared<net::UserFullData> m_Previous;
};

// The cache of the current application. None until the cache service has started.
inline engine::Ref<VornUserCache> UserCache() {
  return framework::ZarnCacheSystem::GetCacheMemory<VornUserCache>();
}

}  // namespace data
