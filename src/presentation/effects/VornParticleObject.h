#pragma once

#include <string>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/reflect/Fields.h"

namespace battle {
class VornActorBase;
}

namespace presentation {

struct ParticleInfo {
  std::string Name;
  bool IsNormalAttack = false;  // plays at the speed of the actor's attacks
  bool IsAttachBone = false;
  bool IsAttachRotation = false;
  engine::Shared<engine::AudioClip> Sfx;
  FIELDS(Name, IsNormalAttack, IsAttachBone, IsAttachRotation, Sfx)
};

// The effects that start together when an animation clip raises an event.
class VornParticleObject : public engine::Asset {
 public:
  std::vector<ParticleInfo> ParticleInfoList;
  FIELDS(ParticleInfoList)

  void SpawnParticle(battle::VornActorBase& actor) const;
};

}  // namespace presentation
