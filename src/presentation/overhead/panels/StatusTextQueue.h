#pragma once

#include <vector>

#include "battle/actors/BattleTypes.h"
#include "battle/skills/status/VornActorStatusEffect.h"

namespace presentation {

// The status texts that will be shown above one actor, with half a second between them. Each group
// except None has only one text at a time in the queue.
class StatusTextQueue {
 public:
  // Shows the text at once if no other is being shown.
  void Add(battle::VornActorBase& actor, battle::StatusText status);
  void Tick(battle::VornActorBase& actor, float seconds);
  void Clear();

 private:
  void ShowFirst(battle::VornActorBase& actor);

  std::vector<battle::StatusText> m_TextStatusQueue;  // the first one is being shown
  float m_UntilNext = 0;
};

}  // namespace presentation
