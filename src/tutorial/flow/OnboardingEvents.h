#pragma once

#include "engine/reflect/Enum.h"
#include "engine/reflect/List.h"

// The events that the tour sends to the present scene.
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
  // All features that are unlocked by now, as ui::FeatureType.
  engine::List<int32_t> UnlockFeatureList;
};

}  // namespace tutorial
