/*
 * Rebuilds a character in place for the class of a new weapon. ChangeClass updates the user's
 * details and starts a load that reuses the actor, and the rest happens in two callbacks. OnLoaded
 * restores hiding, statistics and equipment, and OnBaked then brings animation and effects in
 * line. OnBaked reads the hiding flag that OnLoaded writes, so it has to run second.
 */
#include "battleground/ClassChange.h"

#include <utility>

#include "battle/actors/BattleTypes.h"
#include "battle/actors/BodyDresser.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorControl.h"
#include "battle/actors/VornActorSystem.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/skills/status/StatusVisuals.h"
#include "battleground/ActorEffects.h"
#include "data/cache/VornUserCache.h"
#include "data/catalogue/AnimationType.h"
#include "data/masterdata/DatabaseSystem.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "engine/core/Object.h"
#include "engine/reflect/Shared.h"
#include "framework/core/ZarnFramework.h"
#include "net/protocol/player/UserFullDetail.h"

namespace battleground {

using battle::CombatSystem;
using battle::StatusVisuals;
using data::AnimationType;

namespace {

void OnLoaded(battle::VornActorCharacter& actor, int32_t weaponId, bool wasHiding) {
  actor.ClearActivationEquipment();
  actor.Dynamic().IsHiding = wasHiding;
  actor.SetAdditionalBaseStatistic(actor.UserDetail->Inventory);
  actor.EquipEquipment(weaponId);
  actor.SetActive(true);
}

void OnBaked(battle::VornActorCharacter& actor) {
  // These flags are read when the body is ready, not when the change was requested, so a character
  // that went down or died during the load is shown that way.
  actor.AC->SetBoolean(AnimationType::OnBattle, CombatSystem::I().IsOnBattle);
  actor.AC->SetBoolean(AnimationType::Down, actor.GetIsIncapacitated());
  actor.AC->SetBoolean(AnimationType::Die, actor.GetIsDead());
  const bool isHiding = actor.Dynamic().IsHiding;
  actor.SetHiding(isHiding);
  // A hiding character gets no effect, since that would show where it is.
  if (!isHiding) PlayEffectOn(actor, "P_ChangeJob");
  StatusVisuals::Current().ReAttachStatusParticle(actor, true);
}

}  // namespace

void ChangeClass(battle::VornActorCharacter& actor, int32_t weaponId) {
  // The details in the user cache take precedence, and those held by the actor serve only if the
  // cache has none for this user.
  const auto* known = data::UserCache()->UserDetailDict.Find(actor.UID());
  const engine::Shared<net::UserFullDetail> detail = known ? *known : actor.UserDetail;
  detail->WeaponId = weaponId;
  detail->IsInvisibility = false;
  StatusVisuals::Current().SetReturnWhenParentIsInactive(actor, false);

  battle::ActorLoad load;
  load.Group = actor.UID();
  load.Appearance = detail->UserAppearance;
  load.ReuseBase = &actor;
  // The hiding flag is captured before the load starts, so that OnLoaded can put it back whatever
  // the load does to it. The character itself is taken from the argument, not captured.
  load.OnLoaded = [weaponId, wasHiding = actor.Dynamic().IsHiding](battle::ActorRef loaded) {
    OnLoaded(*loaded->AsCharacter(), weaponId, wasHiding);
  };
  load.OnBaked = [](battle::ActorRef baked) { OnBaked(*baked->AsCharacter()); };
  framework::ZarnFramework::GetSystem<battle::VornActorSystem>()->LoadActorFromWeaponId(
      detail, actor.CharacterType, weaponId, std::move(load));
}

// Expects a weapon whose CharacterClassId has a row in the master data.
int CartSlotsOf(const data::Equipment& weapon) {
  return framework::ZarnFramework::GetSystem<data::DatabaseSystem>()
      ->GetMasterData<data::CharacterClass>(weapon.CharacterClassId)
      ->MaxCartSlot;
}

}  // namespace battleground
