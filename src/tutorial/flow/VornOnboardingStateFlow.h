#pragma once

#include <optional>

#include "engine/reflect/List.h"
#include "tutorial/flow/OnboardingSequence.h"
#include "tutorial/flow/VornTutorialManager.h"
#include "ui/hall/VornLayerCommunityHallActivityPanel.h"

namespace tutorial {

// A part of the tour. A player who leaves during this part starts it again from the beginning.
struct DataCheckPoint {
  int32_t Index = 0;
  OnboardingSequence Start = {};
  OnboardingSequence End = {};  // after this step, the next part is reached
  FIELDS(Index, Start, End)
};

struct DataUnlockFeature {
  OnboardingSequence Sequence = {};
  std::vector<ui::FeatureType> Features;  // unlocked from that step on
  FIELDS(Sequence, Features)
};

// The whole tour of a new player.
class VornOnboardingStateFlow : public engine::Asset {
 public:
  struct Place {
    int State = 0;
    int Step = 0;
    auto operator<=>(const Place&) const = default;
  };

  const std::vector<VornTutorialManager::State>& GetStates() const { return m_States; }
  // None for an index that no checkpoint has.
  std::optional<Place> CheckStartSequence(int32_t onboardingIndex) const;
  // Whether a part ends with this step.
  bool CheckSendUpdate(Place place) const;
  // The features that are unlocked at a step. The second list gets those that this step unlocks.
  engine::List<int32_t> GetUnlockFeature(Place place, engine::List<int32_t>& opened) const;
  // The part that is reached when the reward of this main quest was collected.
  int32_t GetStepQuestAccept(int questIndex) const;

  FIELDS(m_States, m_StepQuestAccept, m_CheckPoints, m_UnlockFeature)

 private:
  std::vector<VornTutorialManager::State> m_States;
  std::vector<int32_t> m_StepQuestAccept;
  std::vector<DataCheckPoint> m_CheckPoints;
  std::vector<DataUnlockFeature> m_UnlockFeature;
};

}  // namespace tutorial
