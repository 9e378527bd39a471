#pragma once

#include <optional>

#include "battle/skills/casting/SkillCast.h"
#include "battle/skills/casting/SkillVisuals.h"

namespace battle {
struct EffectInfo;
}

namespace presentation {

// The particles, sounds and camera shakes of skills. Skills of friends are marked in blue, and
// those of enemies in red.
class SkillParticles : public engine::Component, public battle::SkillVisuals {
 public:
  using Actor = battle::VornActorBase;
  using Asset = battle::VornSkillObject;
  using ShownEffect = battle::ShownEffect;
  using SkillCast = battle::SkillCast;

  void ReserveEffects(int32_t amount) override;
  void GetCastEffect(const SkillCast& cast, const engine::Vector3& endPosition) override;
  ShownEffect GetEffect(const SkillCast& cast, Actor& on) override;
  ShownEffect GetChargeEffect(Actor& caster, const Asset& asset) override;
  void GetHitEffect(Actor& target, Actor* caster, const Asset& asset) override;
  void DoCameraShake(const Asset& asset, const engine::Vector3& targetPosition, float skillRadius,
                     Actor* caster, Actor* target) override;
  ShownEffect ShowFlight(const SkillCast& cast, engine::Object& projectile,
                         const engine::Vector3& targetPosition) override;
  void ShowDestination(const SkillCast& cast, const engine::Vector3& position,
                       const engine::Vector3& direction) override;
  float DurationOf(const ShownEffect& shown) override;
  void End(const ShownEffect& shown) override;
  void FadeOut(const ShownEffect& shown, const engine::Vector3& position) override;

  void OnCreate() override { Plug(this); }

 private:
  // An effect that will start later.
  struct Order {
    const battle::EffectInfo& Info;
    SkillCast Cast;  // keeps the asset with the record alive
    battle::ActorLife On;
    std::optional<engine::Vector3> Position;  // if set, used instead of the actor's position
    bool Follows = false;
  };

  static void StartCharge(Actor& caster, const battle::EffectInfo& info, const ShownEffect& shown);
  ShownEffect SpawnEffect(Order order);
  void Release(const Order& order, const ShownEffect& shown, float speed);
  engine::Routine EndWithCastTime(battle::ActorLife caster, ShownEffect shown);
};

}  // namespace presentation
