/*
 * Turns a wanted world height into a local height for the anchor whenever the component is
 * enabled, by dividing it by the anchor's total scale.
 */
#include "ui/wardrobe/PreviewCharacterSpawnPoint.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/RectTransform.h"

namespace ui {

REGISTER_CLASS(PreviewCharacterSpawnPoint, "Zarn.Vorn.Ui.PreviewCharacterSpawnPoint");

void PreviewCharacterSpawnPoint::CalculateNewPosition() {
  engine::Object& anchor = m_Camera->GetObject();
  const float scale = anchor.LossyScale().y;
  // Dividing by zero would give no usable height, so the anchor stays where it is.
  if (scale == 0) return;
  engine::Vector3 place = anchor.LocalPosition();
  // A height of 3 at a scale of 0.5 gives a local y of 6.
  place.y = m_YPosition / scale;
  anchor.SetLocalPosition(place);
}

}  // namespace ui
