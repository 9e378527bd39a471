/*
 * Times the navigation on a random town: baking its mesh, a frame with many moving agents, short
 * path searches and rays. Town owns the application and the random numbers, and fills a map that
 * stays inactive until Bake is called. The benchmarks for frames, paths and rays therefore bake
 * first and search afterwards. Only BakeTown measures the baking itself.
 */
#include <benchmark/benchmark.h>

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/math/Random.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavBlock.h"
#include "engine/navigation/NavFloor.h"
#include "engine/navigation/NavMesh.h"
#include "engine/navigation/Navigation.h"

namespace engine {
namespace {

constexpr float MapSize = 600;

// A map with 250 houses, their doors, and other obstacles.
class Town {
 public:
  Town() {
    // Keeps the mesh, the floor and the blocks asleep while they are added, so that the whole map
    // starts at once in Bake.
    m_Map->SetActive(false);
    m_Map->AddComponent<NavMesh>();
    Ref<Object> ground = Object::Create("ground", m_Map);
    ground->SetPosition({MapSize / 2, 0, MapSize / 2});
    ground->AddComponent<NavFloor>()->Size = {MapSize, MapSize};
    for (int i = 0; i < 250; ++i) AddHouse(m_Random.NextFloat(8, 18), m_Random.NextFloat(8, 18));
    for (int i = 0; i < 1000; ++i) {
      const float width = m_Random.NextFloat(0.4f, 2), depth = m_Random.NextFloat(0.4f, 2);
      // The center is at half the height, so the block stands on the ground. The fences and walls
      // follow the same rule.
      AddBlock(PutSomewhere("tree"), {0, 1, 0}, {width, 2, depth}, NavArea::NotWalkable);
    }
    for (int i = 0; i < 400; ++i) {
      const float width = m_Random.NextFloat(0.4f, 4);
      AddBlock(PutSomewhere("fence"), {0, 0.5f, 0}, {width, 1, 0.5f}, NavArea::LowObstacle);
    }
  }
  void Bake() { m_Map->SetActive(true); }
  void Step() { m_Application.Step(0.02); }
  Random& Dice() { return m_Random; }
  Vector3 Somewhere() {
    return {m_Random.NextFloat(1, MapSize - 1), 0, m_Random.NextFloat(1, MapSize - 1)};
  }

 private:
  // Does not check for other objects, so houses, trees and fences can overlap.
  Ref<Object> PutSomewhere(const char* name) {
    Ref<Object> object = Object::Create(name, m_Map);
    object->SetPlacement(Somewhere(), Quaternion::Euler(0, m_Random.NextFloat(0, 360), 0));
    return object;
  }
  static void AddBlock(Ref<Object> object, const Vector3& center, const Vector3& size,
                       NavArea area) {
    Ref<NavBlock> block = object->AddComponent<NavBlock>();
    block->Center = center;
    block->Size = size;
    block->Area = area;
  }
  // Three full walls and a front with a gap for the door. With a width of 10, each front piece is
  // 4 wide and centered at 3 or -3, so the pieces cover 1 to 5 on both sides and leave the 2 in
  // the middle open. The width has to be greater than that of the door.
  void AddHouse(float width, float depth) {
    Ref<Object> house = PutSomewhere("house");
    const auto wall = [&](const Vector3& center, const Vector3& size) {
      AddBlock(house, center, size, NavArea::NotWalkable);
    };
    constexpr float thick = 0.3f, high = 3, door = 2;
    const float front = (width - door) / 2;
    wall({-width / 2, high / 2, 0}, {thick, high, depth});
    wall({width / 2, high / 2, 0}, {thick, high, depth});
    wall({0, high / 2, depth / 2}, {width, high, thick});
    wall({-(door + front) / 2, high / 2, -depth / 2}, {front, high, thick});
    wall({(door + front) / 2, high / 2, -depth / 2}, {front, high, thick});
  }

  Application m_Application;
  // Has to come after the application and before m_Map, whose object is created within this scope.
  Application::Scope m_Scope{m_Application};
  Random m_Random;
  Ref<Object> m_Map = Object::Create("map");
};

void BakeTown(benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    auto town = std::make_unique<Town>();
    state.ResumeTiming();
    town->Bake();
    state.PauseTiming();
    // Destroys the town while the clock is stopped, and before the next one creates its
    // application.
    town.reset();
    state.ResumeTiming();
  }
}
BENCHMARK(BakeTown)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

// A frame of a match. 130 players and bots are moved directly and ask for a path every 2 s. 300
// monsters follow their own paths.
void MatchFrame(benchmark::State& state) {
  Town town;
  town.Bake();
  std::vector<Ref<NavAgent>> agents;
  for (int i = 0; i < 430; ++i) {
    Ref<Object> actor = Object::Create("actor");
    actor->SetPosition(town.Somewhere());
    Ref<NavAgent> agent = actor->AddComponent<NavAgent>();
    agent->AreaMask = NavAreaMask(NavArea::Walkable);
    agent->TurnsObject = false;
    // The first 130 are moved by the loop below, so they must not walk by themselves as well.
    if (i < 130) agent->Speed = 0;
    agents.push_back(agent);
  }
  const float reach = float(state.range(0));
  int frame = 0;
  double pending = 0;
  for (auto _ : state) {
    for (int i = 0; i < 430; ++i) {
      NavAgent& agent = *agents[i];
      const bool isBot = i < 130;
      // Adding i spreads the requests over the frames. At 0.02 s a frame, a bot asks every 2 s and
      // a monster every 5 s. In frame 0, these are the bots 0 and 100 and the monster 250.
      if ((frame + i) % (isBot ? 100 : 250) == 0) {
        const float way = isBot ? reach : 10;
        agent.SetDestination(
            agent.GetObject().Position() +
            Vector3(town.Dice().NextFloat(-way, way), 0, town.Dice().NextFloat(-way, way)));
      }
      pending += agent.IsPathPending();
      if (!isBot || !agent.HasPath()) continue;
      const Vector3 heading = agent.SteeringTarget() - agent.GetObject().Position();
      // 0.08 in a step of 0.02 s is a speed of 4 per second.
      agent.Move(heading.Normalized() * 0.08f);
    }
    town.Step();
    ++frame;
  }
  // The sum counts each waiting agent once per frame, so this is the average number that wait at
  // the same time.
  state.counters["waiting"] = benchmark::Counter(pending / frame);
}
BENCHMARK(MatchFrame)->Arg(20)->Arg(100)->Arg(600)->Unit(benchmark::kMicrosecond);

void ShortPath(benchmark::State& state) {
  Town town;
  town.Bake();
  std::vector<Vector3> corners;
  for (auto _ : state) {
    // Neither point is checked: the start can be inside an obstacle, and the end beyond the edge,
    // since z reaches 599 + 10.
    const Vector3 from = town.Somewhere();
    const Vector3 to = from + Vector3(town.Dice().NextFloat(-15, 15), 0, 10);
    benchmark::DoNotOptimize(Navigation::FindPath(from, to, 1, corners));
  }
}
BENCHMARK(ShortPath)->Unit(benchmark::kMicrosecond);

void LineOfSight(benchmark::State& state) {
  Town town;
  town.Bake();
  for (auto _ : state) {
    const Vector3 from = town.Somewhere();
    benchmark::DoNotOptimize(Navigation::CastRay(from, from + Vector3(8, 0, 8)));
  }
}
BENCHMARK(LineOfSight);

}  // namespace
}  // namespace engine
