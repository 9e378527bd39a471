/*
 * Moves a timeline forward and tells the behaviours of its clips when they are entered, shown and
 * left. Advance prepares the parts, lets MoveTo handle what is due in order of time, and stops at
 * the end. Behaviours may call back into the director, so Pause, Stop and SetTime increase a
 * counter. The methods that call behaviours compare it afterwards and give up if it has changed.
 */
#include "engine/animation/Director.h"

#include <algorithm>
#include <limits>

#include "engine/animation/FindBelow.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(Director, "Engine.Director");

namespace {

// Added frame times can be slightly below the exact sum.
constexpr double Tolerance = 1e-6;

}  // namespace

double Director::Part::End() const {
  // A clip without a duration gets a short one, so that it is still entered and left. At start 2
  // it ends at 2.00001.
  return Clip->Start + std::max(double(Clip->Duration), 10 * Tolerance);
}

bool Director::Part::Contains(double time) const {
  return time >= Clip->Start - Tolerance && time < End() - Tolerance;
}

void Director::Prepare() {
  if (m_Parts && m_Parts->Source == Timeline) return;
  m_Parts = std::make_shared<Parts>();
  m_Parts->Source = Timeline;
  // The empty parts stay in place, because MoveTo reads them even without a timeline.
  if (!Timeline) return;
  for (const Shared<TimelineTrack>& track : Timeline->Tracks) {
    const Ref<Object> target = FindBelow(GetObject(), track->On);
    if (!target) {
      LogError(Timeline->Path() + ": " + GetObject().Path() + " has no " + track->On);
      continue;
    }
    for (const Shared<TimelineClip>& clip : track->Clips) {
      m_Parts->All.push_back({track.Get(), clip.Get(), target, clip->CreateBehaviour()});
    }
  }
}

void Director::Play() {
  if (m_IsPlaying) return;
  m_IsPlaying = true;
  m_IsPaused = false;
  // Advance passes no time in this frame, so that playing begins exactly at the present time.
  m_PlayedIn = engine::Time::Frame();
}

void Director::Pause() {
  if (!m_IsPlaying) return;
  ++m_Changes;
  m_IsPlaying = false;
  m_IsPaused = true;
}

void Director::Stop() {
  ++m_Changes;
  const bool hasPlayed = m_IsPlaying || m_IsPaused;
  m_IsPlaying = m_IsPaused = false;
  // The local pointer keeps the parts alive if a behaviour causes m_Parts to be replaced.
  if (const std::shared_ptr<Parts> parts = m_Parts) {
    for (Part& part : parts->All) {
      if (part.IsInside) Leave(part);
    }
  }
  // Reset only now, so that behaviours still see the time at which they were left. Listeners of
  // Stopped already see the start time, and can call Play again.
  m_Time = -1;
  if (hasPlayed) Stopped(*this);
}

void Director::SetTime(double seconds) {
  ++m_Changes;
  // Negative times are reserved for "at the start time".
  m_Time = std::max(0.0, seconds);
}

void Director::Advance(float seconds) {
  if (!m_IsPlaying) return;
  Prepare();
  const double end = Timeline ? Timeline->Duration : 0;
  const double passed = m_PlayedIn == engine::Time::Frame() ? 0 : seconds;
  if (MoveTo(std::min(Time() + passed, end)) && m_Time >= end - Tolerance) Stop();
}

bool Director::MoveTo(double time) {
  const std::shared_ptr<Parts> parts = m_Parts;
  const uint32_t changes = m_Changes;
  m_Time = Time();
  for (;;) {
    Part* next = nullptr;
    double due = time + Tolerance;
    for (Part& part : parts->All) {
      const double partDue = part.NextDue(m_Time);
      // If one clip ends when another starts, the end comes first.
      const bool isFirst = next == nullptr ? partDue <= due : partDue < due - Tolerance;
      // Let A end at 1 and B start at 1. If B comes first in the list, it is chosen first, and
      // this test then replaces it with A. B follows in the next round.
      const bool endsFirst = next != nullptr && partDue <= due && part.IsInside && !next->IsInside;
      if (!isFirst && !endsFirst) continue;
      next = &part;
      due = partDue;
    }
    if (next == nullptr) break;
    m_Time = std::max(m_Time, due);
    if (next->IsInside) {
      Leave(*next);
    } else {
      Enter(*next);
    }
    // The behaviour has paused, stopped or moved the director. Going on would overwrite the time
    // it has set.
    if (changes != m_Changes) return false;
  }
  m_Time = time;
  for (Part& part : parts->All) {
    // Clips entered at exactly this time have already been shown by Enter.
    if (!part.IsInside || part.ShownAt == m_Time) continue;
    Show(part);
    if (changes != m_Changes) return false;
  }
  return true;
}

// The next time at which the part has something to do, from the given time on.
double Director::Part::NextDue(double now) const {
  // After a jump by SetTime, the part does not match the time and is due at once.
  if (IsInside != Contains(now)) return now;
  if (IsInside) return End();
  return Clip->Start > now ? Clip->Start : std::numeric_limits<double>::infinity();
}

void Director::Enter(Part& part) {
  const uint32_t changes = m_Changes;
  part.IsInside = true;
  Call(part, &TimelineBehaviour::OnEnter);
  if (changes == m_Changes) Show(part);
}

void Director::Show(Part& part) {
  part.ShownAt = m_Time;
  Call(part, &TimelineBehaviour::OnFrame);
}

void Director::Leave(Part& part) {
  // Cleared before the call, so that a Stop from within OnLeave does not leave the part again.
  part.IsInside = false;
  Call(part, &TimelineBehaviour::OnLeave);
}

void Director::Call(Part& part, void (TimelineBehaviour::*hook)(const TimelineMoment&)) {
  // Only the call is skipped. The part still counts as entered or left.
  if (!part.Target || part.Behaviour == nullptr) return;
  // The behaviour gets the time since the start of its clip: 1.5 at time 3.5 if the clip starts at
  // 2.
  const TimelineMoment moment{*this, *part.Track, *part.Target, Time() - part.Clip->Start};
  Guard([&] { (part.Behaviour.get()->*hook)(moment); });
}

}  // namespace engine
