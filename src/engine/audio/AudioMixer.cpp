/*
 * Turns the decibel levels of nested groups into one factor, and finds groups by name or by
 * parameter. Gain and IsBelow both walk from a group up through its parents, over at most MaxDepth
 * groups. SetLevel only stores the new level; Gain computes the factor afresh on each call, so
 * nothing has to be refreshed after a change.
 */
#include "engine/audio/AudioMixer.h"

#include <algorithm>
#include <cmath>

#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"

namespace engine {
namespace {

constexpr float Silence = -80;
constexpr float Loudest = 20;
// Limits the search if groups refer to each other in a circle.
constexpr int MaxDepth = 8;

// Every 20 decibels are a factor of ten: -20 gives 0.1, 0 gives 1, and 20 or more gives 10.
float GainOf(float decibels) {
  // Written so that NaN is silent too.
  return decibels > Silence ? std::pow(10.0f, std::min(decibels, Loudest) / 20) : 0;
}

}  // namespace

REGISTER_CLASS(AudioMixerGroup, "Engine.AudioMixerGroup");
REGISTER_CLASS(AudioMixer, "Engine.AudioMixer");

float AudioMixerGroup::Gain() const {
  float gain = 1;
  const AudioMixerGroup* group = this;
  for (int i = 0; i < MaxDepth && group != nullptr; ++i, group = group->Parent.Get()) {
    // Adding decibels means multiplying factors: a group at -20 under a parent at -20 gets 0.1 *
    // 0.1 = 0.01. One silent group silences all groups that reach it.
    gain *= GainOf(group->Level);
  }
  return gain;
}

bool AudioMixerGroup::IsBelow(std::string_view name) const {
  const AudioMixerGroup* group = this;
  for (int i = 0; i < MaxDepth && group != nullptr; ++i, group = group->Parent.Get()) {
    if (EqualsIgnoreCase(group->Name(), name)) return true;
  }
  return false;
}

std::vector<Shared<AudioMixerGroup>> AudioMixer::FindGroups(std::string_view name) const {
  std::vector<Shared<AudioMixerGroup>> found;
  for (const Shared<AudioMixerGroup>& group : Groups) {
    if (group && group->IsBelow(name)) found.push_back(group);
  }
  return found;
}

AudioMixerGroup* AudioMixer::FindParameter(std::string_view parameter) const {
  for (const Shared<AudioMixerGroup>& group : Groups) {
    // Groups with a fixed level have an empty parameter, so an empty request must not match them.
    if (group && !parameter.empty() && group->Parameter == parameter) return group.Get();
  }
  return nullptr;
}

std::optional<float> AudioMixer::Level(std::string_view parameter) const {
  const AudioMixerGroup* group = FindParameter(parameter);
  return group ? std::optional(group->Level) : std::nullopt;
}

bool AudioMixer::SetLevel(std::string_view parameter, float decibels) {
  AudioMixerGroup* group = FindParameter(parameter);
  if (group != nullptr) group->Level = decibels;
  return group != nullptr;
}

}  // namespace engine
