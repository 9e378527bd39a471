/*
 * Keeps timed markers on the map. Each pin takes a marker from the pool and stores an absolute end
 * time, and every late update first returns the expired markers and then places the rest again, so
 * pins follow changes of the view or of their actor.
 */
#include "ui/hud/map/ManagePinBase.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Mathf.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "framework/resources/VornObjectPool.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Clamp;
using engine::Object;
using engine::RectOf;
using engine::Ref;
using engine::Shared;
using engine::Sprite;
using engine::Time;
using engine::ToText;
using engine::Vector2;

REGISTER_CLASS(NotificationUI, "Zarn.Vorn.Widget.NotificationUI");
REGISTER_CLASS(ManagePinBase, "Zarn.Vorn.Widget.ManagePinBase");

void NotificationUI::SetImage(const Shared<Sprite>& sprite) {
  ShowSprite(m_Image, sprite);
}

void NotificationUI::SetTime(float seconds) {
  // The cast drops the fraction, so 4.9 shows 4 and the last second shows 0.
  if (m_Text) m_Text->Text = ToText(int(seconds));
}

void ManagePinBase::SpawnIcon(const Shared<Sprite>& sprite, Vector2 point, float seconds,
                              Ref<Object> actor) {
  const Ref<NotificationUI> marker = m_PinPool->GetObject<NotificationUI>(true);
  marker->GetObject().SetParent(m_PinParent, false);
  marker->SetImage(sprite);
  Show(m_PinList.emplace_back(Pin{marker, point, actor, Time::Now() + seconds}));
}

void ManagePinBase::OnLateUpdate() {
  std::erase_if(m_PinList, [this](const Pin& pin) {
    const bool isOver = !(Time::Now() < pin.EndTime);
    // The marker must go back here, because the pin that refers to it is erased next.
    if (isOver) m_PinPool->Pool(&pin.Marker->GetObject());
    return isOver;
  });
  for (const Pin& pin : m_PinList) Show(pin);
}

void ManagePinBase::Show(const Pin& pin) const {
  Vector2 place = m_View.ToMapUnpadded(pin.Point);
  // On the minimap, a far pin is held at the box's edge. With the actor at x = 500 and a half size
  // of 160, a point at 900 is drawn at 660.
  if (pin.Actor && !m_View.IsFull) {
    const Vector2 actor = m_View.ToMapUnpadded(GroundPoint(pin.Actor->Position()));
    const Vector2 min = actor - m_DefineHalfSize;
    const Vector2 max = actor + m_DefineHalfSize;
    place = {Clamp(place.x, min.x, max.x), Clamp(place.y, min.y, max.y)};
  }
  RectOf(pin.Marker->GetObject()).SetAnchoredPosition(place);
  pin.Marker->SetTime(float(pin.EndTime - Time::Now()));
}

}  // namespace ui
