#pragma once

#include <cstdint>
#include <deque>
#include <functional>

#include "battle/client/spawns/SpawnEvents.h"
#include "engine/core/Component.h"

namespace data {
struct CharacterMonster;
}

namespace battle::client {

struct CreateMonsterCommandObject {
  int32_t MonsterUID = 0;
  engine::Shared<data::CharacterMonster> MonsterData;
  int32_t OwnerId = -1;
  int32_t OwnerType = 0;
  std::function<void(VornActorMonster&)> Callback;
  bool IsAlwaysActive = false;
};

// Builds a client's monsters one a frame, so that a crowd that comes into view causes no hitch.
class MonsterQueue : public engine::Component {
 public:
  // The events must outlive it.
  void Init(SpawnEvents& events) { m_Events = &events; }

  // Nothing for a uid that waits already.
  void Add(CreateMonsterCommandObject command);
  bool IsSpawning(int32_t uid) const;
  void Cancel(int32_t uid);
  void Clear() { m_MonsterCreateCommand.clear(); }

  void OnUpdate() override;

 private:
  void DoCreateMonster(const CreateMonsterCommandObject& command);

  SpawnEvents* m_Events = nullptr;
  std::deque<CreateMonsterCommandObject> m_MonsterCreateCommand;
};

}  // namespace battle::client
