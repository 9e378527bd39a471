/*
 * Runs one state machine for each layer of the controller and poses the object from the clips of
 * the present states. In Advance, a layer calls the behaviours of a newly entered state, plays its
 * clip up to the transition that opens first, and spends what is left of the frame in the next
 * state; the layers are then posed together. Behaviours and clip events may call back into the
 * animator, so `m_Changes` is compared after them and the step is given up if it has moved.
 */
#include "engine/animation/Animator.h"

#include <algorithm>

#include "engine/animation/Rig.h"
#include "engine/core/Application.h"
#include "engine/core/Guard.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/reflect/Describe.h"
#include "engine/reflect/ValueCopier.h"

namespace engine {

REGISTER_CLASS(Animator, "Engine.Animator");

namespace {

// The largest number of transitions in one frame.
constexpr int MaxWays = 8;

// Seconds until the transition opens.
double UntilOpen(const AnimatorTransition& way, const AnimationClip* clip, double time) {
  const double length = clip ? clip->Length : 0;
  // `At` counts in clip lengths: 0.75 in a clip of 0.8 seconds opens at 0.6.
  const double opening = way.At * length;
  if (time < opening - Playhead::Tolerance) return opening - time;
  if (length <= 0 || !clip->IsLoop) return 0;
  // The transition opens once in each loop.
  const double inLoop = std::fmod(time + Playhead::Tolerance, length);
  // With the opening at 0.6 and a length of 0.8, the time 1.0 is 0.2 into the loop and leaves 0.4
  // seconds. The time 1.5 is 0.7 into the loop and gives 0, so the transition stays open until the
  // loop ends.
  const double opensAt = std::fmod(opening, length);
  // An `At` of 1 falls on the end of the loop, where the remainder is 0. At the time 1.0 this
  // leaves 0.6 seconds.
  if (opensAt < Playhead::Tolerance) return length - inLoop;
  return std::max(0.0, opensAt - inLoop);
}

std::shared_ptr<StateBehaviour> Copy(StateBehaviour& original) {
  const Class* type = Class::Of(typeid(original));
  // Without a registered class there is no copy, and Greet passes over the behaviour.
  if (type == nullptr) return nullptr;
  const auto copy = std::dynamic_pointer_cast<StateBehaviour>(type->CreateShared());
  ValueCopier().CopyMembers(*type, dynamic_cast<void*>(copy.get()), dynamic_cast<void*>(&original));
  return copy;
}

}  // namespace

Animator::Animator() = default;
Animator::~Animator() = default;

void Animator::SetController(Shared<AnimatorController> controller) {
  if (controller == m_Controller) return;
  m_Controller = std::move(controller);
  Begin();
}

void Animator::Begin() {
  ++m_Changes;
  m_Begun = m_Controller.Get();
  m_Values.clear();
  m_Layers.clear();
  m_Behaviours.clear();
  if (!m_Controller) return;
  for (const AnimatorParameter& parameter : m_Controller->ParameterList()) {
    m_Values.push_back(parameter.Start);
  }
  m_Layers.resize(m_Controller->LayerCount());
  for (std::size_t i = 0; i < m_Layers.size(); ++i) Enter(int(i), 0, 0);
}

void Animator::OnDisable() {
  ++m_Changes;
  // Disabling only the component keeps the state; it starts again only when the object itself is
  // inactive.
  if (!KeepsState && !GetObject().IsActiveInScene()) Begin();
}

const std::vector<AnimatorParameter>& Animator::Parameters() const {
  static const std::vector<AnimatorParameter> none;
  return m_Controller ? m_Controller->ParameterList() : none;
}

bool Animator::HasParameter(AnimatorKey key) const {
  return m_Controller && m_Controller->FindParameter(key.Hash) >= 0;
}

void Animator::Set(AnimatorKey key, double value) {
  const int index = m_Controller ? m_Controller->FindParameter(key.Hash) : -1;
  if (index < 0) return;
  // A value set before the first step would be wiped by a later Begin, so Begin runs now.
  if (!HasBegun()) Begin();
  m_Values[index] = value;
}

double Animator::Get(AnimatorKey key) const {
  const int index = m_Controller ? m_Controller->FindParameter(key.Hash) : -1;
  if (index < 0) return 0;
  return HasBegun() ? m_Values[index] : m_Controller->ParameterList()[index].Start;
}

void Animator::CrossFade(std::string_view state, float seconds, int layer) {
  if (!m_Controller || layer < 0 || layer >= int(m_Controller->LayerCount())) return;
  const int index = m_Controller->Layer(layer).FindState(state);
  if (index < 0) return;
  if (!HasBegun()) Begin();
  Enter(layer, index, seconds);
}

void Animator::PlayEnd(std::string_view state) {
  Play(state);
  if (CurrentState() != state || !StateOf(0)->Clip) return;
  m_Layers[0].Head.Seek(StateOf(0)->Clip->Length);
}

void Animator::Enter(int layer, int state, float blend) {
  ++m_Changes;
  const std::vector<AnimatorState>& states = m_Controller->Layer(layer).States;
  const bool isLoop =
      state < int(states.size()) && states[state].Clip && states[state].Clip->IsLoop;
  // The new state is not greeted yet: its behaviours are called in the next pass of AdvanceLayer,
  // not from here.
  m_Layers[layer] = {state, Playhead(isLoop), Time::Frame(), false};
  if (m_Rig) m_Rig->BlendFromHere(blend);
}

const AnimatorState* Animator::StateOf(int layer) const {
  if (!m_Controller || !HasBegun() || layer < 0 || layer >= int(m_Layers.size())) return nullptr;
  const std::vector<AnimatorState>& states = m_Controller->Layer(layer).States;
  const int index = m_Layers[layer].State;
  return index < int(states.size()) ? &states[index] : nullptr;
}

std::string_view Animator::CurrentState(int layer) const {
  const AnimatorState* state = StateOf(layer);
  return state ? std::string_view(state->Name) : std::string_view();
}

double Animator::SpeedOf(const AnimatorState& state) const {
  const double speed = state.SpeedParameter < 0 ? 1 : m_Values[state.SpeedParameter];
  return std::max(0.0, speed * state.Speed);
}

float Animator::CurrentLength(int layer) const {
  const AnimatorState* state = StateOf(layer);
  if (!state || !state->Clip) return 0;
  const double speed = SpeedOf(*state);
  // A clip of 1.2 seconds at speed 2 lasts 0.6. A stopped state gives the plain length instead of
  // a division by 0.
  return speed > 0 ? float(state->Clip->Length / speed) : state->Clip->Length;
}

void Animator::Advance(float seconds) {
  if (!HasBegun()) Begin();
  if (!m_Controller) return;
  const double played = std::max(0.0, double(seconds) * Speed);
  for (int i = 0; i < int(m_Layers.size()); ++i) {
    if (!AdvanceLayer(i, played)) return;  // the animator may not exist any more
  }
  if (Application::Current().IsHeadless()) return;
  const bool isNewState = m_PosedChanges != m_Changes;
  if (!CulledWith || isNewState || CulledWith->IsSeen()) return Pose(float(played));
  if (m_Rig) m_Rig->PassBlend(played);
  // A clip that ends while the object is invisible must still show its last pose.
  m_WasMoving = true;
}

bool Animator::AdvanceLayer(int layer, double seconds) {
  // The frame's time passed before the state was entered. A state reached through the loop below
  // still gets the rest of the frame.
  if (m_Layers[layer].EnteredIn == Time::Frame()) seconds = 0;
  // The limit ends a ring of transitions that take no time; the next frame goes on from the state
  // reached.
  for (int i = 0; i < MaxWays; ++i) {
    if (!Greet(layer)) return false;
    const AnimatorState* state = StateOf(layer);
    if (state == nullptr) return true;
    const double speed = SpeedOf(*state);
    double after = seconds * speed;
    // `after` goes in by value as the limit, and comes back as the time until the transition, or
    // unchanged if none opens. So the clip plays either up to the switch or for the whole step.
    const AnimatorTransition* way = FindWay(layer, after, after);
    if (!m_Layers[layer].Head.Advance(state->Clip, after, GetObject(), m_Changes)) return false;
    if (way == nullptr) return true;
    // `after` is clip time. In a frame of 0.1 seconds at speed 2, a transition after 0.06 uses
    // 0.03 seconds and leaves 0.07 for the next state.
    if (speed > 0) seconds = std::max(0.0, seconds - after / speed);
    for (const AnimatorCondition& condition : way->Conditions) {
      const AnimatorParameter& parameter = m_Controller->ParameterList()[condition.Parameter];
      // Only the triggers of the transition taken are used up; others stay set.
      if (parameter.Kind == AnimatorParameterKind::Trigger) m_Values[condition.Parameter] = 0;
    }
    Enter(layer, way->ToState, way->Blend);
  }
  return true;
}

const AnimatorTransition* Animator::FindWay(int layer, double within, double& after) const {
  const AnimatorTransition* first = nullptr;
  const int state = m_Layers[layer].State;
  const AnimationClip* clip = StateOf(layer)->Clip.Get();
  for (const AnimatorTransition& way : m_Controller->Layer(layer).Transitions) {
    if (!IsOpen(way, state)) continue;
    // Parameters that the game has changed since the last frame apply from now on, not from the
    // last frame.
    const double opens = way.At > 0 ? UntilOpen(way, clip, m_Layers[layer].Head.Time()) : within;
    // Of two that open at the same time, the one listed first wins.
    if (opens > within + Playhead::Tolerance || (first != nullptr && opens >= after)) continue;
    first = &way;
    after = opens;
  }
  return first;
}

bool Animator::IsOpen(const AnimatorTransition& way, int state) const {
  if (way.FromState >= 0 && way.FromState != state) return false;
  // A transition from any state must not restart the present state again and again. It may only do
  // so with a trigger.
  if (way.FromState < 0 && way.ToState == state && !way.UsesTrigger) return false;
  return std::all_of(way.Conditions.begin(), way.Conditions.end(),
                     [this](const AnimatorCondition& condition) {
                       return condition.IsMet(m_Values[condition.Parameter]);
                     });
}

bool Animator::Greet(int layer) {
  if (std::exchange(m_Layers[layer].IsGreeted, true)) return true;
  const AnimatorState* state = StateOf(layer);
  if (state == nullptr || state->Behaviours.empty()) return true;
  // A behaviour may set another controller, so this one is kept alive while its list is walked.
  const Shared<AnimatorController> kept = m_Controller;
  const uint32_t changes = m_Changes;
  for (const Shared<StateBehaviour>& original : state->Behaviours) {
    auto known = std::find_if(
        m_Behaviours.begin(), m_Behaviours.end(),
        [&](const OwnBehaviour& behaviour) { return behaviour.Original == original.Get(); });
    if (known == m_Behaviours.end()) {
      known = m_Behaviours.insert(known, {original.Get(), Copy(*original)});
    }
    // OnEnter may lead to Begin, which clears `m_Behaviours`; this reference keeps the running
    // behaviour alive.
    const std::shared_ptr<StateBehaviour> own = known->Own;
    if (own) Guard([&] { own->OnEnter(*this); });
    if (changes != m_Changes) return false;
  }
  return true;
}

void Animator::Pose(float seconds) {
  bool isMoving = false;
  for (std::size_t i = 0; i < m_Layers.size(); ++i) {
    const AnimatorState* state = StateOf(int(i));
    if (!state || !state->Clip || state->Clip->Curves.empty()) continue;
    isMoving |= !m_Layers[i].Head.HasEnded(*state->Clip);
    if (!m_Rig) m_Rig = std::make_unique<Rig>(GetObject());
  }
  if (!m_Rig) return;
  m_Rig->PassBlend(seconds);
  isMoving |= m_Rig->IsBlending();
  const bool wasMoving = std::exchange(m_WasMoving, isMoving);
  // The frame in which the last clip ends is still posed, because `wasMoving` is true there. After
  // that, nothing is done until something changes.
  if (!isMoving && !wasMoving && m_PosedChanges == m_Changes) return;
  m_PosedChanges = m_Changes;
  m_Rig->Rest();
  for (std::size_t i = 0; i < m_Layers.size(); ++i) {
    const AnimatorState* state = StateOf(int(i));
    if (state && state->Clip) m_Rig->Lay(state->Clip, m_Layers[i].Head.TimeIn(*state->Clip));
  }
  m_Rig->Show();
}

}  // namespace engine
