/*
 * Looks up the sound of a movement, and rebuilds the list after loading so that it follows the
 * enum. Because OnLoaded adds entries without a clip, the lookups treat such an entry as no sound.
 */
#include "data/catalogue/VornActorSoundObject.h"

#include <algorithm>

#include "engine/reflect/Describe.h"

namespace data {

REGISTER_RECORD(AnimationSound);
REGISTER_CLASS(VornActorSoundObject, "Zarn.Vorn.Actor.VornActorSoundObject");

const AnimationSound* VornActorSoundObject::GetAnimationSound(AnimationType animationType) const {
  const auto sound =
      std::ranges::find(AnimationSoundList, animationType, &AnimationSound::AnimationType);
  // The pointer leads into the list, so it must not be kept across a change of the list.
  return sound != AnimationSoundList.end() && sound->AudioClip ? &*sound : nullptr;
}

engine::Shared<engine::AudioClip> VornActorSoundObject::GetAudioClip(
    AnimationType animationType) const {
  const AnimationSound* sound = GetAnimationSound(animationType);
  return sound ? sound->AudioClip : nullptr;
}

void VornActorSoundObject::OnLoaded() {
  std::vector<AnimationSound> sounds;
  for (const auto& [name, value] : EnumTableOf(AnimationType()).Members()) {
    const AnimationType type = AnimationType(value);
    if (type == AnimationType::None || type == AnimationType::Max) continue;
    // Looks for these parts anywhere in the enum's name, with exact case, so renaming a member can
    // add or remove its entry.
    const bool bringsItsOwn = std::ranges::any_of(
        std::initializer_list<const char*>{"Start", "End", "Attack", "Skill", "Battle"},
        [&](const char* part) { return name.find(part) != std::string::npos; });
    if (bringsItsOwn) continue;
    const auto authored =
        std::ranges::find(AnimationSoundList, type, &AnimationSound::AnimationType);
    // Authored entries of skipped types are dropped, and of two for the same type the first is
    // kept.
    sounds.push_back(authored == AnimationSoundList.end() ? AnimationSound{.AnimationType = type}
                                                          : *authored);
  }
  // Replaced only now, since the loop still searches the authored list.
  AnimationSoundList = std::move(sounds);
}

}  // namespace data
