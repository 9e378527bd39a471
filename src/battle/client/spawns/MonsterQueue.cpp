/*
 * Holds creation commands in order of arrival and carries out the front one in each update.
 * DoCreateMonster loads the actor, fills in its owner and details, enters it in MonsterDict, and
 * then runs the command's callback before it raises the spawn event. Cancelling affects waiting
 * commands only and leaves built monsters alone.
 */
#include "battle/client/spawns/MonsterQueue.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/actors/VornActorSystem.h"
#include "data/cache/VornUserCache.h"
#include "data/catalogue/CatalogAssetManager.h"

namespace battle::client {

void MonsterQueue::Add(CreateMonsterCommandObject command) {
  if (!IsSpawning(command.MonsterUID)) m_MonsterCreateCommand.push_back(std::move(command));
}

bool MonsterQueue::IsSpawning(int32_t uid) const {
  return std::any_of(m_MonsterCreateCommand.begin(), m_MonsterCreateCommand.end(),
                     [&](const auto& command) { return command.MonsterUID == uid; });
}

void MonsterQueue::Cancel(int32_t uid) {
  std::erase_if(m_MonsterCreateCommand,
                [&](const auto& command) { return command.MonsterUID == uid; });
}

void MonsterQueue::CancelAll(bool includesAlwaysActive) {
  std::erase_if(m_MonsterCreateCommand, [=](const auto& command) {
    return includesAlwaysActive || !command.IsAlwaysActive;
  });
}

void MonsterQueue::Clear() {
  m_MonsterCreateCommand.clear();
  m_KnownBosses.clear();
}

void MonsterQueue::OnUpdate() {
  if (m_MonsterCreateCommand.empty()) return;
  // Moved out of the queue before the monster is built, so that a callback can add or cancel
  // commands without invalidating this one. From here on, IsSpawning no longer reports the uid.
  const CreateMonsterCommandObject command = std::move(m_MonsterCreateCommand.front());
  m_MonsterCreateCommand.pop_front();
  DoCreateMonster(command);
}

void MonsterQueue::DoCreateMonster(const CreateMonsterCommandObject& command) {
  const data::CharacterMonster& row = *command.MonsterData;
  const auto asset =
      data::CatalogAssetManager::Get<data::CharacterMonster, data::VornActorMonsterObject>(row.Id);
  // A missing asset or actor drops the command for good, and its callback is not run.
  if (!asset) return;
  const ActorRef actor = framework::ZarnFramework::GetSystem<VornActorSystem>()->LoadActorFromAsset(
      asset, {.Group = command.MonsterUID});
  const MonsterRef monster = actor ? actor->AsMonster() : nullptr;
  if (!monster) return;

  monster->ActorStatistics().Reset(false);
  monster->ActorStatistics().IsSpar = false;
  monster->IsShowDamageReceive = asset->IsShowDamageReceive;
  monster->IsHideUI = asset->IsHideUI;
  monster->TargetStatusDetectionType = asset->TargetStatusDetectionType;
  monster->SetAlwaysActive(command.IsAlwaysActive);
  monster->SetActorID(row.Id);

  // An owner that cannot be found counts as none, just like -1: if OwnerId is 12 and that actor is
  // gone, the details get assist id -1, type 0 and party -1.
  const ActorRef owner =
      command.OwnerId != -1 ? FindActor(command.OwnerId, command.OwnerType) : nullptr;
  monster->SetAssistActor(owner);
  net::MonsterDetail& detail = *monster->MonsterDetail;
  detail.MonsterUID = command.MonsterUID;
  detail.MonsterId = row.Id;
  detail.MonsterAssistId = owner ? command.OwnerId : -1;
  detail.MonsterAssistType = owner ? command.OwnerType : 0;
  detail.MonsterPartyId = owner ? owner->PartyId() : -1;

  // Entered before the callback runs, so that the callback can replace or remove the entry.
  data::UserCache()->MonsterDict.Set(command.MonsterUID, monster);
  monster->InitialiseMonster(command.MonsterData);
  const bool isBoss = row.Type == data::CharacterMonsterType::Boss;
  // The insertion succeeds only for a uid not seen since the last Clear, so a boss that is built
  // again is not announced twice.
  if (isBoss && m_KnownBosses.insert(command.MonsterUID).second)
    m_Events->OnMVPMonsterAppear(asset->EnableIcon);
  if (command.Callback) command.Callback(*monster);
  m_Events->OnMonsterSpawned(*monster);
}

}  // namespace battle::client
