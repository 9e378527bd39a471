/*
 * Keeps a table of clips whose entries are matched to the enum by the text of the name, not by
 * number. Loading runs UpdateList, which rebuilds the table in enum order, and the lookups then
 * search it from the front.
 */
#include "framework/sound/VornSoundObject.h"

#include <algorithm>

#include "engine/reflect/Describe.h"

namespace framework {

REGISTER_RECORD(UniversalSound);
REGISTER_CLASS(VornSoundObject, "Zarn.Vorn.Sound.VornSoundObject");

const UniversalSound* VornSoundObject::GetUniversalSound(framework::UniversalSoundName name) const {
  const std::string wanted = engine::EnumText(name);
  for (const UniversalSound& sound : UniversalSoundList) {
    // The first entry with the name decides, and one without a clip counts as not found.
    if (sound.UniversalSoundName == wanted) return sound.AudioClip ? &sound : nullptr;
  }
  return nullptr;
}

engine::Shared<engine::AudioClip> VornSoundObject::GetAudioClip(
    framework::UniversalSoundName name) const {
  const UniversalSound* sound = GetUniversalSound(name);
  return sound ? sound->AudioClip : nullptr;
}

void VornSoundObject::ClearList() {
  for (UniversalSound& sound : UniversalSoundList) {
    sound.AudioClip = nullptr;
    sound.IsLoop = false;
  }
}

void VornSoundObject::UpdateList() {
  std::vector<UniversalSound> complete;
  for (const auto& [name, value] : EnumTableOf(framework::UniversalSoundName()).Members()) {
    // Value 0 is None, which gets no entry. Of two entries for "Buy" the first is kept, and a
    // missing one is added without a clip.
    if (value == 0) continue;
    const auto known = std::find_if(
        UniversalSoundList.begin(), UniversalSoundList.end(),
        [&name = name](const UniversalSound& sound) { return sound.UniversalSoundName == name; });
    complete.push_back(known == UniversalSoundList.end() ? UniversalSound{name, nullptr, false}
                                                         : *known);
  }
  UniversalSoundList = std::move(complete);
}

}  // namespace framework
