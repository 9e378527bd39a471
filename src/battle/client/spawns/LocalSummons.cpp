/*
 * Hands out a uid for each ordered summon and finishes the monster in a callback once it is built.
 * In between, the uid waits in m_Expected. Dismiss can take it out, and the callback then discards
 * the monster instead of passing it to SetUp. SetUp attaches OnSummonDead, which clears the
 * summon's records when it dies.
 */
#include "battle/client/spawns/LocalSummons.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/actors/monsters/MonsterBehaviour.h"
#include "battle/actors/monsters/SkillActions.h"
#include "battle/client/spawns/VornMonsterManager.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/world/spawns/VornSpawnerSystem.h"
#include "data/cache/VornUserCache.h"
#include "framework/core/ZarnFramework.h"

namespace battle::client {
namespace {

// AggressiveType counts for wards only: a passive monster of another type still gets "Aggressive".
const char* BehaviourOf(const data::CharacterMonster& row) {
  if (row.Type != data::CharacterMonsterType::Ward) return "Aggressive";
  return row.AggressiveType == data::CharacterMonsterAggressiveType::Passive ? "WardPassive"
                                                                             : "WardAggressive";
}

void UseSkill(const MonsterSkillUse& use) {
  const MonsterRef summon = FindMonster(use.MonsterId);
  const ActorRef target = FindActor(use.TargetId, use.TargetType);
  const Shared<data::Skill> skill = VornSkillManager::GetSkillData(use.SkillId);
  // The ids are resolved at the moment of use, and the use is dropped if either actor has gone by
  // then.
  if (!summon || !target) return;
  const auto level = skill->GetSkillLevelData(use.SkillLevel);
  summon->ActorSkill().UseSkill(target.Get(), net::EquipmentSubType::Weapon, use.SkillId,
                                use.SkillLevel, AimAt(*summon, *target, *skill, *level));
}

}  // namespace

std::vector<int32_t> LocalSummons::Summon(const SummonOrder& order) {
  std::vector<int32_t> uids;
  while (int32_t(uids.size()) < order.Count) {
    const int32_t uid =
        framework::ZarnFramework::GetSystem<VornSpawnerSystem>()->InstanceUniqueID();
    uids.push_back(uid);
    // Registered before the spawn call, so that the callback finds the uid even if it runs at
    // once.
    m_Expected.insert(uid);
    const auto whenBuilt = [self = Ref(this), caster = ActorRef(&order.Caster), order,
                            uid](VornActorMonster& monster) {
      // The erase both tests the order and uses it up: 0 means that Dismiss came first. The caster
      // is tested because SetUp takes its address from the copied order.
      if (self && self->m_Expected.erase(uid) != 0 && caster)
        return self->SetUp(monster, uid, order);
      // MonsterQueue enters a monster in MonsterDict before it runs the callback, so a discarded
      // one has to be taken out again.
      data::UserCache()->MonsterDict.Remove(uid);
      monster.Return(false, 0);
    };
    VornSpawnManager::I().SpawnMonster(order.MonsterId, uid, whenBuilt, order.Caster.UID(),
                                       order.Caster.ActorType(), false);
  }
  return uids;
}

void LocalSummons::SetUp(VornActorMonster& monster, int32_t uid, const SummonOrder& order) {
  monster.SetMonsterBehavior(
      GetMonsterBehaviour(BehaviourOf(*VornSpawnerSystem::LoadMonster(order.MonsterId)), true));
  monster.OnDead.Add(this, &LocalSummons::OnSummonDead);
  monster.SetUseSkillCallback(&UseSkill);
  monster.SetAssistActor(&order.Caster);
  monster.IsUseAssistActorStatistic = order.IsUseOwnerStatistic;
  monster.ForceUseSkillLevel = order.ForceUseSkillLevel;
  monster.MonsterDetail->MonsterPartyId = order.PartyId;
  const net::Position position(order.Position);
  const net::Position direction(order.Direction);
  VornMonsterManager::I().InitializeMonster(uid, position, &direction, &position, -1, monster);
  monster.SetDuration(order.Duration);
  // Comes after behaviour, owner and position are set, so that the monster does not become active
  // half configured.
  monster.SetActive(true);
  data::UserCache()->MonsterDict.Set(uid, &monster);
}

// Covers both stages: a summon that is not built yet is struck off, and a built one dies without a
// killer.
void LocalSummons::Dismiss(int32_t uid) {
  m_Expected.erase(uid);
  if (const MonsterRef monster = FindMonster(uid)) monster->ApplyDead(nullptr);
}

void LocalSummons::OnSummonDead(ActorRef summon, ActorRef) {
  const int32_t uid = summon->UID();
  if (const ActorRef summoner = summon->AssistActor())
    summoner->ActorSkill().RemoveSummonBySummonId(uid);
  VornMonsterManager::I().RemoveMonseter(uid);
  data::UserCache()->MonsterDict.Remove(uid);
}

}  // namespace battle::client
