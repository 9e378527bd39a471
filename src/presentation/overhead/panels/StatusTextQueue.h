#pragma once

#include <string>
#include <vector>

#include "battle/actors/BattleTypes.h"
#include "engine/math/Color.h"

namespace presentation {

// The status texts that wait to float over one actor. They follow each other at half a second, and
// a group other than None has only one text waiting or rising at a time.
class StatusTextQueue {
 public:
  struct TextStatus {
    data::EffectGroup EffectGroup = {};
    std::string Text;
    engine::Color Color;
    bool IsIncrease = true;
    bool IsShowArrow = false;
  };

  // Shows it at once if none is rising.
  void Add(battle::VornActorBase& actor, TextStatus status);
  void Tick(battle::VornActorBase& actor, float seconds);
  void Clear();

 private:
  void ShowFirst(battle::VornActorBase& actor);

  std::vector<TextStatus> m_TextStatusQueue;  // the first one is rising
  float m_UntilNext = 0;
};

}  // namespace presentation
