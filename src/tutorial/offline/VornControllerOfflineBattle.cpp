/*
 * Runs an offline fight around one session object. Begin creates it, Load puts the map, weapons
 * and monsters into it, and the spawn methods then ask it for actors, so loading, spawning and
 * weapon changes need a Begin before them. OnUpdate drives the session each frame until Shutdown
 * hands it over.
 */
#include "tutorial/offline/VornControllerOfflineBattle.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/actors/monsters/MonsterBehaviour.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "battle/world/spawns/VornSpawnerSystem.h"
#include "battleground/MatchView.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFramework.h"
#include "framework/sound/SoundManager.h"
#include "tutorial/offline/OfflineSession.h"
#include "ui/common/OpenLayer.h"
#include "ui/hud/notices/VornLayerMatchInformation.h"

namespace tutorial {

using engine::Routine;

REGISTER_RECORD(OfflineMonsterSpawnData);
REGISTER_CLASS(VornControllerOfflineBattle,
               "Zarn.Vorn.Controller.OfflineBattle.VornControllerOfflineBattle");

namespace {

constexpr uint8_t CharacterLevel = 10;

}  // namespace

VornControllerOfflineBattle::VornControllerOfflineBattle() = default;
VornControllerOfflineBattle::~VornControllerOfflineBattle() = default;

void VornControllerOfflineBattle::Begin() {
  m_Session = OfflineSession::Begin(*m_View, battleground::Practising);
  SetZeroCooldown(m_IsZeroCooldown);
  // IsSpar is the same flag that SpawnMonster sets from IsInvincible. The handler is added before
  // Load, so it is in place when the first character appears.
  m_Session->Characters.OnLoaded.Add(
      this, [](battle::VornActorCharacter& actor) { actor.ActorStatistics().IsSpar = true; });
}

Routine VornControllerOfflineBattle::Load(std::vector<int32_t> weaponIds) {
  std::vector<int32_t> monsterIds;
  for (const auto& entry : m_MonsterOfflineSpawnDataList) monsterIds.push_back(entry.MonsterId);
  co_await m_Session->Load({m_MapAsset, m_MapSize, weaponIds, monsterIds, weaponIds});
  // Leaves before the match bar and the music are touched. The caller gets no result and has to
  // ask IsLoaded before it spawns anything.
  if (!m_Session->IsLoaded()) co_return ui::ReportUnloadableLayer();
  m_Session->Notices.MatchBar().SetActiveGameSessionInformation(false);
  framework::SoundManager::PlayAudio(framework::SoundType::Background, m_TitleSound, true);
}

Routine VornControllerOfflineBattle::SpawnCharacter(int32_t weaponId, bool isAsUser) {
  co_await m_Session->Enter({.WeaponId = weaponId,
                             .Position = m_CharacterSpawnPoint,
                             .Level = CharacterLevel,
                             .UseUserAppearance = isAsUser,
                             .UseUserSkill = isAsUser});
}

void VornControllerOfflineBattle::SpawnMonster(
    const OfflineMonsterSpawnData& entry, engine::Vector3 position,
    std::function<void(battle::VornActorMonster&)> onSpawned) {
  const auto spawner = framework::ZarnFramework::GetSystem<battle::VornSpawnerSystem>();
  // Several entries may leave the uid at 0, as each call then draws its own.
  const int32_t uid = entry.MonsterUid != 0 ? entry.MonsterUid : spawner->InstanceUniqueID();
  // The position comes from the caller, and entry.SpawnPoint is not read here. The lambda holds
  // copies of the entry and the callback, because it may run after this method has returned.
  m_Session->Actors.SpawnMonster(
      uid, entry.MonsterId, position, entry.Angle,
      [entry, onSpawned = std::move(onSpawned)](battle::VornActorMonster& monster) {
        monster.ActorStatistics().IsSpar = entry.IsInvincible;
        if (entry.MonsterBehaviour) monster.SetMonsterBehavior(entry.MonsterBehaviour);
        if (onSpawned) onSpawned(monster);
      });
}

void VornControllerOfflineBattle::OnChangeClassCallback(int index) {
  const std::vector<int32_t>& weaponIds = m_Session->Actors.WeaponIds;
  if (index < 0 || index >= int(weaponIds.size())) return;
  const int32_t weaponId = weaponIds[std::size_t(index)];
  // Choosing the weapon already held has to end here, or the buffs below would be cancelled for
  // nothing.
  if (weaponId == battle::LocalCharacter()->UserDetail->WeaponId) return;
  // Buffs from skills and items end before the change, so that they do not carry over to the new
  // weapon. Other effect types stay.
  for (const auto origin : {net::EffectOriginType::Skill, net::EffectOriginType::Item}) {
    battle::LocalCharacter()->ActorStatusEffect().CancelStatus(origin, data::EffectType::Buff);
  }
  m_Session->Commands.ChangeClass(weaponId);
}

void VornControllerOfflineBattle::SetZeroCooldown(bool isZeroCooldown) {
  battle::CombatSystem::I().IsZeroCooldown = m_IsZeroCooldown = isZeroCooldown;
}

void VornControllerOfflineBattle::OnUpdate() {
  if (m_Session) m_Session->Update();
}

Routine VornControllerOfflineBattle::Shutdown() {
  // Routines stop first, so that none goes on using the session while it is closed.
  StopAllRoutines();
  if (m_Session) co_await OfflineSession::Shutdown(std::move(m_Session));
}

}  // namespace tutorial
