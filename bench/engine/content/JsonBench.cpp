/*
 * Times reading 50,000 rows with nested records from JSON text into typed objects. The text is
 * made by WriteJson from rows of the same types, so writer and reader share the field names given
 * in FIELDS. The result is also reported as bytes per second.
 */
#include <benchmark/benchmark.h>

#include "engine/content/Json.h"
#include "engine/reflect/Describe.h"

namespace engine {
namespace {

struct BenchEffect {
  int Id = 0;
  std::string Name;
  float Chance = 0;
  FIELDS(AS("id", Id), AS("name", Name), AS("chance", Chance))
};

struct BenchRow {
  int Id = 0;
  std::string Name;
  std::string Description;
  int Level = 0;
  float Delay = 0;
  bool IsUltimate = false;
  int Price = 0;
  List<Shared<BenchEffect>> Effects;
  FIELDS(AS("id", Id), AS("name", Name), AS("description", Description), AS("level", Level),
         AS("delay", Delay), AS("is_ultimate", IsUltimate), AS("price", Price),
         AS("effects", Effects))
};

REGISTER_RECORD(BenchEffect);
REGISTER_RECORD(BenchRow);

void ReadBigTable(benchmark::State& state) {
  auto rows = List<Shared<BenchRow>>::New();
  for (int i = 0; i < 50000; ++i) {
    auto row = Shared<BenchRow>::New();
    row->Id = i;
    row->Name = "Name of row " + std::to_string(i);
    row->Description = "What a player reads about it, in one or two sentences.";
    row->Delay = 0.25f;
    // Two effects in each row add 100,000 small records to the 50,000 rows.
    row->Effects = {Shared<BenchEffect>::New(), Shared<BenchEffect>::New()};
    rows.Add(row);
  }
  const std::string text = WriteJson(rows);
  for (auto _ : state) {
    // Declared inside the loop, so each iteration fills an empty list, and freeing the rows is
    // part of the time.
    List<Shared<BenchRow>> read;
    ReadJson(text, read);
    benchmark::DoNotOptimize(read);
  }
  state.SetBytesProcessed(int64_t(state.iterations() * text.size()));
}
BENCHMARK(ReadBigTable)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace engine
