#pragma once

#include <cstdint>
#include <vector>

#include "battle/skills/state/Charging.h"
#include "battle/skills/state/Combos.h"
#include "battle/skills/state/Cooldowns.h"
#include "battle/skills/state/EquipmentSkills.h"
#include "battle/skills/state/LiveSkillObjects.h"
#include "battle/skills/state/Summons.h"
#include "battle/skills/state/VornActorSkillAutoCast.h"
#include "engine/core/Callback.h"
#include "engine/core/Event.h"

namespace net {
struct ChargeRatio;
}

namespace battle {

// An actor's skills. Each base class handles one aspect. This class combines them and starts the
// use of a skill.
class VornActorSkill : public Cooldowns,
                       public Combos,
                       public Charging,
                       public LiveSkillObjects,
                       public Summons,
                       public EquipmentSkills {
 public:
  explicit VornActorSkill(VornActorBase& self);
  VornActorSkill(const VornActorSkill&) = delete;

  // Starts a cast. Its random numbers come from the seed, unless that is -1. The caller must have
  // checked that the skill is ready, and must start the cooldown in its handler of OnSetCooldown.
  // The target may be null.
  void UseSkill(VornActorBase* target, net::EquipmentSubType subType, int32_t skillId,
                int32_t level, const engine::Vector3& direction,
                const engine::Shared<net::ChargeRatio>& chargeRatio = nullptr, int32_t seed = -1);
  // Interrupts a cast time. The actor then stays busy for half a second.
  void StopCasting();
  bool IsCasting() const { return CastingTime != 0; }
  bool IsUsingSkill() const;
  const engine::Shared<data::Skill>& CurrentSkillData() const { return m_Current.Skill; }
  const engine::Shared<data::SkillLevel>& CurrentSkillLevelData() const { return m_Current.Level; }

  // Whether the skill has a charge. A skill that was never used has one.
  bool CheckReadyUseSkill(int32_t skillId, const data::SkillLevel& level, bool isNormalAttack);
  float CalculateSkillCooldown(float cooldown, bool isNormalAttack) const;
  // Updates the cooldowns of all weapon skills, after the statistics have changed.
  void UpdateSkillCooldown();
  void UpdateSkillCooldown(int32_t skillId, float cooldown) { SetCooldown(skillId, cooldown); }
  void UpdateSkillAmmo(int32_t skillId, int32_t delta) { AddAmmo(skillId, delta); }
  // All steps of a charge button share their cooldown and charges, so the button is needed too.
  void UpdateSkillCooldown(int32_t sequence, int32_t skillId, float cooldown);
  void UpdateSkillAmmo(int32_t sequence, int32_t skillId, int32_t delta);
  // Spends a charge and starts the cooldown. Call it when the use takes effect.
  void SpendCharge(int32_t sequence, int32_t skillId, float cooldown, float additionalCooldown);
  // Appends the state of every button.
  void GetCurrentDataUseSkill(engine::List<engine::Shared<net::CurrentDataUseSkill>> result);

  // Assigns the learned skills of the weapon to their buttons.
  void AddSkillCombo(int32_t weaponId);
  VornActorSkillAutoCast& ActorSkillAutoCast() { return m_ActorSkillAutoCast; }

  void Tick(float elapsed);
  // Ends all casts and projectiles of the actor and removes its skills. Call it when the actor
  // leaves the match or returns to its pool. Listeners are kept.
  void Reset();
  uint32_t Life() const { return m_Life; }  // number of resets so far
  void ResetAllCallback();

  static constexpr double LongAgo = -1000;
  double TimeLastUseSkill = LongAgo;  // game time
  float CastingTime = 0;              // seconds of the running cast time; 0 without one
  uint8_t CastingButton = 0;          // index of the button that is frozen meanwhile
  engine::RoutineHandle CastingRoutine;
  bool AbleToUseSkill = true;
  // The top-level effects that this use has activated. Their child effects can then apply too.
  std::vector<int32_t> ParentSkillEffectActivatedList;

  engine::Event<float> OnCasting;  // the local character's cast time; 0 when it is interrupted
  engine::Event<> OnSkillMissed;
  engine::Event<int32_t, int32_t> OnSkillInterrupt;       // actor id and type
  engine::Event<int32_t, int32_t, bool> OnSetSkillStack;  // skill id, charges, reloaded
  engine::Event<bool, float> OnSkillRevealChest;          // on or off, radius
  // These four are for a single use. Their handlers are removed when it ends.
  engine::Event<> OnSkillDone;
  engine::Callback<> OnSetCooldown;
  engine::Callback<uint8_t, bool> OnSetButtonFreeze;  // index of the button from 0, frozen
  engine::Callback<> OnUnSuccessUseSkill;
  engine::Event<bool> OnSetAllButtonDisable;  // for the skill buttons; raised only on clients

 private:
  SkillRows Resolve(net::EquipmentSubType subType, int32_t skillId, int32_t level);
  void ReleaseCharge(const net::ChargeRatio& ratio);
  void Commit(const engine::Vector3& direction);
  template <class Each>
  void ForEachSharingStep(int32_t sequence, int32_t skillId, Each each);

  VornActorBase& m_Self;
  VornActorSkillAutoCast m_ActorSkillAutoCast;
  SkillRows m_Current;
  float m_SwingBack = 0;  // seconds that the last use keeps the actor busy
  uint32_t m_Life = 0;
};

}  // namespace battle
