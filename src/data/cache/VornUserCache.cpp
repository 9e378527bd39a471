/*
 * Keeps the user's nested records in step, finds actors and clears a match's data.
 */
#include "data/cache/VornUserCache.h"

#include "engine/reflect/Describe.h"

namespace data {

REGISTER_CLASS(VornUserCache, "Zarn.Vorn.Cache.VornUserCache");

// Passing none also clears the detail and sets the user id to -1.
void VornUserCache::SetFullDetail(engine::Shared<net::UserFullDetail> detail) {
  m_FullDetail = std::move(detail);
  SetDetail(m_FullDetail ? m_FullDetail->Data : nullptr);
}

void VornUserCache::SetDetail(engine::Shared<net::UserDetail> detail) {
  m_Detail = std::move(detail);
  m_UserId = m_Detail ? m_Detail->UserId : -1;
}

void VornUserCache::SetCurrentCharacterFullData(engine::Shared<net::UserFullData> data) {
  // An absent list keeps the stored friends, while an empty one removes them all. The record
  // itself must not be null.
  if (data->Data && data->Data->UserFriendsList) {
    FriendDict.Clear();
    for (const engine::Shared<net::UserFriend>& mate : data->Data->UserFriendsList) {
      if (mate) FriendDict.Set(mate->UserId, mate);
    }
  }
  // Comes last, because the move empties the parameter that the loop reads. The older previous
  // record is dropped.
  m_Previous = std::exchange(m_Current, std::move(data));
}

ActorRef VornUserCache::GetActorFromCache(int32_t id, int32_t type) const {
  const ActorRef* found = type == int32_t(net::eActorType::Monster)     ? MonsterDict.Find(id)
                          : type == int32_t(net::eActorType::Character) ? ActorDict.Find(id)
                                                                        : nullptr;
  // An unknown id and an unsupported type both give none.
  return found ? *found : nullptr;
}

void VornUserCache::ClearInGameInfo() {
  // Back to practice, the state before a match begins.
  IsSparing = true;
  UserDetailDict.Clear();
  ActorDict.Clear();
  MonsterDict.Clear();
  PartyMembers.clear();
  ActorOnIncapacitatedList.clear();
  CurrentCharacter = nullptr;
  WeaponList.clear();
  for (InstanceDict* things :
       {&ItemDict, &RewardDict, &EquipmentDict, &VirtualCurrencyDict, &ShopDict}) {
    things->Clear();
  }
  NextCirclePosition = nullptr;
}

}  // namespace data
