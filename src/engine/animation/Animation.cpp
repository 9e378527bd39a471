/*
 * Plays one clip at a time on an object and starts queued clips as earlier ones end. Each frame,
 * Advance moves the present state's playhead, poses the object and then looks whether the clip has
 * ended. Clip events and posing can run code that calls back into the player, so `m_Changes`
 * counts each switch and tells Advance to give up the rest of its step.
 */
#include "engine/animation/Animation.h"

#include <algorithm>

#include "engine/animation/Rig.h"
#include "engine/core/Application.h"
#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(Animation, "Engine.Animation");

Animation::Animation() = default;
Animation::~Animation() = default;

// A state is made on first use and kept, so its Speed lasts from one play to the next. The states
// are allocated one by one, because `m_Current` and the queue point to them while the list grows.
AnimationState* Animation::StateOf(const Shared<AnimationClip>& clip) {
  for (const auto& state : m_States) {
    if (state->Clip() == clip) return state.get();
  }
  m_States.emplace_back(new AnimationState(clip));
  return m_States.back().get();
}

Ref<AnimationState> Animation::Find(std::string_view name) {
  if (Clip && Clip->Name() == name) return StateOf(Clip);
  for (const Shared<AnimationClip>& clip : Clips) {
    if (clip && clip->Name() == name) return StateOf(clip);
  }
  return nullptr;
}

bool Animation::CrossFade(std::string_view name, float seconds) {
  const Ref<AnimationState> state = Find(name);
  if (state) Start(*state, seconds);
  return bool(state);
}

bool Animation::PlayQueued(std::string_view name) {
  const Ref<AnimationState> state = Find(name);
  if (!state) return false;
  if (m_Current == nullptr) {
    Start(*state, 0);
  } else {
    m_Queue.push_back(state.Get());
  }
  return true;
}

void Animation::Start(AnimationState& state, float blend) {
  // Starting the present state again keeps its time; a different one is ended first and goes back
  // to 0.
  if (m_Current != &state) End();
  ++m_Changes;
  m_Current = &state;
  m_StartedIn = Time::Frame();
  if (m_Rig) m_Rig->BlendFromHere(blend);
}

void Animation::End() {
  ++m_Changes;
  if (m_Current != nullptr) m_Current->SetTime(0);
  m_Current = nullptr;
}

void Animation::Stop() {
  End();
  m_Queue.clear();
}

void Animation::OnEnable() {
  MovingComponent::OnEnable();
  if (Clip && m_Current == nullptr) Start(*StateOf(Clip), 0);
}

void Animation::Advance(float seconds) {
  if (m_Current == nullptr) return;
  AnimationState& state = *m_Current;
  // A clip started in this frame does not move on yet, since the frame's time passed before its
  // start.
  if (m_StartedIn == Time::Frame()) seconds = 0;
  const double played = std::max(0.0, double(seconds) * state.Speed);
  if (!state.m_Head.Advance(state.m_Clip, played, GetObject(), m_Changes)) return;
  if (m_Rig) m_Rig->PassBlend(seconds);
  const uint32_t changes = m_Changes;
  Pose(state.m_Clip, state.Time());
  // If code has changed the clip during Pose, ending it here would stop the new one.
  if (changes != m_Changes || !state.m_Head.HasEnded(*state.m_Clip)) return;
  End();
  if (m_Queue.empty()) return;
  AnimationState* next = m_Queue.front();
  m_Queue.erase(m_Queue.begin());
  Start(*next, 0);
}

void Animation::Sample(const Shared<AnimationClip>& clip, float time) {
  if (m_Rig) m_Rig->BlendFromHere(0);
  Pose(clip, time);
}

void Animation::Pose(const Shared<AnimationClip>& clip, float time) {
  if (Application::Current().IsHeadless()) return;
  if (!m_Rig) m_Rig = std::make_unique<Rig>(GetObject());
  m_Rig->Rest();
  m_Rig->Lay(clip, time);
  m_Rig->Show();
}

}  // namespace engine
