#include <benchmark/benchmark.h>
#include <malloc.h>
#include <time.h>

#include <algorithm>
#include <fstream>
#include <numeric>

#include "../../tests/battle/ServerProcess.h"

namespace battle {
namespace {

using net::MatchTimeState;

double SecondsOf(clockid_t clock) {
  timespec time{};
  clock_gettime(clock, &time);
  return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

// Returns the CPU times of the server's frames during the next seconds of the match.
std::vector<double> MeasureFrames(StagedMatch& match, double seconds) {
  std::vector<double> frames;
  for (double run = 0; run < seconds; run += StagedMatch::Frame) {
    const double before = SecondsOf(CLOCK_THREAD_CPUTIME_ID);
    match.Outside().Step(StagedMatch::Frame);
    frames.push_back(SecondsOf(CLOCK_THREAD_CPUTIME_ID) - before);
    match.UpdateClients();
  }
  return frames;
}

double Sum(const std::vector<double>& values) {
  return std::accumulate(values.begin(), values.end(), 0.0);
}

double HeapMegabytes() {
  return double(mallinfo2().uordblks + mallinfo2().hblkhd) / 1e6;
}

void NeverIdle(data::GameConfigModel& config) {
  config.BehaviorIdleTime1 = 1e9F;
}

void Spare(StagedMatch& match) {
  for (const auto& entry : data::UserCache()->ActorDict) {
    match.Actor(entry.first).ActorStatistics().IsSpar = true;
  }
}

// The first minute after the landing, when most bots are still alive. An invulnerable player keeps
// the match going.
void MatchOf128Bots(benchmark::State& state) {
  for (auto _ : state) {
    StagedMatch match(
        {.Parties = {{Ann}}, .Bots = 128, .IsOnSchoolGrounds = true, .Configure = NeverIdle});
    match.Client(Ann).KeepsMessages = false;
    match.RunUntil(MatchTimeState::MatchStart);
    match.Actor(Ann).ActorStatistics().IsSpar = true;
    match.Run(12);
    std::vector<double> frames = MeasureFrames(match, 60);
    state.SetIterationTime(Sum(frames));
    state.counters["times_real_time"] = 60 / Sum(frames);
    std::ranges::sort(frames);
    state.counters["p99_ms"] = frames[frames.size() * 99 / 100] * 1000;
    state.counters["alive_after"] = match.Server().Data.m_RemainingPlayer;
    state.counters["monsters"] = data::UserCache()->MonsterDict.Count();
    state.counters["heap_MB_then"] = HeapMegabytes();
    match.RunUntil([&] { return match.Server().Data.TimeState == MatchTimeState::MatchEnd; }, 600);
    state.counters["heap_MB_at_end"] = HeapMegabytes();
  }
}
BENCHMARK(MatchOf128Bots)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

// Returns a memory value of the only child process, such as "VmRSS:".
double MegabytesOfChild(const std::string& figure) {
  int child = 0;
  std::ifstream("/proc/thread-self/children") >> child;
  std::ifstream status("/proc/" + std::to_string(child) + "/status");
  double kibibytes = 0;
  for (std::string word; status >> word;) {
    if (word == figure && status >> kibibytes) return kibibytes * 1024 / 1e6;
  }
  throw std::runtime_error("the server's memory cannot be read");
}

// Runs the same minute in a separate process, because this one also contains the web service. It
// takes a real minute, and the program royale must have been built.
void MemoryOf128Bots(benchmark::State& state) {
  for (auto _ : state) {
    ChangedTables tables;
    tables.Configure("PARACHUTE_DELAY_TIME", "1");
    tables.Configure("MAX_BOT_GENERATE", "128");
    tables.SetOnMap("max_player", 129);
    ServerProcess server(tables, {Ann});
    state.counters["players"] = server.Client(Ann).Await<net::DropoutResponse>().TotalPlayer;
    const auto residentAfter = [&](double seconds) {
      server.RunFor(seconds);
      return MegabytesOfChild("VmRSS:");
    };
    state.counters["MB_after_landing"] = residentAfter(12);
    // Without its only player, the match would end. The server ignores who is still falling.
    net::DebugingToolRequest invincible;
    invincible.Command = "setinvincible";
    invincible.IsTrue = true;
    server.Client(Ann).Send(invincible);
    state.counters["MB_a_minute_later"] = residentAfter(60);
    state.counters["peak_MB"] = MegabytesOfChild("VmHWM:");
  }
}
BENCHMARK(MemoryOf128Bots)->Iterations(1)->Unit(benchmark::kSecond);

// The bots are invulnerable, so that their number stays the same.
std::vector<double> FramesOfCrowd(int32_t bots, const char* map, int32_t metres) {
  StagedMatch match(
      {.Parties = {{Ann}}, .Bots = bots, .Configure = [&](data::GameConfigModel& config) {
         NeverIdle(config);
         data::WorldMap& row = *data::FindRow<data::WorldMap>(1);
         row.AssetPath = map;
         row.SizeX = row.SizeZ = metres;
       }});
  match.Client(Ann).KeepsMessages = false;
  match.RunUntil(MatchTimeState::MatchStart);
  Spare(match);
  match.Run(12);
  return MeasureFrames(match, 60);
}

void KeepFastest(std::vector<double>& fastest, const std::vector<double>& frames) {
  fastest.resize(frames.size(), HUGE_VAL);
  std::ranges::transform(fastest, frames, fastest.begin(), std::ranges::min);
}

// Every run plays the same two matches. For each frame, the fastest run counts, because it was
// disturbed least by other programs.
void TwiceThePlayersOnTwiceTheArea(benchmark::State& state) {
  for (auto _ : state) {
    std::vector<double> single, twice;
    for (int run = 0; run < 8; ++run) {
      KeepFastest(single, FramesOfCrowd(64, "ScriptableObject/Map/Flat", 100));
      KeepFastest(twice, FramesOfCrowd(128, "ScriptableObject/Map/FlatTwice", 141));
    }
    state.SetIterationTime(Sum(twice));
    state.counters["cost_ratio"] = Sum(twice) / Sum(single);
  }
}
BENCHMARK(TwiceThePlayersOnTwiceTheArea)
    ->Iterations(1)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace battle
