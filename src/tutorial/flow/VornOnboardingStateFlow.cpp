/*
 * Answers questions about the tour's progress from its asset. Steps are compared as pairs of state
 * and step, which PlaceOf reads from their names.
 */
#include "tutorial/flow/VornOnboardingStateFlow.h"

#include <algorithm>
#include <cstdio>

#include "engine/reflect/Describe.h"

namespace tutorial {
namespace {

// SQ_2_13_EquipPointer gives state 2 and step 13, and its value 63 plays no part. Renaming a step
// can therefore change its place.
VornOnboardingStateFlow::Place PlaceOf(OnboardingSequence step) {
  VornOnboardingStateFlow::Place place;
  std::sscanf(engine::EnumText(step).c_str(), "SQ_%d_%d_", &place.State, &place.Step);
  return place;
}

}  // namespace

REGISTER_RECORD(DataCheckPoint);
REGISTER_RECORD(DataUnlockFeature);
REGISTER_CLASS(VornOnboardingStateFlow,
               "Zarn.Vorn.Controller.Onboarding.Data.VornOnboardingStateFlow");

std::optional<VornOnboardingStateFlow::Place> VornOnboardingStateFlow::CheckStartSequence(
    int32_t onboardingIndex) const {
  const auto found = std::ranges::find(m_CheckPoints, onboardingIndex, &DataCheckPoint::Index);
  return found == m_CheckPoints.end() ? std::nullopt : std::optional(PlaceOf(found->Start));
}

bool VornOnboardingStateFlow::CheckSendUpdate(Place place) const {
  return std::ranges::any_of(m_CheckPoints, [&](const DataCheckPoint& checkPoint) {
    return PlaceOf(checkPoint.End) == place;
  });
}

engine::List<int32_t> VornOnboardingStateFlow::GetUnlockFeature(
    Place place, engine::List<int32_t>& opened) const {
  auto open = engine::List<int32_t>::New();
  opened = engine::List<int32_t>::New();
  for (const DataUnlockFeature& entry : m_UnlockFeature) {
    const Place start = PlaceOf(entry.Sequence);
    // Places compare by state first, then by step. At state 1, step 4, an entry for 0/3 goes only
    // into open, one for 1/4 into both lists, and one for 2/0 into neither.
    if (start > place) continue;
    for (const ui::FeatureType feature : entry.Features) {
      open.Add(int32_t(feature));
      if (start == place) opened.Add(int32_t(feature));
    }
  }
  return open;
}

int32_t VornOnboardingStateFlow::GetStepQuestAccept(int questIndex) const {
  // An index outside the list throws std::out_of_range. This includes -1, which becomes a huge
  // number in the cast.
  return m_StepQuestAccept.at(std::size_t(questIndex));
}

}  // namespace tutorial
