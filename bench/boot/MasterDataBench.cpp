/*
 * Times loading a table of 50,000 equipment rows from JSON text, and finding single rows by id
 * once they are loaded. Rows builds the text, and a Fixture holds the application whose database
 * reads it in a routine. Load steps that application until the routine has ended, so the rows are
 * there when it returns.
 */
#include <benchmark/benchmark.h>

#include <chrono>
#include <thread>

#include "data/masterdata/DatabaseSystem.h"
#include "data/tables/ItemTables.h"
#include "engine/core/Application.h"
#include "engine/core/Object.h"

namespace {

using data::DatabaseSystem;
using data::Equipment;

// As many rows as all tables of a large game have in total.
std::string Rows(int count) {
  std::string text = "[";
  for (int id = 1; id <= count; ++id) {
    const std::string number = std::to_string(id);
    text += R"({"id":)" + number + R"(,"code":"E)" + number + R"(","name":"Hat )" + number +
            R"(","type":0,"sub_type":7,"max_stack":1,"character_class_id":3,"rarity":2,)"
            R"("asset_path":"Catalogue/Equipment/Hat","description":"Keeps the sun away.",)"
            R"("buying_price":120,"selling_price":"12","is_trade":1,"equipment_levels":[)"
            R"({"id":1,"level":1,"hp":5,"physical_attack":1.5}]},)";
  }
  // Replaces the comma after the last row, so count has to be at least 1.
  text.back() = ']';
  return text;
}

struct Fixture {
  engine::Application Game;
  engine::Application::Scope Scope{Game};
  // Has to stay below Scope, because members are initialized in the order of their declaration.
  engine::Ref<DatabaseSystem> Database =
      engine::Object::Create("Services")->AddComponent<DatabaseSystem>();

  void Load(const std::string& text) {
    const auto reading =
        Database->StartRoutine(Database->ReadMasterDataFromString<Equipment>(text));
    while (reading.IsRunning()) {
      Game.Step(0.001);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
  }
};

void LoadTables(benchmark::State& state) {
  Fixture fixture;
  const std::string text = Rows(50'000);
  for (auto _ : state) fixture.Load(text);
  state.SetBytesProcessed(state.iterations() * int64_t(text.size()));
}
BENCHMARK(LoadTables)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

void FindRow(benchmark::State& state) {
  Fixture fixture;
  fixture.Load(Rows(50'000));
  int32_t id = 0;
  for (auto _ : state) {
    // Runs through the ids that Rows wrote: 0 becomes 1, 49,999 becomes 50,000, and 50,000 becomes
    // 1 again.
    id = id % 50'000 + 1;
    benchmark::DoNotOptimize(fixture.Database->GetMasterData<Equipment>(id)->Price);
  }
}
BENCHMARK(FindRow);

}  // namespace
