#pragma once

#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"
#include "tutorial/flow/VornBaseTutorialStep.h"

namespace tutorial {

ENUM(OnboardingScene, int32_t, CommunityHall, BattleLobby, MatchResult);

// A step of a guided tour in the game's own screens. It belongs to one scene.
class VornOnboardingStep : public VornBaseTutorialStep {
 public:
  tutorial::OnboardingScene OnboardingScene = {};
  // Both are set before DoStep.
  engine::Callback<bool> OnBlock;  // blocks or allows the player's input
  engine::Callback<> OnFail;       // ends the tour

  bool CompletesItself() const override { return true; }

  FIELDS(OnboardingScene, m_IsSkip)

 protected:
  bool m_IsSkip = false;  // the meaning depends on the kind of step
};

}  // namespace tutorial
