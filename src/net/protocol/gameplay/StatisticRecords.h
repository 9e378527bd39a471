/*
 * Models a player's statistics as a tree: an action has targets, and each target has counted
 * objects. An action either carries a plain Value or leaves it at -1 and puts its counts in
 * TargetStats. Use the Create functions to build the tree, because they turn zero amounts into
 * null instead of empty records.
 */
#pragma once

#include "net/transport/Message.h"

namespace net {

// None is -1, so PlayGame is 0 and the rest count up from there. UserActionStat sends the name, so
// respelling an entry changes the message.
ENUM(StatActionKey, int32_t, None = -1, PlayGame, EndGameRank, EndGameGrade, DieFirst, KilledBy,
     EndGameClass, JobChange, Defeat, AssistToDefeat, HealCount, HealAmount, Buff, Debuff, Revive,
     InGameLevelUp, UseInGeme, OpenRewardInGame, CollectReward, BuyInGame, SellInGame,
     GetCurrencyInGame, ObtainCurrency, ObtainCraftingMaterial, ObtainFragmentMaterial, Like,
     GetLike, QuickMessage, Emote, Emoticon, BuyOutgame, OpenLootBox, PassTutorial, CompleteStory,
     CompleteAllStoryQuests, LeaderboardRank, AccountLevel, CreateGuild, JoinGuild, Friend, Gift,
     EquipHairStyle, EquipFashionItem, EquipCard, TakePhoto, Login, Quest, Point, GetInGame,
     ObtainCard, DisenchantCard, Craft);
ENUM(StatTargetKey, int32_t, None = -1, Player, Monster, Equipment, Item, Reward, VirtualCurrency,
     QuickChatMessage);
// Says how to read KeyValue in the objects of a target: as an id or as a class.
ENUM(StatObjectKey, int32_t, None = -1, Id, Class);

// The id or the class of an object, and a count.
struct UserObjectStat : ZarnIUdpRakNetMessage {
  int32_t KeyValue = 0;
  int32_t Value = 0;
  FIELDS(KeyValue, Value)

  UserObjectStat() = default;
  // Lets Shared::New build an entry from a dictionary pair in one step.
  UserObjectStat(int32_t keyValue, int32_t value) : KeyValue(keyValue), Value(value) {}
};

// The targets of an action.
struct UserTargetStat : ZarnIUdpRakNetMessage {
  StatTargetKey TargetKey = StatTargetKey::None;
  StatObjectKey ObjectKey = StatObjectKey::None;
  List<Shared<UserObjectStat>> ObjectStats;
  // Both keys use NameOrEmpty, while the action's key uses Name, so the two encodings are not
  // interchangeable.
  FIELDS(AS(Wire::NameOrEmpty, TargetKey), AS(Wire::NameOrEmpty, ObjectKey), ObjectStats)

  // None if there is nothing to count.
  static Shared<UserTargetStat> Create(StatTargetKey targetKey, StatObjectKey objectKey,
                                       const Dict<int32_t, int32_t>& counts);
  // With two numbers the first is the object and the second the amount. With one number, as in the
  // next overload, it is the amount.
  static Shared<UserTargetStat> Create(StatTargetKey targetKey, StatObjectKey objectKey,
                                       int32_t objectKeyValue, int32_t amount);
  static Shared<UserTargetStat> Create(StatTargetKey targetKey, StatObjectKey objectKey,
                                       int32_t amount);
};

// One counted action of a player's match.
struct UserActionStat : ZarnIUdpRakNetMessage {
  StatActionKey ActionKey = StatActionKey::None;
  // -1 marks an action that is counted through its targets, which keeps it apart from a real
  // count.
  int32_t Value = -1;
  List<Shared<UserTargetStat>> TargetStats;
  FIELDS(AS(Wire::Name, ActionKey), Value, TargetStats)

  UserActionStat() = default;
  // Explicit, so that a bare action key does not silently turn into a record.
  explicit UserActionStat(StatActionKey actionKey, int32_t value = -1)
      : ActionKey(actionKey), Value(value) {}
  // Takes the result of UserTargetStat::Create as it is: null changes nothing.
  void AddIfNotNull(const Shared<UserTargetStat>& target);

  // None if there is nothing to count.
  static Shared<UserActionStat> Create(StatActionKey actionKey,
                                       const Shared<UserTargetStat>& target);
  static Shared<UserActionStat> Create(StatActionKey actionKey, int32_t value);
};

}  // namespace net
