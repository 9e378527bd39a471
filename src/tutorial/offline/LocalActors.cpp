/*
 * Builds the records that a spawn needs on the device itself and hands them to the usual spawn
 * systems. SpawnCharacter composes a user's full detail, with skills from the account or from
 * TeachSkills, enters it into the caches and the party, and then requests the actor. SpawnMonster
 * passes a callback that places and initializes the monster when it is there, and SetupMonster
 * connects its skills and its death to this object. m_Party also serves as the sign whether the
 * local user has been spawned yet.
 */
#include "tutorial/offline/LocalActors.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorControl.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/client/spawns/VornMonsterManager.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "battle/client/world/ShownActors.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/world/grid/VornMapSystem.h"
#include "battleground/ActorEffects.h"
#include "data/cache/VornUserCache.h"
#include "data/masterdata/Rows.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "framework/core/ZarnFramework.h"

namespace tutorial {

using battle::ActorRef;
using battle::VornActorMonster;
using battle::VornMapSystem;
using engine::New;
using engine::Vector3;
using framework::ZarnFramework;

void LocalActors::SpawnCharacter(const net::UserData& user, const Entrance& entrance) {
  const auto detail = New<net::UserFullDetail>();
  detail->Data = New<net::UserDetail>();
  detail->Data->UserId = user.UserId;
  detail->Data->UserName = user.UserName;
  detail->Data->GenderId = user.Gender;
  detail->RoomId = entrance.PartyId;
  detail->WeaponId = entrance.WeaponId;
  detail->UserPosition = New<net::Position>(entrance.Position);
  detail->Angle = entrance.Angle;
  detail->Level = entrance.Level;
  detail->HpRatio = 1;
  // A copy, because changing the class modifies it.
  detail->UserAppearance = entrance.UseUserAppearance && user.Appearance
                               ? user.Appearance.Clone()
                               : New<net::UserAppearance>();
  // The inventory and the detail share one appearance object, so a change to either shows in both.
  detail->Inventory->UserAppearance = detail->UserAppearance;
  if (entrance.UseUserSkill && user.UserSkillList) {
    detail->UserSkillList = user.UserSkillList;
  } else {
    TeachSkills(*detail);
  }

  data::VornUserCache& cache = *data::UserCache();
  // An empty party marks the user of this device, whose detail goes into the cache before the
  // actor is created. Only members of OwnParty fill the list, so the first entrance must belong to
  // it; otherwise the next user would be taken for the local one too.
  if (m_Party.empty()) {
    if (Cards) detail->Inventory->EquipmentCardDict = Cards;
    cache.SetDetail(detail->Data);
    cache.SetFullDetail(detail);
  }
  if (entrance.PartyId == OwnParty) {
    m_Party.push_back(user.UserId);
    ZarnFramework::GetSystem<VornMapSystem>()->SetParty(OwnParty, m_Party);
  }
  ZarnFramework::GetSystem<battle::client::ShownActors>()->CreateActorCommand(detail);
}

// Gives the user each skill that a weapon in the equipment table offers, at level 1. Skills are
// grouped by the department of the weapon's class, and a department's tree is created when its
// first weapon turns up.
void LocalActors::TeachSkills(net::UserFullDetail& detail) const {
  detail.UserSkillList = detail.UserSkillList.New();
  auto& trees = detail.UserSkillList.Items();
  data::Tables().ForEachRow<data::Equipment>([&](const auto& weapon) {
    const auto weaponClass = data::FindRow<data::CharacterClass>(weapon->CharacterClassId);
    // Other equipment and weapons without a known class have no department to file their skills
    // under.
    if (weapon->SubType != net::EquipmentSubType::Weapon || !weaponClass) return;
    const auto department = uint8_t(weaponClass->DepartmentId);
    auto tree =
        std::ranges::find(trees, department, [](const auto& each) { return each->DepartmentId; });
    if (tree == trees.end()) {
      tree = trees.insert(tree, New<net::UserSkill>());
      (*tree)->DepartmentId = department;
      (*tree)->ClassSkillList = (*tree)->ClassSkillList.New();
    }
    auto& known = (*tree)->ClassSkillList.Items();
    for (const auto& skill : weapon->Skills) {
      // Several weapons can offer the same skill. If two of one department both list skill 7, it
      // is learnt once, with the class of the weapon that came first.
      if (!skill || std::ranges::count(known, skill->Id, &net::ClassSkill::SkillId)) continue;
      net::ClassSkill& learnt = *known.emplace_back(New<net::ClassSkill>());
      learnt.ClassId = uint8_t(weapon->CharacterClassId);
      learnt.SkillId = skill->Id;
      learnt.Level = 1;
    }
  });
}

void LocalActors::PreventActorFromDeath(battle::VornActorCharacter& actor) {
  // Removing the old handler first makes repeated calls harmless: the actor never carries two of
  // them.
  actor.OnTakeDamage.RemoveAll(this);
  actor.OnTakeDamage.Add(this, [&actor](const battle::Hit& hit) {
    // Decided anew for each hit. With 10 hit points, a hit of 8 leaves 2 and counts normally,
    // while a hit of 9 would leave 1 and is marked as spar. A heal always clears the mark.
    actor.ActorStatistics().IsSpar = !hit.IsHeal && actor.Dynamic().HitPoint - hit.Net < 2;
  });
}

void LocalActors::SpawnMonster(int32_t uid, int32_t monsterId, Vector3 position, float angle,
                               std::function<void(VornActorMonster&)> onSpawned) {
  // Runs when the spawn manager delivers the monster, which may be after this object is gone; then
  // nothing is set up. The caller's callback comes last, so it receives a monster that is placed,
  // initialized and connected.
  const auto place = [=, self = engine::Ref(this)](VornActorMonster& monster) {
    if (!self) return;
    monster.SetAnchoredPosition(position);
    battle::client::VornMonsterManager::I().InitializeMonster(uid, net::Position(position), nullptr,
                                                              nullptr, -1, monster);
    monster.GetObject().SetLocalEulerAngles({0, angle, 0});
    self->SetupMonster(monster);
    if (onSpawned) onSpawned(monster);
  };
  battle::client::VornSpawnManager::I().SpawnMonster(monsterId, uid, place, -1, 0, false);
}

void LocalActors::SetupMonster(VornActorMonster& monster) {
  monster.SetUseSkillCallback({this, &LocalActors::MonsterUseSkill});
  // The monster comes from a pool and may still have old handlers.
  monster.OnDead.RemoveAll(this);
  // Takes the dead monster off the map and out of the user cache. The uid is copied, so the
  // handler doesn't depend on what the pooled object becomes later.
  monster.OnDead.Add(this, [uid = monster.UID()](ActorRef, ActorRef) {
    ZarnFramework::GetSystem<VornMapSystem>()->RemoveMonster(uid);
    data::UserCache()->MonsterDict.Remove(uid);
  });
}

void LocalActors::MonsterUseSkill(const battle::MonsterSkillUse& use) {
  const battle::MonsterRef monster = battle::FindMonster(use.MonsterId);
  // The request names the monster only by id, so by now it may be gone, dead or not ready.
  if (!monster || monster->GetIsDead() || !monster->IsReady()) return;
  const ActorRef target = battle::FindActor(use.TargetId, use.TargetType);
  // Without a target the monster strikes straight ahead. Height is dropped before normalizing: a
  // target at an offset of (3, 4, 0) gives (3, 0, 0) and then (1, 0, 0). A ward gets no direction
  // at all.
  Vector3 direction = target ? target->Position() - monster->Position() : monster->Forward();
  direction.y = 0;
  const bool isWard = monster->MonsterType == data::CharacterMonsterType::Ward;
  monster->ActorSkill().UseSkill(target.Get(), net::EquipmentSubType::Weapon, use.SkillId,
                                 use.SkillLevel, isWard ? Vector3::Zero : direction.Normalized());
}

void ShowActorLanding(battle::VornActorCharacter& actor) {
  actor.AC->SetTrigger(data::AnimationType::Landing);
  battleground::PlayEffectOn(actor, "P_LandingEffect");
}

}  // namespace tutorial
