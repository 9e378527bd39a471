#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/reflect/Fields.h"

namespace engine {

// Sounds whose loudness is set together, on top of the group above. An asset of its own, so that
// whatever plays a sound can name its group.
class AudioMixerGroup : public Asset {
 public:
  Shared<AudioMixerGroup> Parent;
  std::string Parameter;  // the name under which the mixer sets the level; empty: it stays
  float Level = 0;        // in decibels; -80 and below is silence
  FIELDS(Parent, Parameter, Level)

  // What samples are multiplied with, all groups above included.
  float Gain() const;
  // True for the group itself.
  bool IsBelow(std::string_view name) const;
};

// The groups of a program or of one scene.
class AudioMixer : public Asset {
 public:
  std::vector<Shared<AudioMixerGroup>> Groups;
  FIELDS(Groups)

  // The group of this name and all below it, in the mixer's order.
  std::vector<Shared<AudioMixerGroup>> FindGroups(std::string_view name) const;
  // In decibels; none, or false, where no group has such a parameter.
  std::optional<float> Level(std::string_view parameter) const;
  bool SetLevel(std::string_view parameter, float decibels);

 private:
  AudioMixerGroup* FindParameter(std::string_view parameter) const;
};

}  // namespace engine
