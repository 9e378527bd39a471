#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <set>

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

// Creates a client's monsters one per frame, so that the frame rate holds when many come into view
// at once.
class MonsterQueue : public engine::Component {
 public:
  // The events must outlive it.
  void Init(SpawnEvents& events) { m_Events = &events; }

  // Ignored if a monster with this uid is already waiting.
  void Add(CreateMonsterCommandObject command);
  bool IsSpawning(int32_t uid) const;
  void Cancel(int32_t uid);
  void CancelAll(bool includesAlwaysActive);
  // For the end of a match.
  void Clear();

  void OnUpdate() override;

 private:
  void DoCreateMonster(const CreateMonsterCommandObject& command);

  SpawnEvents* m_Events = nullptr;
  std::deque<CreateMonsterCommandObject> m_MonsterCreateCommand;
  std::set<int32_t> m_KnownBosses;  // they are created again for a player who returns
};

}  // namespace battle::client
