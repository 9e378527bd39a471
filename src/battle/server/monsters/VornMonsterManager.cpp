/*
 * Sets up spawned monsters and turns what they do into broadcasts. An actor gets its identity,
 * callbacks and data row from its spawn instance; from then on its moves and skills come back
 * through the callbacks. Skills and ordinary moves go to the players around the monster, while a
 * defeat and the moves of an always active monster go to everybody. Init must run first, because
 * it fetches the manager and the map that the broadcasts use. A monster enters MonsterDict when it
 * is initialized and leaves it in MonsterDefeat.
 */
#include "battle/server/monsters/VornMonsterManager.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/actors/monsters/SkillActions.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/world/grid/ViewMessages.h"
#include "battle/world/grid/VornMapSystem.h"
#include "battle/world/spawns/VornSpawnerSystem.h"
#include "engine/reflect/Describe.h"
#include "net/protocol/Managers.h"
#include "net/protocol/monster/MonsterRecords.h"

namespace battle::server {

using framework::ObjectType;
using MessageId = net::Monster::MessageId;

REGISTER_CLASS(VornMonsterManager, "Zarn.Vorn.Controller.Monster.Server.VornMonsterManager");

void VornMonsterManager::Init() {
  GetObject().KeepAcrossScenes();
  m_Manager = net::ManagerOf<net::Monster::ServerManager>();
  m_Map = framework::ZarnFramework::GetSystem<VornMapSystem>();
}

MonsterRef VornMonsterManager::InitializeMonster(const InstanceData& instance) {
  const MonsterRef monster = instance.RefferenceObject->GetComponent<VornActorMonster>();
  // ID chooses the data row, while UID names the single monster in MonsterDict.
  const Shared<data::CharacterMonster> row = VornSpawnerSystem::LoadMonster(instance.ID);
  monster->SetActorID(instance.ID);
  monster->SetActorType(int32_t(net::eActorType::Monster));
  monster->CharacterType = framework::ZarnCharacterType::Enemy;
  // -1 stands for no party, so the PartyId of an instance without an owner is ignored.
  monster->MonsterDetail->MonsterPartyId = instance.Owner ? instance.PartyId : -1;
  monster->SetAnchoredPosition(instance.Position().ToVector3());

  // Removes this manager's own handler first, so that an actor initialized a second time does not
  // broadcast each move twice.
  monster->OnMove.RemoveAll(this);
  monster->OnMove.Add(this, &VornMonsterManager::MonsterMoveCallback);
  monster->OnDead.Add(&CombatSystem::I(), &CombatSystem::DistributeKillAndExperience);
  monster->SetUseSkillCallback({this, &VornMonsterManager::MonsterUseSkillCallback});

  // Must be set first, because passive skills start with the row and search for their user.
  data::UserCache()->MonsterDict.Set(instance.UID, monster);
  monster->InitialiseMonster(row);
  monster->NavPathCorners.clear();
  monster->ResetTarget();
  DescribeMonster(*monster, *monster->MonsterDetail);
  return monster;
}

void VornMonsterManager::MonsterDefeat(int32_t uid) {
  net::MonsterDefeatBroadcast broadcast;
  broadcast.MonsterUID = uid;
  m_Manager->BroadcastData(MessageId::MonsterDefeatBroadcast, {}, broadcast);
  data::UserCache()->MonsterDict.Remove(uid);
}

void VornMonsterManager::MonsterMoveCallback(const MonsterMove& move) {
  const MonsterRef monster = FindMonster(move.Uid);
  if (!monster) return;
  // The description comes first, so that the target set below has the last word: where the monster
  // stands after a warp, or where it is going on a walk. A walk from x = 0 to x = 5 is sent with
  // 5.
  DescribeMonster(*monster, m_MonsterDetail);
  *m_MonsterDetail.MonsterTarget = net::Position(move.IsWarp ? monster->Position() : move.Position);
  if (move.AlwaysActive) {
    m_Manager->BroadcastData(MessageId::MonsterMoveBroadcast, {}, m_MonsterDetail);
  } else {
    m_Map->BroadcastDataInTheArea(*m_Manager, MessageId::MonsterMoveBroadcast, m_MonsterDetail,
                                  move.Uid, ObjectType::Monster);
  }
}

void VornMonsterManager::MonsterUseSkillCallback(const MonsterSkillUse& use) {
  const MonsterRef monster = FindMonster(use.MonsterId);
  const Shared<data::Skill> skill = VornSkillManager::GetSkillData(use.SkillId);
  const Shared<data::SkillLevel> level = skill ? skill->GetSkillLevelData(use.SkillLevel) : nullptr;
  // A missing skill also leaves the level empty, so this covers both before the skill is used
  // below.
  if (!monster || !level || monster->GetIsDead() || !monster->IsReady()) return;
  // Silence stops every skill except normal attacks.
  if (!skill->IsNormalAttack && monster->Dynamic().IsSilence) return;

  ActorRef target = FindActor(use.TargetId, use.TargetType);
  // If no target is found, the monster aims at itself, so the calls below have an actor to work
  // with.
  if (!target) target = monster;
  const Vector3 direction = AimAt(*monster, *target, *skill, *level);

  net::MonsterSkillCommandBroadcast broadcast;
  broadcast.MonsterUId = use.MonsterId;
  broadcast.SkillId = use.SkillId;
  broadcast.SkillLevel = level->Level;
  broadcast.Direction = engine::New<net::Position>(direction);
  // Clients search for this id only among the characters, where the id of a monster could belong to
  // somebody else.
  broadcast.TargetUserId = target->IsCharacter() ? use.TargetId : -1;
  // The command is sent before the skill runs, and so ahead of any message that the skill causes.
  // Both get the same level and direction.
  m_Map->BroadcastDataInTheArea(*m_Manager, MessageId::MonsterSkillCommandBroadcast, broadcast,
                                use.MonsterId, ObjectType::Monster);
  monster->ActorSkill().UseSkill(target.Get(), net::EquipmentSubType::Weapon, use.SkillId,
                                 level->Level, direction);
}

}  // namespace battle::server
