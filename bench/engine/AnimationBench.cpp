/*
 * Times three kinds of animation work: state machines of many characters, the posing of one
 * skeleton, and running tweens. Each benchmark builds its objects inside the scope of its own
 * application before the timed loop. Animators and tweens advance through the application's steps,
 * while the rig is driven directly.
 */
#include <benchmark/benchmark.h>

#include "engine/animation/Animator.h"
#include "engine/animation/Rig.h"
#include "engine/animation/Tween.h"
#include "engine/core/Application.h"

namespace {

using namespace engine;

// The clip has no curves. The animators use it like that, so their benchmark poses no bones, while
// PoseABody adds its own curves.
Shared<AnimationClip> MakeClip(float length) {
  Shared<AnimationClip> clip = New<AnimationClip>();
  clip->Length = length;
  clip->IsLoop = true;
  return clip;
}

// What a battle server does for its characters in each frame.
void StepHeadlessAnimators(benchmark::State& state) {
  Application application;
  Application::Scope scope(application);
  Shared<AnimatorController> controller = New<AnimatorController>();
  controller->Parameters = "bool running, trigger attacking, float attackspeed = 1";
  controller->States = {{"Idle", MakeClip(2)}, {"Run", MakeClip(0.7f)}, {"Attack", MakeClip(0.5f)}};
  controller->Transitions = {{"*", "Attack", "attacking"},
                             {"Idle", "Run", "running"},
                             {"Run", "Idle", "!running"},
                             {"Attack", "Idle", "", 1}};
  controller->OnLoaded();
  std::vector<Ref<Animator>> animators;
  for (int i = 0; i < 300; ++i) {
    animators.push_back(Object::Create("actor")->AddComponent<Animator>());
    animators.back()->SetController(controller);
  }
  int frame = 0;
  for (auto _ : state) {
    // Triggers one animator per step, beginning with number 1. Each gets its turn again after 300
    // steps of 0.02 s, which is 6 s and thus much longer than the attack clip of 0.5 s.
    animators[++frame % 300]->SetTrigger("attacking");
    application.Step(0.02);
  }
}
BENCHMARK(StepHeadlessAnimators)->Unit(benchmark::kMicrosecond);

// One body with twenty bones, on a client.
void PoseABody(benchmark::State& state) {
  Application application;
  Application::Scope scope(application);
  Ref<Object> body = Object::Create("body");
  Shared<AnimationClip> clip = MakeClip(1);
  for (int i = 0; i < 20; ++i) {
    const std::string name = "bone" + std::to_string(i);
    Object::Create(name, body);
    ClipCurve curve;
    // The curve refers to its bone by the name of the child object, so both have to use the same
    // string.
    curve.On = name;
    curve.Member = "rotation";
    curve.Keys = "0: 0,0,0; 0.3: 20,5,0; 0.6: -20,0,5; 1: 0,0,0";
    clip->Curves.push_back(curve);
  }
  clip->OnLoaded();
  Rig rig(*body);
  float time = 0;
  for (auto _ : state) {
    // Goes one frame past the end before it starts again: 0.992, 1.008, 0.
    time = time > 1 ? 0 : time + 0.016f;
    rig.Rest();
    rig.Lay(clip, time);
    rig.Show();
  }
}
BENCHMARK(PoseABody)->Unit(benchmark::kMicrosecond);

void StepTweens(benchmark::State& state) {
  Application application;
  Application::Scope scope(application);
  for (int i = 0; i < 1000; ++i) {
    Tween::MoveLocal(Object::Create("icon"), {float(i), 1, 0}, 1e6f);
  }
  for (auto _ : state) application.Step(0.02);
}
BENCHMARK(StepTweens)->Unit(benchmark::kMicrosecond);

}  // namespace
