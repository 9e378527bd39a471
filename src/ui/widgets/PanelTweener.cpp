/*
 * Slides a panel by blending the anchors and offsets of two markers. Both directions go through
 * SlideTo, which starts a routine or, if the panel cannot slide now, jumps to the target; either
 * way ends in Arrive. Until then the slide is kept in m_PendingSlide, so that OnEnable can run it
 * again from its beginning.
 */
#include "ui/widgets/PanelTweener.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/RectTransform.h"

namespace ui {

using engine::Callback;
using engine::RectTransform;

REGISTER_CLASS(PanelTweener, "Zarn.Vorn.Ui.PanelTweener");

void PanelTweener::SetMainPanel(engine::Ref<RectTransform> panel) {
  MainPanel = panel;
  PutAt(0);
}

void PanelTweener::ToStartPoint(Callback<> startCallback, Callback<> endCallback) {
  startCallback();
  SlideTo(0, std::move(endCallback));
}

void PanelTweener::ToEndPoint(Callback<> startCallback, Callback<> endCallback) {
  startCallback();
  SlideTo(1, std::move(endCallback));
}

void PanelTweener::OnEnable() {
  m_PendingSlide();
}

void PanelTweener::SlideTo(float place, Callback<> endCallback) {
  StopAllRoutines();
  const bool canSlide = place > 0 ? GetObject().IsActiveInScene() : IsActiveAndEnabled();
  if (!canSlide) return Arrive(place, endCallback);
  m_PendingSlide = [=, this] {
    StopAllRoutines();
    StartRoutine(Slide(place, endCallback));
  };
  m_PendingSlide();
}

engine::Routine PanelTweener::Slide(float place, Callback<> endCallback) {
  for (float elapsed = 0; elapsed < TweenTime;) {
    elapsed += engine::Time::Delta();
    const float done = std::min(1.0F, elapsed / TweenTime);
    // Towards the start point the place runs backwards: after 0.1 of 0.5 seconds, done is 0.2 and
    // the place is 0.8.
    PutAt(place > 0 ? done : 1 - done);
    OnTweenEvent();
    co_await engine::NextFrame();
  }
  Arrive(place, endCallback);
}

void PanelTweener::Arrive(float place, Callback<> endCallback) {
  PutAt(place);
  // Cleared before the callback, because a new slide started there must stay pending.
  m_PendingSlide = nullptr;
  endCallback();
}

void PanelTweener::PutAt(float place) {
  if (!MainPanel) return;
  const auto between = [&](engine::Vector2 (RectTransform::*value)() const) {
    return (*StartPoint.*value)() * (1 - place) + (*EndPoint.*value)() * place;
  };
  MainPanel->SetAnchors(between(&RectTransform::AnchorMin), between(&RectTransform::AnchorMax));
  MainPanel->SetOffsetMin(between(&RectTransform::OffsetMin));
  MainPanel->SetOffsetMax(between(&RectTransform::OffsetMax));
}

}  // namespace ui
