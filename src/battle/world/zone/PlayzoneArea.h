#pragma once

#include <algorithm>
#include <cmath>

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/reflect/Fields.h"

namespace battle {

class VornActorCharacter;

// The diameter of the circle from which the zone starts to shrink, on the server and on every
// client. The circle contains the whole map including its corners. All sizes are in metres.
inline float FirstCircleDiameter(float sizeX, float sizeZ) {
  return std::max(1.2F * std::max(sizeX, sizeZ), 1.02F * std::hypot(sizeX, sizeZ));
}

// Whether the character stands completely in the circle.
bool IsInCircle(const VornActorCharacter& character, const engine::Vector3& center, float diameter);

// Tells every character in each frame whether it stands in the safe zone. The zone is a circle
// around this object, and its diameter is the object's scale in the world.
class PlayzoneArea : public engine::Component {
 public:
  engine::Event<VornActorCharacter&> OnPlayerEnterPlayzone;
  engine::Event<VornActorCharacter&> OnPlayerExitPlayzone;
  bool IsTutorial = false;  // checks only the local character
  FIELDS(IsTutorial)

  float GetCurrentPlayZoneSize() const;  // the diameter in metres
  void CheckCharacterDistance(VornActorCharacter& character, float size);

  void OnUpdate() override;
};

}  // namespace battle
