#pragma once

#include <string>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/content/Asset.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"

namespace framework {

// The sounds that screens and the announcer play by name.
ENUM(UniversalSoundName, int32_t, None, LogInInterface, InteractInterface, CloseInterface,
     OpenBackpack, OpenMap, OpenShop, Buy, Sell, Collect, CollectMoney, LevelUp, EquipItem, FirstKO,
     KO, DoubleKO, TripleKO, QuadroKO, PentaKO, Rampage, Dominating, Unstopable, Legendary,
     Conqueror, PartyCrusher, Shutdown, MVPKO, YouHaveBeenKnockOut, YourFriendHasBeenKnockOut,
     SomeoneHasBeenKnockOut, YourFriendHasBeenKO, YourFriendIsDown, BeatDown, YouHaveGotBeatDown,
     PingEnemySpoted, PingRetreat, PingHelp, PingAttack, PingDefend, PingLoot, AirdropSpawn,
     BossSummon, DangerZone, WelcomeKelu, CountDownEnterArea, CountDownAlarm);

struct UniversalSound {
  std::string UniversalSoundName;
  engine::Shared<engine::AudioClip> AudioClip;
  bool IsLoop = false;
  FIELDS(UniversalSoundName, AudioClip, IsLoop)
};

// The sound for each name in one scene. There is always an entry for every name, in order.
class VornSoundObject : public engine::Asset {
 public:
  std::vector<UniversalSound> UniversalSoundList;
  FIELDS(UniversalSoundList)

  void OnLoaded() override { UpdateList(); }
  // None if the name has no sound here.
  const UniversalSound* GetUniversalSound(UniversalSoundName name) const;
  engine::Shared<engine::AudioClip> GetAudioClip(UniversalSoundName name) const;
  // Removes the sounds but keeps an entry for every name.
  void ClearList();
  // Adds missing names, and removes duplicates and unknown ones.
  void UpdateList();
};

}  // namespace framework
