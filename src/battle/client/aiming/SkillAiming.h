#pragma once

#include <optional>

#include "battle/client/aiming/Aim.h"
#include "battle/client/aiming/AimRequests.h"
#include "battle/client/aiming/Targeting.h"
#include "framework/core/ZarnBaseSystem.h"

namespace battle::client {

// Turns gestures on the skill buttons into uses of skills: pressing aims, dragging changes the aim,
// releasing uses the skill. CombatSystem forwards the gestures, and PlayerCombat explains them.
class SkillAiming : public framework::ZarnBaseSystem {
 public:
  void Init(Shared<framework::ZarnBaseConfig> config) override;
  void OnUpdate() override;

  const Aim& CurrentAim() const { return m_Aim; }
  const AimShapes& Shapes() const { return m_Shapes; }
  Targeting& Targets() { return m_Targeting; }

  // Turns a new aim towards an actor. None leaves the aim as it is.
  void AimAt(ActorRef target);

 private:
  // The arrow of a charged skill gets longer while its button is held.
  struct Growth {
    float From = 0;
    float Elapsed = 0;
  };

  void OnSkillStart(int index, int comboSequence, bool isAutoChanged,
                    engine::Vector2 targetPosition);
  void OnSkillDrag(int index, int comboSequence, engine::Vector2 targetPosition);
  void OnSkillUse(int index, int comboSequence, CharacterRef caster);
  void OnSkillCancel(int index);
  void OnSkillEnterCancel(bool isCancelling) { m_Shapes.IsCancelling = isCancelling; }
  void OnCancelCurrentAimSkill();
  void InterruptAim();
  void ResetAimSkill();
  void SetActiveCombatSystemUI(bool isActived, bool isUnTarget);
  void UpdateCombatControllerAfterUseSkill(const net::SkillCommandBroadcast& use);

  // False if the button has no skill that the character may use now.
  bool TakeSkill(VornActorCharacter& character, int sequence, int comboSequence);
  void PointAtStart(VornActorCharacter& character, engine::Vector2 pull);
  // Until the button is dragged, the aim points at its target in every frame, or at another one if
  // that has got out of reach.
  void FollowTarget(VornActorCharacter& character);
  void GrowCharge();
  bool IsAimed(int index) const;
  void EndAim();
  void OnUseInterrupted(int index);
  void Reset();

  Aim m_Aim;
  AimShapes m_Shapes;
  std::optional<Growth> m_Growth;
  Targeting m_Targeting;
  AimRequests m_Requests;
};

}  // namespace battle::client
