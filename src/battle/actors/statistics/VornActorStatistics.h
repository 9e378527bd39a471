#pragma once

#include <map>
#include <set>
#include <vector>

#include "battle/actors/BattleTypes.h"
#include "battle/actors/statistics/BonusStatisticData.h"
#include "battle/actors/statistics/DynamicStatistics.h"
#include "battle/actors/statistics/Recovery.h"
#include "battle/actors/statistics/StaticStatistics.h"

namespace data {
struct Equipment;
}
namespace net {
enum class EquipmentPart : int32_t;
}

namespace battle {

enum class UnTargetType { All, Single, AreaOfEffect };

// An actor's statistics and everything that they are calculated from: equipment, cards, running
// statuses and conditional bonuses.
class VornActorStatistics {
 public:
  StaticStatistics CurrentStaticStatistics;
  DynamicStatistics CurrentDynamicStatistics;
  bool IsSpar = true;  // hits are shown but do no harm
  std::map<net::EquipmentPart, Shared<data::Equipment>> CardDict;
  float OverDistance = 0;  // how far beyond the range of a skill targets are searched for
  int32_t KnockdownDamageValue = 0;
  std::set<int32_t> RescuerDict;  // user ids of those who are rescuing this actor

  explicit VornActorStatistics(VornActorBase& actor) : m_Self(actor), m_Recovery(actor) {}

  void Tick(float deltaTime);
  // Call it after changing anything that the numbers depend on.
  void CalculateStatistics();
  // Back to a sparring actor of level 1 without hit points. Equipment and cards stay.
  void Reset(bool recalculate);
  // Also removes equipment, cards, bonuses and rescuers.
  void Clear();

  // Creates an empty block if the sub type has none.
  StaticStatistics& GetBaseStatistics(net::EquipmentSubType type);
  void SetBaseStatistics(net::EquipmentSubType type, const StaticStatistics& stat);
  void UnsetStatistics(net::EquipmentSubType type);
  // The effect of the running statuses in the last calculation.
  const StatisticsModifier& Modifier() const { return m_FinalModifier; }

  // From 0 to 1; 0 if there is no maximum.
  float HitPointRatio() const;
  bool OnRescue() const { return !RescuerDict.empty(); }
  bool IsRegenerating() const { return m_Recovery.IsRegenerating(); }

  // Replaces a bonus with the same tinker and statistic. The members that describe its state are
  // ignored.
  void AddBonusStatistic(BonusStatisticData bonus);
  void RemoveBonusStatistic(int32_t effectTinkerId, data::EffectKey effectKey);
  // The sum of the bonuses that apply at this moment, against this target or for this condition.
  float CheckBonusStatistic(data::EffectKey effectKey, ActorRef target, float mainStat);
  float CheckBonusStatistic(data::EffectKey effectKey, data::RefAttribute refAttribute,
                            float mainStat);

  void AddUnTarget(int32_t effectTinkerId, data::RefAttribute refAttribute);
  void RemoveUnTarget(int32_t effectTinkerId) { m_UnTargetDict.erase(effectTinkerId); }
  int32_t GetUnTargetCount() const { return int32_t(m_UnTargetDict.size()); }
  bool IsUnTarget(ActorRef caster, data::TargetType targetType) const;

 private:
  void GatherModifiers(StatisticsModifier& weaponModifier);
  StaticStatistics SumUp(const StatisticsModifier& weaponModifier);
  void ApplyCardEffect(StaticStatistics& sum) const;
  void ApplyBonusStatistic(StaticStatistics& sum);
  void TickBonuses();
  BonusStatisticData* FindBonus(int32_t effectTinkerId, data::EffectKey effectKey);
  float SumBonuses(data::EffectKey key, float mainStat, ActorRef target,
                   data::RefAttribute refAttribute);

  VornActorBase& m_Self;
  std::map<net::EquipmentSubType, StaticStatistics> m_BaseStatistics;
  StatisticsModifier m_FinalModifier;
  std::vector<BonusStatisticData> m_Bonuses;
  std::map<int32_t, UnTargetType> m_UnTargetDict;  // by status instance
  Recovery m_Recovery;
};

}  // namespace battle
