#pragma once

#include <string>

#include "battle/actors/BattleTypes.h"
#include "engine/core/Event.h"
#include "engine/math/Color.h"

namespace battle {

struct EquipmentActivationInfo;
struct Hit;
class VornActorStatistics;

// A monster's new position or target position, for those who follow its movement.
struct MonsterMove {
  int32_t MonsterId = 0;
  int32_t Uid = 0;
  Vector3 Position;
  bool IsWarp = false;
  bool AlwaysActive = false;
  bool IsTargetting = false;
};

// The shots of a weapon that are left, and the time until the next one is loaded.
struct BulletBar {
  int32_t Shots = 0;
  float Loaded = 0;  // seconds that have passed towards the next shot
  float SecondsPerShot = 0;
};

// The events by which the match, the actor's body and the screens follow an actor.
struct ActorEvents {
  template <class... Args>
  using Event = engine::Event<Args...>;

  // ResetAllCallback removes the handlers of these events, for example when a monster returns to
  // its pool.
  Event<float> OnHitPoint;  // share of the maximum
  Event<bool> OnActorSelected;
  Event<const Hit&> OnTakeDamage;  // raised before the hit points change
  Event<int32_t> OnReceiveExperience;
  Event<float> OnExperience;  // progress to the next level, 0 to 1
  Event<uint8_t> OnLevelUp;
  Event<VornActorStatistics&> OnStatisticsCalculated;
  Event<ActorRef, bool> OnIncapacitated;
  Event<ActorRef, bool> OnInvisible;
  Event<> OnInvalidTarget;
  Event<ActorRef, ActorRef> OnDead;  // victim, and killer or none
  Event<int32_t> OnHitPointRegeneration;
  Event<int32_t> OnShowActorBulletBar;  // how many shots the weapon holds; 0 hides the bar
  Event<const BulletBar&> OnUpdateActorBulletBar;
  Event<ActorRef, bool> OnSilence;
  Event<ActorRef, bool> OnBlind;

  // ResetAllCallback keeps the handlers of these events.
  Event<> OnApplyDamage;  // a character was hurt; never raised on the server
  // State (0 used, 1 finished), button sequence, combo step.
  Event<uint8_t, int32_t, int32_t> OnUpdateComboSequence;
  Event<const MonsterMove&> OnMove;
  Event<> OnDoneActorLoaded;
  Event<const std::string&> OnLogCallback;  // one line for each hit, while the debug log is on
  Event<bool> OnHidingLook;                 // whether the body is to wear its hiding materials
  Event<engine::Color> OnMaterialColor;
  Event<const EquipmentActivationInfo&, float>
      OnActivateEquipment;  // equipment and duration of the skill
  Event<> OnClearActivationEquipment;
};

}  // namespace battle
