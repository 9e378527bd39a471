/*
 * Places the monsters that the spawn manager's queue has made, then moves, animates and removes
 * them as messages arrive. A record waits in m_CurrentDetailDict from SetCurrentDetail until
 * InitializeMonster takes it out, so it must be stored before the monster is created. Placed
 * monsters are listed in the user cache's MonsterDict and registered with the map system, and
 * RemoveMonseter takes them out of both. A move message for an unknown monster can start its
 * creation through the spawn manager.
 */
#include "battle/client/spawns/VornMonsterManager.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/actors/monsters/MoveActions.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/world/grid/VornMapSystem.h"
#include "data/cache/VornUserCache.h"
#include "engine/navigation/NavAgent.h"
#include "engine/reflect/Describe.h"
#include "framework/resources/VornObjectPoolingManager.h"
#include "net/protocol/Managers.h"

namespace battle::client {

REGISTER_CLASS(VornMonsterManager, "Zarn.Vorn.Controller.Monster.Client.VornMonsterManager");

void VornMonsterManager::Init() {
  GetObject().KeepAcrossScenes();
  // These are fetched before the early return, because the other methods use them even if no
  // handlers can be registered.
  m_UserCache = data::UserCache();
  m_Map = framework::ZarnFramework::GetSystem<VornMapSystem>();
  const auto manager = net::ManagerOf<net::Monster::Manager>();
  if (!manager) return;
  using Id = net::Monster::MessageId;
  manager->SetCallBack(Id::MonsterMoveBroadcast, this, &VornMonsterManager::OnMonsterMoveBroadcast);
  manager->SetCallBack(Id::MonsterSkillCommandBroadcast, this,
                       &VornMonsterManager::OnMonsterSkillCommandBroadcast);
  manager->SetCallBack(Id::MonsterDefeatBroadcast, this,
                       &VornMonsterManager::OnMonsterDefeatBroadcast);
}

void VornMonsterManager::SetCurrentDetail(Shared<net::MonsterDetail> detail) {
  // Read before the move, which leaves detail empty. A newer record for the same uid replaces the
  // older one.
  const int32_t uid = detail->MonsterUID;
  m_CurrentDetailDict[uid] = std::move(detail);
}

void VornMonsterManager::InitializeMonster(VornActorMonster& monster) {
  // Taking the record out means that it is used once. If RemoveMonseter has erased it meanwhile,
  // the monster is left unplaced.
  const auto kept = m_CurrentDetailDict.extract(monster.MonsterDetail->MonsterUID);
  if (!kept) return;
  const net::MonsterDetail& detail = *kept.mapped();
  // The party is known even if the summoner is out of view.
  if (detail.MonsterAssistId != -1) monster.MonsterDetail->MonsterPartyId = detail.MonsterPartyId;
  InitializeMonster(detail.MonsterUID, *detail.MonsterPosition, detail.MonsterDirection.Get(),
                    detail.MonsterTarget.Get(), detail.Health, monster);
  // A flag that is already set stays set, whatever the record says.
  monster.IsTargetting |= detail.IsTargetting;
}

void VornMonsterManager::InitializeMonster(int32_t uid, const net::Position& position,
                                           const net::Position* direction,
                                           const net::Position* targetPosition, int32_t health,
                                           VornActorMonster& monster) {
  monster.SetUID(uid);
  monster.CharacterType = framework::ZarnCharacterType::Enemy;
  monster.SetActorType(int32_t(net::eActorType::Monster));
  monster.ResetState();
  monster.GetObject().SetPosition(position.ToVector3());
  monster.GetObject().SetActive(true);
  monster.AddAgent();
  monster.Agent()->SetEnabled(true);
  // Warp puts the agent on the spot directly, so that a reused monster does not walk there from an
  // old place.
  monster.Agent()->Warp(position.ToVector3());
  if (direction != nullptr && direction->ToVector2() != engine::Vector2::Zero) {
    monster.GetObject().SetForward(direction->ToVector3());
  }

  // What is left of an earlier path is dropped. Without a target, the monster's own position
  // becomes the destination, so it stands still.
  monster.NavPathCorners.clear();
  monster.TargetPosition = monster.Position();
  SetPendingDestination(
      monster, targetPosition != nullptr ? targetPosition->ToVector3() : monster.Position());
  if (health != -1) monster.Dynamic().HitPoint = health;

  m_UserCache->MonsterDict.Set(uid, &monster);
  m_Map->RegisterMonster(uid);
  m_Map->UpdateMonsterPosition(uid, position);
}

void VornMonsterManager::RemoveMonseter(int32_t uid, bool isByAnimationTime) {
  // Without this, a monster that is still being created would be placed after its removal.
  m_CurrentDetailDict.erase(uid);
  const MonsterRef monster = GetMonster(uid);
  m_UserCache->MonsterDict.Remove(uid);
  m_Map->RemoveMonster(uid);
  if (monster) monster->Return(isByAnimationTime && monster->IsActiveInScene(), 0);
}

MonsterRef VornMonsterManager::GetMonster(int32_t uid) const {
  return FindMonster(uid);
}

void VornMonsterManager::Clear() {
  m_CurrentDetailDict.clear();
  // RemoveMonseter erases the entry even if the monster is gone, so the loop ends. The pool is
  // emptied afterwards, when the monsters have been given back.
  while (m_UserCache->MonsterDict.Count() > 0) {
    RemoveMonseter(std::prev(m_UserCache->MonsterDict.end())->first, false);
  }
  framework::VornObjectPoolingManager::RemoveAllInType(framework::ObjectType::Monster);
}

void VornMonsterManager::Disable() {
  // The monsters stay listed and registered, so Clear must still remove them.
  for (const auto& [uid, monster] : m_UserCache->MonsterDict) {
    if (monster) monster->GetObject().SetActive(false);
  }
}

void VornMonsterManager::OnMonsterMoveBroadcast(const Shared<net::MonsterDetail>& detail) {
  if (!m_UserCache->IsLoggedIn || !m_Map->Grid().IsBuilt()) return;
  const Vector3 target = detail->MonsterTarget->ToVector3();
  if (const MonsterRef monster = GetMonster(detail->MonsterUID)) {
    SetPendingDestination(*monster, target);
    monster->IsTargetting = detail->IsTargetting;
    return;
  }
  // The message about its death has arrived before that about its last step.
  if (detail->Health == 0) return;
  // Stored even if nothing is spawned now: a monster that is still waiting in the queue is then
  // placed with this newer record.
  SetCurrentDetail(detail);
  if (detail->AlwaysActive || m_Map->IsVisibleObjectInArea(target))
    VornSpawnManager::I().DoSpawnMonster({detail});
}

void VornMonsterManager::OnMonsterSkillCommandBroadcast(
    const Shared<net::MonsterSkillCommandBroadcast>& command) {
  const MonsterRef monster = GetMonster(command->MonsterUId);
  if (!m_UserCache->FullDetail() || !monster || !monster->IsActiveInScene()) return;
  monster->SetMoveAnimation(false);
  monster->ActorSkill().UseSkill(FindCharacter(command->TargetUserId).Get(),
                                 net::EquipmentSubType::Weapon, command->SkillId,
                                 command->SkillLevel, command->Direction->ToVector3());
}

void VornMonsterManager::OnMonsterDefeatBroadcast(
    const Shared<net::MonsterDefeatBroadcast>& broadcast) {
  if (!m_UserCache->FullDetail()) return;
  if (const MonsterRef monster = GetMonster(broadcast->MonsterUID)) monster->ApplyDead(nullptr);
  // The monster may still be in the queue, so this and the removal run even if none was found
  // above.
  VornSpawnManager::I().CancelSpawnMonster(broadcast->MonsterUID);
  RemoveMonseter(broadcast->MonsterUID);
}

}  // namespace battle::client
