/*
 * Times the comparison of a patch list with a new, empty folder, for 1250 to 20,000 files, and
 * estimates how the time grows with their number.
 */
#include <benchmark/benchmark.h>

#include <cstdlib>
#include <filesystem>

#include "engine/text/Format.h"
#include "online/patches/PatchFolder.h"

namespace {

// Compares all files with those of the patch host, as every start of the program does.
void ComparePatches(benchmark::State& state) {
  std::string files;
  for (int i = 0; i < state.range(0); ++i) {
    // Names are unique, while 500 folders are shared: file 500 is in ui/0, like file 0.
    files += engine::Format(
        "<File Path='ui/{0}' Name='file{1}' Version='1' Byte='100' Crc='7' State='Basic'/>",
        i % 500, i);
  }
  const std::string server = "<Patch Project='p' Action='0' Version='1'>" + files + "</Patch>";
  std::string path = std::filesystem::temp_directory_path() / "patches-XXXXXX";
  // Replaces the X's in path itself, so the folder object below gets the final name.
  if (mkdtemp(path.data()) == nullptr) return state.SkipWithError("no folder");
  const online::PatchFolder folder(path);
  for (auto _ : state) benchmark::DoNotOptimize(folder.Compare(server));
  state.SetComplexityN(state.range(0));
  std::filesystem::remove_all(path);
}
BENCHMARK(ComparePatches)->Range(1250, 20'000)->Complexity()->Unit(benchmark::kMillisecond);

}  // namespace
