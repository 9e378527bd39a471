#pragma once

#include <optional>

#include "engine/reflect/List.h"
#include "tutorial/flow/OnboardingSequence.h"
#include "tutorial/flow/VornTutorialManager.h"
#include "ui/hall/VornLayerCommunityHallActivityPanel.h"

namespace tutorial {

// A part of the tour. Who has come so far begins at its start again, whatever happens meanwhile.
struct DataCheckPoint {
  int32_t Index = 0;
  OnboardingSequence Start = {};
  OnboardingSequence End = {};  // Once this step is done, the next index has been reached.
  FIELDS(Index, Start, End)
};

struct DataUnlockFeature {
  OnboardingSequence Sequence = {};
  std::vector<ui::FeatureType> Features;  // open from that step on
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
  // Whether a checkpoint ends with this step.
  bool CheckSendUpdate(Place place) const;
  // What is open at a step; the second list gets those that open with it.
  engine::List<int32_t> GetUnlockFeature(Place place, engine::List<int32_t>& opened) const;
  // The index that counts as reached once the main quest at this place of their list is paid.
  int32_t GetStepQuestAccept(int questIndex) const;

  FIELDS(m_States, m_StepQuestAccept, m_CheckPoints, m_UnlockFeature)

 private:
  std::vector<VornTutorialManager::State> m_States;
  std::vector<int32_t> m_StepQuestAccept;
  std::vector<DataCheckPoint> m_CheckPoints;
  std::vector<DataUnlockFeature> m_UnlockFeature;
};

}  // namespace tutorial
