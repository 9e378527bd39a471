/*
 * Times a frame of the application with different numbers of busy objects, idle objects and
 * waiting routines, and compares access through a Ref with that through a plain pointer. The first
 * argument set has no load but the host, which shows the basic cost of a step.
 */
#include <benchmark/benchmark.h>

#include "engine/core/Application.h"
#include "engine/core/Object.h"

namespace {

using engine::Component;
using engine::Object;
using engine::Ref;

class Worker : public Component {
 public:
  void OnUpdate() override { benchmark::DoNotOptimize(++Count); }
  int Count = 0;
};
// Does not override OnUpdate, unlike Worker.
class Idler : public Component {
 public:
  int Count = 0;
};

engine::Routine Sleep() {
  // Far longer than a run: at 0.016 s a step, it would take over 60 billion steps.
  co_await engine::Seconds(1e9);
}

// A frame in which some objects have work, while many others have none and many routines are
// waiting.
void Frame(benchmark::State& state) {
  engine::Application application;
  engine::Application::Scope scope(application);
  for (int i = 0; i < state.range(0); ++i) Object::Create("worker")->AddComponent<Worker>();
  for (int i = 0; i < state.range(1); ++i) Object::Create("idler")->AddComponent<Idler>();
  Ref<Idler> host = Object::Create("host")->AddComponent<Idler>();
  for (int i = 0; i < state.range(2); ++i) host->StartRoutine(Sleep());
  for (auto _ : state) application.Step(0.016);
}
BENCHMARK(Frame)
    ->ArgNames({"workers", "idlers", "sleepers"})
    ->Args({0, 0, 0})
    ->Args({200, 0, 0})
    ->Args({200, 9800, 0})
    ->Args({200, 9800, 10000});

void ReadThroughPointer(benchmark::State& state) {
  Idler component;
  Idler* pointer = &component;
  // Makes the compiler forget where the pointer leads, so that the access in the loop is not
  // resolved beforehand.
  benchmark::DoNotOptimize(pointer);
  for (auto _ : state) benchmark::DoNotOptimize(++pointer->Count);
}
BENCHMARK(ReadThroughPointer);

void ReadThroughRef(benchmark::State& state) {
  Idler component;
  Ref<Idler> reference = &component;
  benchmark::DoNotOptimize(reference);
  for (auto _ : state) benchmark::DoNotOptimize(++reference->Count);
}
BENCHMARK(ReadThroughRef);

}  // namespace
