/*
 * Moves one object towards another, a step per update, until time multiplied by speed reaches the
 * distance measured at the start.
 */
#include "ui/shop/gacha/GachaPreviewCharacter.h"

#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"

namespace ui {

using engine::Object;
using engine::Ref;

REGISTER_CLASS(GachaPreviewCharacter, "Zarn.Vorn.Gacha.GachaPreviewCharacter");

void GachaPreviewCharacter::StartMove(Ref<Object> moving, Ref<Object> target) {
  CameraPosition = moving;
  NextargetPosition = target;
  startTime = engine::Time::Now();
  journeyLength = Distance(moving->Position(), target->Position());
}

void GachaPreviewCharacter::OnUpdate() {
  if (!CameraPosition) return;
  const float way = float(engine::Time::Now() - startTime) * speed;
  // Also catches a distance of 0, by which the share below would be divided.
  const bool isThere = way >= journeyLength;
  const engine::Vector3 target = NextargetPosition->Position();
  // Each step starts from the present position, so the shares add up: 0.1 and then 0.2 leave 0.9 *
  // 0.8 = 0.72 of the way.
  CameraPosition->SetPosition(
      isThere ? target : Lerp(CameraPosition->Position(), target, way / journeyLength));
  if (isThere) StopMove();
}

}  // namespace ui
