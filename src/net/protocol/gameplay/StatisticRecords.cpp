/*
 * Builds the counted statistics of a match from the inside out: counts become a UserTargetStat,
 * and that goes into a UserActionStat. Nothing to count gives a null result at each level, so
 * callers can pass results on without testing them, but must expect null at the end.
 */
#include "net/protocol/gameplay/StatisticRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(UserObjectStat);
REGISTER_RECORD(UserTargetStat);
REGISTER_RECORD(UserActionStat);

Shared<UserTargetStat> UserTargetStat::Create(StatTargetKey targetKey, StatObjectKey objectKey,
                                              const Dict<int32_t, int32_t>& counts) {
  // Only a missing or empty dictionary gives null. A single entry with count 0 is kept.
  if (counts.IsNoneOrEmpty()) return nullptr;
  auto stat = Shared<UserTargetStat>::New();
  stat->TargetKey = targetKey;
  stat->ObjectKey = objectKey;
  stat->ObjectStats = List<Shared<UserObjectStat>>::New();
  for (const auto& [key, count] : counts) {
    stat->ObjectStats.Add(Shared<UserObjectStat>::New(key, count));
  }
  return stat;
}

Shared<UserTargetStat> UserTargetStat::Create(StatTargetKey targetKey, StatObjectKey objectKey,
                                              int32_t objectKeyValue, int32_t amount) {
  if (amount == 0) return nullptr;
  // Wraps the one pair in a dictionary, so that the overload above does the building.
  return Create(targetKey, objectKey, Dict<int32_t, int32_t>{{objectKeyValue, amount}});
}

Shared<UserTargetStat> UserTargetStat::Create(StatTargetKey targetKey, StatObjectKey objectKey,
                                              int32_t amount) {
  // The key -1 stands for no particular object: an amount of 5 gives one entry with KeyValue -1
  // and Value 5.
  return Create(targetKey, objectKey, -1, amount);
}

void UserActionStat::AddIfNotNull(const Shared<UserTargetStat>& target) {
  if (!target) return;
  // The list is made with the first target, so an action without targets keeps none.
  if (!TargetStats) TargetStats = List<Shared<UserTargetStat>>::New();
  TargetStats.Add(target);
}

Shared<UserActionStat> UserActionStat::Create(StatActionKey actionKey,
                                              const Shared<UserTargetStat>& target) {
  // Without a first target there is no record to add others to, even if a later one would have
  // counts.
  if (!target) return nullptr;
  // Value keeps the constructor's default of -1, since the counts are in the targets.
  auto stat = Shared<UserActionStat>::New(actionKey);
  stat->AddIfNotNull(target);
  return stat;
}

Shared<UserActionStat> UserActionStat::Create(StatActionKey actionKey, int32_t value) {
  // Only 0 counts as nothing. Other values, negative ones included, make a record without targets.
  return value == 0 ? nullptr : Shared<UserActionStat>::New(actionKey, value);
}

}  // namespace net
