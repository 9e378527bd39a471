/*
 * Times physics steps in which actors move among trigger volumes, and searches for the volumes
 * around an actor. Both benchmarks use a Match, which places everything at random and does one
 * step before the clock starts. The number of volumes is the argument, while the number of actors
 * stays at 430.
 */
#include <benchmark/benchmark.h>

#include <array>

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/math/Random.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/SphereCollider.h"

namespace engine {
namespace {

// A match with 430 walking actors and a variable number of trigger volumes. The map grows with that
// number, so that the density stays the same.
class Match {
 public:
  // Gives each volume an area of 100: 500 volumes make a side of about 224, and 50,000 one of
  // about 2236.
  explicit Match(int volumes) : m_Size(10.0f * std::sqrt(float(volumes))) {
    for (int i = 0; i < volumes; ++i) {
      Ref<SphereCollider> volume = Put<SphereCollider>("volume", "HidingArea");
      volume->SetRadius(2);
      volume->SetTrigger(true);
    }
    for (int i = 0; i < 430; ++i)
      m_Actors.push_back(&Put<CapsuleCollider>("actor", "Actor")->GetObject());
    m_Application.Step(0.02);
  }
  void Step() {
    // The direction changes with every step, so the actors are back after two steps and do not
    // drift away, however long the benchmark runs.
    m_Way = -m_Way;
    for (const Ref<Object>& actor : m_Actors) actor->SetPosition(actor->Position() + m_Way);
    m_Application.Step(0.02);
  }
  const std::vector<Ref<Object>>& Actors() const { return m_Actors; }

 private:
  template <class T>
  Ref<T> Put(const char* name, const char* layer) {
    Ref<Object> object = Object::Create(name);
    object->SetLayer(LayerIndex(layer));
    object->SetPosition({m_Random.NextFloat(0.0f, m_Size), 0, m_Random.NextFloat(0.0f, m_Size)});
    return object->AddComponent<T>();
  }

  Application m_Application;
  // The constructor creates objects, which needs this scope. Being a member, it is ready before
  // the constructor's body runs.
  Application::Scope m_Scope{m_Application};
  Random m_Random;
  float m_Size;
  Vector3 m_Way{0.1f, 0, 0.1f};
  std::vector<Ref<Object>> m_Actors;
};

void TriggerStep(benchmark::State& state) {
  Match match(int(state.range(0)));
  for (auto _ : state) match.Step();
}
BENCHMARK(TriggerStep)->Arg(500)->Arg(5000)->Arg(50000)->Unit(benchmark::kMicrosecond);

void OverlapSphere(benchmark::State& state) {
  Match match(int(state.range(0)));
  std::array<Ref<Collider>, 50> found;
  std::size_t next = 0;
  for (auto _ : state) {
    const Vector3 center = match.Actors()[next++ % match.Actors().size()]->Position();
    // A volume of radius 2 is touched up to a distance of 12, so about 4.5 of them are expected
    // (144 pi / 100), far fewer than the array can hold.
    benchmark::DoNotOptimize(Physics::OverlapSphere(center, 10, LayerMask({"HidingArea"}), found));
  }
}
BENCHMARK(OverlapSphere)->Arg(500)->Arg(5000)->Arg(50000);

}  // namespace
}  // namespace engine
