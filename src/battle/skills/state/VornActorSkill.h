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

// An actor's skills. Each base class is one part of them with operations of its own; this class
// joins the parts and starts a use.
class VornActorSkill : public Cooldowns,
                       public Combos,
                       public Charging,
                       public LiveSkillObjects,
                       public Summons,
                       public EquipmentSkills {
 public:
  explicit VornActorSkill(VornActorBase& self);
  VornActorSkill(const VornActorSkill&) = delete;

  // Casts, drawing from the seed unless it is -1. The caller has tested readiness, and writes the
  // cooldown when OnSetCooldown tells it that the use counts. The target may be null.
  void UseSkill(VornActorBase* target, net::EquipmentSubType subType, int32_t skillId,
                int32_t level, const engine::Vector3& direction,
                const engine::Shared<net::ChargeRatio>& chargeRatio = nullptr, int32_t seed = -1);
  // Interrupts a cast time; the actor then stays busy for half a second.
  void StopCasting();
  bool IsCasting() const { return CastingTime != 0; }
  bool IsUsingSkill() const;
  float SwingBack() const { return m_SwingBack; }  // seconds that the last use keeps the actor busy
  const engine::Shared<data::Skill>& CurrentSkillData() const { return m_Current.Skill; }
  const engine::Shared<data::SkillLevel>& CurrentSkillLevelData() const { return m_Current.Level; }

  // Whether the skill has a charge. One that was never used has.
  bool CheckReadyUseSkill(int32_t skillId, const data::SkillLevel& level, bool isNormalAttack);
  float CalculateSkillCooldown(float cooldown, bool isNormalAttack) const;
  // Of all weapon skills, after the statistics have changed.
  void UpdateSkillCooldown();
  void UpdateSkillCooldown(int32_t skillId, float cooldown);
  void UpdateSkillAmmo(int32_t skillId, int32_t delta) { AddAmmo(skillId, delta); }
  // By button: all steps of a charge button share their cooldown and charges.
  void UpdateSkillCooldown(int32_t sequence, int32_t skillId, float cooldown);
  void UpdateSkillAmmo(int32_t sequence, int32_t skillId, int32_t delta);
  // Once a use counts: spends a charge and starts the cooldown.
  void SpendCharge(int32_t sequence, int32_t skillId, float cooldown, float additionalCooldown);
  // Appends the state of each button.
  void GetCurrentDataUseSkill(engine::List<engine::Shared<net::CurrentDataUseSkill>> result);

  // Puts the weapon's learnt skills on their buttons.
  void AddSkillCombo(int32_t weaponId);
  VornActorSkillAutoCast& ActorSkillAutoCast() { return m_ActorSkillAutoCast; }

  void Tick(float elapsed);
  // Ends every cast and projectile of the actor and forgets its skills: call it when the actor
  // leaves the match or goes back to its pool. Listeners stay.
  void Reset();
  uint32_t Life() const { return m_Life; }  // counts the resets
  void ResetAllCallback();

  static constexpr double LongAgo = -1000;
  double TimeLastUseSkill = LongAgo;  // game time
  float CastingTime = 0;              // seconds of the running cast time; 0 without one
  engine::RoutineHandle CastingRoutine;
  bool AbleToUseSkill = true;
  // Top-level effects that this use has activated: their children apply without a parent.
  std::vector<int32_t> ParentSkillEffectActivatedList;

  engine::Event<float> OnCasting;  // the own character's cast time; 0 when it is interrupted
  engine::Event<> OnSkillMissed;
  engine::Event<int32_t, int32_t> OnSkillInterrupt;       // actor id and type
  engine::Event<int32_t, int32_t, bool> OnSetSkillStack;  // skill id, charges, reloaded
  engine::Event<bool, float> OnSkillRevealChest;          // on or off, radius
  // These four belong to one use and are emptied by it.
  engine::Event<> OnSkillDone;
  engine::Callback<> OnSetCooldown;
  engine::Callback<uint8_t, bool> OnSetButtonFreeze;  // index of the button from 0, frozen
  engine::Callback<> OnUnSuccessUseSkill;
  // For the skill buttons; raised on clients only.
  engine::Event<int32_t, float> OnAddButtonCurrentCooldown;  // skill id or 0 for all, seconds
  engine::Event<bool> OnSetAllButtonDisable;

 private:
  SkillRows Resolve(net::EquipmentSubType subType, int32_t skillId, int32_t level);
  void ReleaseCharge(const net::ChargeRatio& ratio);
  void Commit(const engine::Vector3& direction);
  template <class Each>
  void ForEachSharingStep(int32_t sequence, int32_t skillId, Each each);

  VornActorBase& m_Self;
  VornActorSkillAutoCast m_ActorSkillAutoCast;
  SkillRows m_Current;
  float m_SwingBack = 0;
  uint32_t m_Life = 0;
};

}  // namespace battle
