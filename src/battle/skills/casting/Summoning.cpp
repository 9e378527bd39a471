/*
 * Turns the summon effect of a level into monsters. Summon finds the effect, lets MakeRoom thin
 * out the caster's summons and work out how many to create, then hands the order to the current
 * SummonHost. The returned ids are recorded on the caster under the effect's id, and MakeRoom
 * counts those records at the next cast.
 */
#include "battle/skills/casting/Summoning.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/skills/casting/SummonHost.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/data/VornSkillObject.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/world/spawns/VornSpawnerSystem.h"

namespace battle {
namespace {

Shared<data::SkillEffect> SummonEffectOf(const data::SkillLevel& level) {
  for (const Shared<data::SkillEffect>& skillEffect : level.SkillEffects) {
    const Shared<data::Effect> effect = VornSkillManager::GetEffectData(skillEffect->EffectId);
    if (effect && effect->Key == data::EffectKey::Summon) return skillEffect;
  }
  return nullptr;
}

bool CanBeBuilt(int32_t monsterId) {
  const Shared<data::CharacterMonster> row = VornSpawnerSystem::LoadMonster(monsterId);
  return row && !row->AssetPath.empty() && row->AssetPath != "/";
}

// Removes summons if there are too many, and returns how many new ones to create.
int32_t MakeRoom(Summons& summons, const data::SkillEffect& effect) {
  const auto limit = int32_t(effect.EffectValue);
  if (effect.RefAttribute != data::RefAttribute::MaxSummon) {
    // At most one summon goes for the one that comes: with a limit of 3 and 3 present, the entry
    // at index 0 is removed and the count returns to 3.
    if (limit != -1 && summons.GetCurrentSummonCount(effect.Id) >= limit)
      summons.RemoveSummon(effect.Id, 0);
    return 1;
  }
  // Runs backwards so that removing an entry does not shift those still to be checked.
  for (int32_t i = summons.GetCurrentSummonCount(effect.Id) - 1; i >= 0; --i) {
    const MonsterRef monster = FindMonster(summons.SummonDict.At(effect.Id).SummonUids[i]);
    if (monster && monster->GetIsDead()) summons.RemoveSummon(effect.Id, i);
  }
  // With a limit of 5 and 2 summons left, 3 are created. The result can be zero or negative, which
  // the caller treats as nothing to do.
  return (limit == -1 ? 1 : limit) - summons.GetCurrentSummonCount(effect.Id);
}

}  // namespace

void Summon(const SkillCast& cast, VornActorBase& caster, const Vector3& position,
            const Vector3& direction) {
  const Shared<data::SkillEffect> effect = SummonEffectOf(*cast.Level);
  if (!effect || !CanBeBuilt(int32_t(effect->RefValue))) {
    VornSkillManager::ReportOnce("Skill " + std::to_string(cast.Skill->Id) +
                                 " has no monster to summon");
    // Leaves before MakeRoom, so a skill without a usable monster does not cost the caster an
    // existing summon.
    return;
  }
  const int32_t count = MakeRoom(caster.ActorSkill(), *effect);
  if (count < 1) return;
  const ProjectileInfo& info = cast.Asset->Projectile;
  const SummonOrder order{
      .Caster = caster,
      .MonsterId = int32_t(effect->RefValue),
      .Count = count,
      .Position = {position.x, 0, position.z},
      .Direction = direction,
      .Rotation =
          info.FreezeRotation ? 0 : engine::Atan2(direction.x, direction.z) * engine::Rad2Deg,
      .IsRandom = info.IsRandomTargetPosition,
      .IsUseOwnerStatistic = info.UseCasterStatistic,
      .ForceUseSkillLevel = info.UseCasterSkillLevel ? cast.Level->Level : 0,
      .PartyId = caster.PartyId(),
      .Duration = effect->Duration};
  for (const int32_t uid : SummonHost::Current().Summon(order)) {
    caster.ActorSkill().AddSummon(effect->Id, uid);
  }
}

}  // namespace battle
