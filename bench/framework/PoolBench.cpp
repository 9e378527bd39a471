/*
 * Times taking an object from a pool and returning it, with 1, 100 or 10,000 other copies in use,
 * with and without a parent for the copy taken.
 */
#include <benchmark/benchmark.h>

#include "engine/core/Application.h"
#include "framework/resources/VornObjectPoolingManager.h"

namespace framework {
namespace {

using engine::Object;
using engine::Ref;

// Takes and returns one effect while many others are in use.
void TakeAndReturn(benchmark::State& state) {
  engine::Application application;
  engine::Application::Scope scope(application);
  const Ref<Object> spark = Object::CreateTemplate("Spark");
  const int copiesOut = int(state.range(0));
  // More than are ever out together, which is copiesOut + 1.
  VornObjectPoolingManager::Add(ObjectType::Particle, spark, "", copiesOut + 10);
  const Ref<Object> world = Object::Create("World");
  const Ref<Object> parent = state.range(1) ? world : nullptr;
  const auto take = [&] {
    return VornObjectPoolingManager::Get(ObjectType::Particle, "Spark", parent);
  };
  // These copies are never returned, so their number stays the same during the measurement.
  for (int i = 0; i < copiesOut; ++i) take();
  for (auto _ : state) {
    VornObjectPoolingManager::Return(ObjectType::Particle, take());
  }
}
BENCHMARK(TakeAndReturn)->ArgNames({"out", "moved"})->ArgsProduct({{1, 100, 10000}, {false, true}});

}  // namespace
}  // namespace framework
