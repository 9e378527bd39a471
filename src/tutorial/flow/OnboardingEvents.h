#pragma once

#include "engine/reflect/Enum.h"
#include "engine/reflect/List.h"

// What the tour tells the scene that it runs in, as domain events.
namespace tutorial {

ENUM(OnboardingStatus, int32_t, None, Complete, Change, Fail);
ENUM(OnboardingEvent, int32_t, OnboardingStatus, OpenQuest, UnlockFeature);

struct OnboardingBaseEvent {
  tutorial::OnboardingEvent OnboardingEvent = {};
};

struct OnboardingStatusEvent : OnboardingBaseEvent {
  OnboardingStatus Status = {};
};

struct OnboardingUnlockFeatureEvent : OnboardingBaseEvent {
  engine::List<int32_t> UnlockFeatureList;  // All that are open by now, as ui::FeatureType.
};

}  // namespace tutorial
