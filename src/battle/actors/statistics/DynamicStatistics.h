#pragma once

#include <cstdint>
#include <map>

#include "battle/actors/statistics/StaticStatistics.h"
#include "data/tables/SkillTables.h"
#include "net/protocol/inventory/SlotData.h"

namespace data {
enum class ZarnMessageType : int32_t;
}

namespace battle {

// An actor's current state, and the counts of what it has done in this match.
struct DynamicStatistics {
  using Tally = std::map<int32_t, int32_t>;

  int32_t HitPoint = 0;
  int32_t SpareHitPoint = 0;
  uint8_t Level = 1;
  int32_t ExperiencePoint = 0;  // within the level
  int32_t ExperienceNext = 1;

  bool IsIncapacitated = false;  // knocked down
  bool IsDead = false;
  bool IsHiding = false;
  bool IsInvisibility = false;
  bool IsVisible = true;  // whether the local player can see it
  bool IsStun = false;
  bool IsRegenOnMove = false;
  bool IsWarping = false;
  bool IsSilence = false;
  bool IsBlind = false;
  bool IsProvoked = false;
  bool DebugIgnoreZoneDamage = false;

  int32_t Kill = 0;
  int32_t Down = 0;
  int32_t Assist = 0;
  int32_t PvpDamage = 0;
  int32_t PveDamage = 0;
  int32_t DamageReceive = 0;
  int32_t HealDone = 0;
  int32_t Boss = 0;  // bosses and mini-bosses killed
  int32_t DebuffMonster = 0;
  int32_t ChampionBoxAmount = 0;
  float TimeSurvive = 0;
  float PlayTime = 0;
  int32_t FinishingPlace = -1;
  int32_t KillerType = -1;  // the killer's class; 0 for the safe zone

  // The key is the other player's id.
  Tally HealCount, HealAmount, ReviveAmount, PvpKillAmount, PvpAssistAmount;
  std::map<data::SkillType, Tally> SkillTypeAmount;
  // The key is the id of the monster's row.
  Tally PveKillAmount, PveAssistAmount;
  // The key is the weapon's id.
  Tally PvpClassKillAmount, PvpClassAssistAmount;
  std::map<int32_t, float> WeaponTimeAmount;
  // The key is the row of the box, item, currency or message.
  Tally ChestAmount, UseItemAmount, UseCurrencyAmount;
  Tally BuyItemAmount, SellItemAmount, BuyEquipmentAmount, SellEquipmentAmount;
  std::map<net::ItemGroupType, Tally> CollectAmount;
  std::map<data::ZarnMessageType, Tally> QuickChatMessageTypeAmount;

  // The money collected in this match.
  int32_t Gildo() const;
  // Resets everything except IsVisible and DebugIgnoreZoneDamage.
  void Reset();
  // Keeps the ratio of hit points when the maximum changes. Fills them up if there was no maximum
  // before.
  void ChangeStaticStatistics(const StaticStatistics& oldData, const StaticStatistics& newData);
};

}  // namespace battle
