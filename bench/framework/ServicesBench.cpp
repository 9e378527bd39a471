/*
 * Times the ways to reach a service of the framework, by system type, as a singleton and as a
 * cache memory, and a frame in which the services have no work from the benchmark. Each benchmark
 * first builds a Program, which starts the framework with three systems and then sets up the cache
 * system.
 */
#include <benchmark/benchmark.h>

#include "engine/reflect/Describe.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "framework/core/ZarnFramework.h"

namespace {

using framework::ZarnCacheSystem;
using framework::ZarnFramework;

class BenchManager : public framework::ZarnSingleton<BenchManager> {};
class BenchCache : public framework::ZarnCacheMemory {};
// The configuration in Program refers to the cache by this name, so both strings have to match.
REGISTER_CLASS(BenchCache, "Bench.Cache");

// An application with many services, among which a look-up has to search.
class Program {
 public:
  Program() {
    auto object = engine::Object::Create("Framework");
    // The framework must not start before it has its list of systems, so the object is activated
    // only after that.
    object->SetActive(false);
    object->AddComponent<ZarnFramework>()->m_SystemNameList = {
        "Zarn.Core.Inventory.ZarnInventorySystem", "Zarn.Core.Quest.ZarnQuestSystem",
        "Zarn.Core.Cache.ZarnCacheSystem"};
    object->SetActive(true);
    auto config = engine::Shared<framework::ZarnCacheConfig>::New();
    config->SubSystemCacheMemory = {"Bench.Cache"};
    // Works only after the activation above, which starts the system.
    ZarnFramework::GetSystem<ZarnCacheSystem>()->Init(config);
  }
  engine::Application& Application() { return m_Application; }

 private:
  engine::Application m_Application;
  engine::Application::Scope m_Scope{m_Application};
};

void GetSystem(benchmark::State& state) {
  Program program;
  for (auto _ : state) benchmark::DoNotOptimize(ZarnFramework::GetSystem<ZarnCacheSystem>().Get());
}
BENCHMARK(GetSystem);

void Singleton(benchmark::State& state) {
  Program program;
  for (auto _ : state) benchmark::DoNotOptimize(&BenchManager::I());
}
BENCHMARK(Singleton);

void GetCacheMemory(benchmark::State& state) {
  Program program;
  for (auto _ : state) {
    benchmark::DoNotOptimize(ZarnCacheSystem::GetCacheMemory<BenchCache>().Get());
  }
}
BENCHMARK(GetCacheMemory);

void IdleFrame(benchmark::State& state) {
  Program program;
  for (auto _ : state) program.Application().Step(0.016);
}
BENCHMARK(IdleFrame);

}  // namespace
