#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/reflect/Fields.h"

namespace engine {

// A group of sounds with a common volume, which is added to that of the parent group. It is an
// asset, so that audio sources can refer to it.
class AudioMixerGroup : public Asset {
 public:
  Shared<AudioMixerGroup> Parent;
  std::string Parameter;  // name by which the level can be changed; empty if it is fixed
  float Level = 0;        // decibels; -80 and below is silent
  FIELDS(Parent, Parameter, Level)

  // The factor for all samples, including the parent groups.
  float Gain() const;
  // Also true for the group itself.
  bool IsBelow(std::string_view name) const;
};

// The groups of a program or of one scene.
class AudioMixer : public Asset {
 public:
  std::vector<Shared<AudioMixerGroup>> Groups;
  FIELDS(Groups)

  // The group with this name and all groups below it, in the mixer's order.
  std::vector<Shared<AudioMixerGroup>> FindGroups(std::string_view name) const;
  // In decibels. Getting returns none, and setting returns false, if no group has this parameter.
  std::optional<float> Level(std::string_view parameter) const;
  bool SetLevel(std::string_view parameter, float decibels);

 private:
  AudioMixerGroup* FindParameter(std::string_view parameter) const;
};

}  // namespace engine
