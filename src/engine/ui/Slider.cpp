/*
 * Turns pointer positions into a limited value and shows it through anchors. Follow maps a touch
 * to a value, Set rounds, limits, stores and reports it, and ShowValue places the fill and the
 * knob. If the element has no graphic, OnCreate first builds a track, a fill and a knob.
 */
#include "engine/ui/Slider.h"

#include <cmath>

#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/WidgetParts.h"

namespace engine {

REGISTER_CLASS(Slider, "Engine.Slider");

namespace {

constexpr float KnobSize = 44;
constexpr float TrackHeight = 16;

}  // namespace

void Slider::OnCreate() {
  if (!HasGraphic(GetObject())) {
    RectTransform& track = AddPart(GetObject(), "Track");
    track.SetAnchors({0, 0.5f}, {1, 0.5f});
    track.SetSizeDelta({-KnobSize / 2, TrackHeight});
    AddShape(track.GetObject(), "Track");
    Fill = &AddPart(track.GetObject(), "Fill");
    AddShape(Fill->GetObject(), "Fill");
    // The middle of the knob stays between the rounded ends of the track.
    RectTransform& way = AddPart(GetObject(), "Way");
    way.SetSizeDelta({-KnobSize, 0});
    Knob = &AddPart(way.GetObject(), "Knob");
    Knob->SetSizeDelta({KnobSize, KnobSize});
    Target = &AddShape(Knob->GetObject(), "Knob");
  }
  SetSilently(m_Value);
  // Needed even after SetSilently, which returns early if rounding and limits leave the value as
  // it was.
  ShowValue();
}

void Slider::SetMax(float max) {
  m_Max = max;
  Set(m_Value, true);
  // The knob can move although the value stays: from a minimum of 0, 5 of 10 is half and 5 of 20 a
  // quarter.
  ShowValue();
}

void Slider::OnPointerDown(PointerEvent& event) {
  Selectable::OnPointerDown(event);
  Follow(event);
}

void Slider::OnDrag(PointerEvent& event) {
  Follow(event);
}

void Slider::Follow(const PointerEvent& event) {
  if (!CanInteract()) return;
  // Measures along the knob's parent, to which the knob's anchors refer. If that reaches from -100
  // to 100, a touch at 50 is at 0.75.
  const Ref<Object> parent = Knob ? Knob->GetObject().Parent() : nullptr;
  const RectTransform& way = RectOf(parent ? *parent : GetObject());
  Vector2 point;
  if (!way.ScreenToLocal(event.Position, point)) return;
  const Rect rect = way.GetRect();
  SetValue(Lerp(m_Min, m_Max, InverseLerp(rect.x, rect.x + rect.width, point.x)));
}

void Slider::Set(float value, bool tells) {
  if (IsWhole) value = std::round(value);
  value = Clamp(value, m_Min, std::max(m_Min, m_Max));
  if (value == m_Value) return;
  // Stored before OnChange is raised, so listeners that call Value get the new one.
  m_Value = value;
  ShowValue();
  if (tells) OnChange(value);
}

void Slider::ShowValue() {
  const float share = InWholePixels(RectOf(GetObject()), NormalizedValue(), 0);
  if (Fill) Fill->SetAnchors({0, Fill->AnchorMin().y}, {share, Fill->AnchorMax().y});
  if (Knob) {
    Knob->SetAnchors({share, 0.5f}, {share, 0.5f});
    Knob->SetAnchoredPosition({0, Knob->AnchoredPosition().y});
  }
}

}  // namespace engine
