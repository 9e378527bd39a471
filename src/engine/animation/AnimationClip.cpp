/*
 * Prepares a loaded clip: parses its events, readies its curves, and works out the length if none
 * is given.
 */
#include "engine/animation/AnimationClip.h"

#include <algorithm>

#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(AnimationClip, "Engine.AnimationClip");

void AnimationClip::OnLoaded() {
  m_Events.clear();
  for (const TimedText& event : ParseTimedTexts(Events, Path())) {
    m_Events.emplace_back(event.Time, event.Text, Path());
  }
  for (ClipCurve& curve : Curves) curve.Prepare(IsLoop ? Length : 0, Path());
  if (Length > 0) return;
  Length = 0;
  if (!m_Events.empty()) Length = m_Events.back().Time();
  // A last event at 0.5 and a last key at 0.8 give a length of 0.8.
  for (const ClipCurve& curve : Curves) Length = std::max(Length, curve.LastTime());
}

}  // namespace engine
