/*
 * Turns a death or knock-down into a kill-feed record, statistics, triggered skills and
 * experience. On the server, PerformDead reads what it needs from the victim, applies the death,
 * triggers the killer's skills and then sends the record it built beforehand. Elsewhere it only
 * applies the death. Tallies and shared experience go through DistributeKillAndExperience, which
 * PerformDead does not call itself.
 */
#include "battle/actors/combat/KillCredit.h"

#include "battle/actors/ObjectManager.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/actors/combat/Experience.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/skills/state/VornActorSkill.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace battle {
namespace {

using Cause = net::ZarnExtendedDeadByEnvironment;
using data::CharacterMonsterType;

// The actor must be a character, because its record is dereferenced without a check. The tally
// functions below rely on a victim that is not a monster being one.
int32_t WeaponOf(VornActorBase& character) {
  return character.AsCharacter()->UserDetail->WeaponId;
}

// An actor in the kill feed: a character with the data of its record, a monster with those of its
// row.
struct Named {
  int32_t Class = -1;
  std::string Name;
  net::CharacterGender Gender = net::CharacterGender::None;
  net::eActorType Type = net::eActorType::None;
  int32_t Id = -1;
};

// Without an actor the defaults stand, so the id is -1 and the type None. A monster has only its
// type and ActorID(), and keeps class -1 and an empty name.
Named NameOf(ActorRef actor) {
  if (!actor) return {};
  if (!actor->IsCharacter()) return {.Type = actor->Kind(), .Id = actor->ActorID()};
  const net::UserDetail& user = *actor->AsCharacter()->UserDetail->Data;
  return {WeaponOf(*actor), user.UserName, net::CharacterGender(user.GenderId), actor->Kind(),
          user.UserId};
}

net::KillBroadcast Announcement(ActorRef victim, ActorRef killer, net::ZarnActionType action,
                                Cause cause) {
  net::KillBroadcast record;
  const Named fallen = NameOf(victim);
  record.VictimClass = fallen.Class;
  record.VictimName = fallen.Name;
  record.VictimGender = fallen.Gender;
  record.VictimType = fallen.Type;
  record.VictimId = fallen.Id;
  const Named winner = NameOf(killer);
  record.KillerClass = winner.Class;
  record.KillerName = winner.Name;
  record.KillerGender = winner.Gender;
  record.KillerType = winner.Type;
  record.KillerId = winner.Id;
  // A killer takes precedence over the environment: with one, the record says None whatever cause
  // was passed in.
  record.ExtendedDeadByEnvironment = killer ? Cause::None : cause;
  record.ActionType = action;
  return record;
}

bool IsMonsterOfType(VornActorBase& actor, CharacterMonsterType type) {
  return actor.IsMonster() && actor.AsMonster()->MonsterType == type;
}

// KillerType is set on the victim, while the Boss count goes up on the killer. A character killed
// by a monster changes neither.
void NoteKiller(VornActorBase& victim, ActorRef killer, Cause cause) {
  if (!killer) {
    if (victim.IsCharacter() && cause == Cause::AreaZone) victim.Dynamic().KillerType = 0;
  } else if (killer->IsCharacter() && victim.IsCharacter()) {
    victim.Dynamic().KillerType = int32_t(InventoryHelper::GetWeaponClassType(WeaponOf(*killer)));
  } else if (killer->IsCharacter() && (IsMonsterOfType(victim, CharacterMonsterType::Boss) ||
                                       IsMonsterOfType(victim, CharacterMonsterType::MiniBoss))) {
    ++killer->Dynamic().Boss;
  }
}

// Takes the victim's type instead of the victim, because it runs after the death, when the victim
// may already be gone.
void FireKillSkills(VornActorBase& killer, net::eActorType victimType) {
  using Condition = data::SkillConditionType;
  const data::RefAttribute versus = ObjectManager::GetPlayerVersusType(killer.Kind(), victimType);
  killer.ActorSkill().ActorSkillAutoCast().TriggerSkill(
      versus == data::RefAttribute::PVP   ? Condition::KillPVP
      : versus == data::RefAttribute::PVE ? Condition::KillPVE
                                          : Condition::None);
}

// Monsters are tallied by ActorID(), characters by UID() and by the weapon they carried.
void CountKill(DynamicStatistics& killer, VornActorBase& victim) {
  if (victim.IsMonster()) {
    ++killer.PveKillAmount[victim.ActorID()];
    return;
  }
  ++killer.Kill;
  killer.PvpKillAmount[victim.UID()] = 1;
  ++killer.PvpClassKillAmount[WeaponOf(victim)];
}

void CountAssist(DynamicStatistics& mate, VornActorBase& victim) {
  if (victim.IsMonster()) {
    ++mate.PveAssistAmount[victim.ActorID()];
    return;
  }
  ++mate.Assist;
  ++mate.PvpAssistAmount[victim.UID()];
  ++mate.PvpClassAssistAmount[WeaponOf(victim)];
}

}  // namespace

void KillCredit::PerformDead(ActorRef victim, ActorRef killer, Cause cause) {
  if (!victim) return;
  if (!framework::IsServer()) return victim->ApplyDead(killer);
  // This must come first, because the handlers of the death calculate results and may remove the
  // victim.
  NoteKiller(*victim, killer, cause);
  const net::eActorType victimType = victim->Kind();
  // A MiniBoss raises the killer's Boss count in NoteKiller but is not announced; among monsters
  // only a Boss killed by a character is.
  const bool isNews =
      victim->IsCharacter() ||
      (killer && killer->IsCharacter() && IsMonsterOfType(*victim, CharacterMonsterType::Boss));
  // With neither killer nor cause, the record says BleedOut. With a killer, Announcement drops
  // that substitute again.
  const net::KillBroadcast announcement = Announcement(
      victim, killer, net::ZarnActionType::Dead, cause == Cause::None ? Cause::BleedOut : cause);
  victim->ApplyDead(killer);
  if (killer) FireKillSkills(*killer, victimType);
  if (isNews) m_Events.OnKill(announcement);
}

void KillCredit::PerformBeatdown(ActorRef victim, ActorRef killer, Cause cause) {
  if (!framework::IsServer()) return;
  // Without a killer, only the two area causes are announced; a knock-down from another cause
  // passes silently.
  if (killer || cause == Cause::AreaEffect || cause == Cause::AreaZone) {
    m_Events.OnKill(Announcement(victim, killer, net::ZarnActionType::Beatdown, cause));
  }
}

void KillCredit::DistributeKillAndExperience(ActorRef victim, ActorRef killer) {
  if (!victim || !killer || !killer->IsCharacter()) return;
  const std::vector<CharacterRef> members = Experience::Participants(*killer);
  // Without participants there is neither experience nor a tally, not even the killer's own kill.
  if (members.empty()) return;
  m_Experience.Share(*killer, members, victim->Exp,
                     ObjectManager::GetPlayerVersusType(killer->Kind(), victim->Kind()));
  CountKill(killer->Dynamic(), *victim);
  for (const CharacterRef& member : members) {
    // The killer already has the kill, so three participants including the killer make one kill
    // and two assists.
    if (member.Get() != killer.Get()) CountAssist(member->Dynamic(), *victim);
  }
}

}  // namespace battle
