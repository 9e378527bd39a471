#pragma once

#include <string>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/content/Asset.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"

namespace framework {

// The sounds that screens and the announcer ask for by name.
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

// What each of them sounds like in one scene: always an entry for every name, in their order.
class VornSoundObject : public engine::Asset {
 public:
  std::vector<UniversalSound> UniversalSoundList;
  FIELDS(UniversalSoundList)

  void OnLoaded() override { UpdateList(); }
  // None where the name has no sound here.
  const UniversalSound* GetUniversalSound(UniversalSoundName name) const;
  engine::Shared<engine::AudioClip> GetAudioClip(UniversalSoundName name) const;
  // The names stay, without sounds.
  void ClearList();
  // Adds the names that are missing, and drops what is no name or comes twice.
  void UpdateList();
};

}  // namespace framework
