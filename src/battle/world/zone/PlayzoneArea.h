#pragma once

#include <algorithm>
#include <cmath>

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/reflect/Fields.h"

namespace battle {

class VornActorCharacter;

// Of the circle around a map's middle from which the zone first shrinks, on the server and on every
// client. It holds the map's corners, whoever stands there included. All in metres.
inline float FirstCircleDiameter(float sizeX, float sizeZ) {
  return std::max(1.2F * std::max(sizeX, sizeZ), 1.02F * std::hypot(sizeX, sizeZ));
}

// Says every frame of every character whether it stands in the safe zone: a circle around this
// component's object, as wide as the object is scaled in the world.
class PlayzoneArea : public engine::Component {
 public:
  engine::Event<VornActorCharacter&> OnPlayerEnterPlayzone;
  engine::Event<VornActorCharacter&> OnPlayerExitPlayzone;
  bool IsTutorial = false;  // tests the own character alone
  FIELDS(IsTutorial)

  float GetCurrentPlayZoneSize() const;  // the diameter in metres
  void CheckCharacterDistance(VornActorCharacter& character, float size);

  void OnUpdate() override;
};

}  // namespace battle
