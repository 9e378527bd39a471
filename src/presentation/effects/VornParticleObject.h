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
  bool IsNormalAttack = false;  // plays at the actor's attack speed
  bool IsAttachBone = false;
  bool IsAttachRotation = false;
  engine::Shared<engine::AudioClip> Sfx;
  FIELDS(Name, IsNormalAttack, IsAttachBone, IsAttachRotation, Sfx)
};

// Effects that an event of an animation clip starts together on an actor.
class VornParticleObject : public engine::Asset {
 public:
  std::vector<ParticleInfo> ParticleInfoList;
  FIELDS(ParticleInfoList)

  void SpawnParticle(battle::VornActorBase& actor) const;
};

}  // namespace presentation
