#include <benchmark/benchmark.h>
#include <malloc.h>
#include <time.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <numeric>
#include <set>

#include "../../tests/battle/Fighter.h"

namespace battle {
namespace {

using net::MatchTimeState;

double SecondsOf(clockid_t clock) {
  timespec time{};
  clock_gettime(clock, &time);
  return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

// The processor time of the server's frames while the match runs for so long.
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

// Of the whole process. Run alone, that is a server and some 20 MB of the web service.
double ResidentMegabytes() {
  double size = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> size >> resident;
  return resident * double(getpagesize()) / 1e6;
}

void NeverIdle(data::GameConfigModel& config) {
  config.BehaviorIdleTime1 = 1e9F;
}

void Spare(StagedMatch& match) {
  for (const auto& entry : data::UserCache()->ActorDict) {
    match.Actor(entry.first).ActorStatistics().IsSpar = true;
  }
}

// The first minute after the landing, when most bots are still alive. One player who cannot be hurt
// keeps the match going.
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
    state.counters["resident_MB"] = ResidentMegabytes();
  }
}
BENCHMARK(MatchOf128Bots)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

// Bots that cannot be hurt, so that their number stays.
double CostOfCrowd(int32_t bots, const char* map, int32_t metres) {
  StagedMatch match(
      {.Parties = {{Ann}}, .Bots = bots, .Configure = [&](data::GameConfigModel& config) {
         NeverIdle(config);
         data::WorldMap& row = *battle::FindRow<data::WorldMap>(1);
         row.AssetPath = map;
         row.SizeX = row.SizeZ = metres;
       }});
  match.Client(Ann).KeepsMessages = false;
  match.RunUntil(MatchTimeState::MatchStart);
  Spare(match);
  match.Run(12);
  return Sum(MeasureFrames(match, 60));
}

void TwiceThePlayersOnTwiceTheArea(benchmark::State& state) {
  for (auto _ : state) {
    const double single = CostOfCrowd(64, "ScriptableObject/Map/Flat", 100);
    const double twice = CostOfCrowd(128, "ScriptableObject/Map/FlatTwice", 141);
    state.SetIterationTime(twice);
    state.counters["cost_ratio"] = twice / single;
  }
}
BENCHMARK(TwiceThePlayersOnTwiceTheArea)
    ->Iterations(1)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

std::set<int> Threads() {
  std::set<int> ids;
  for (const auto& entry : std::filesystem::directory_iterator("/proc/self/task")) {
    ids.insert(std::stoi(entry.path().filename()));
  }
  return ids;
}

double SecondsOfThreads(const std::set<int>& ids) {
  double seconds = 0;
  for (const int id : ids)
    seconds += SecondsOf(clockid_t(~unsigned(id) << 3 | 6));  // its CPU clock
  return seconds;
}

// The transport's share is that of its own threads. What it does inside the server's calls counts
// as the server's, so the ratio errs on the high side.
void HundredClientsOverRakNet(benchmark::State& state) {
  constexpr int32_t Players = 100;
  constexpr double Seconds = 20;
  for (auto _ : state) {
    std::set<int> others;
    MatchOptions options{.IsOnSchoolGrounds = true,
                         .Joins = false,
                         .Configure = [&](data::GameConfigModel&) { others = Threads(); },
                         .IsOnRealNetwork = true};
    for (int32_t userId = 1; userId <= Players; userId += 4) {
      options.Parties.push_back({userId, userId + 1, userId + 2, userId + 3});
    }
    StagedMatch match(options);
    std::set<int> transport = Threads();
    std::erase_if(transport, [&](int id) { return others.contains(id); });
    for (int32_t userId = 1; userId <= Players; ++userId) {
      match.Join(userId);
      match.Client(userId).KeepsMessages = false;
      match.Client(userId).ChooseClass(101 + userId % 37);
      match.Client(userId).ConfirmReady();
    }
    match.RunUntil(MatchTimeState::MatchStart);
    Spare(match);
    match.Run(8);

    for (int32_t userId = 1; userId <= Players; ++userId) match.Client(userId).BytesReceived = 0;
    double game = 0;
    const double transportBefore = SecondsOfThreads(transport);
    const auto start = std::chrono::steady_clock::now();
    // Each player decides five times a second.
    for (int32_t frame = 0; frame * StagedMatch::Frame < Seconds; ++frame) {
      std::this_thread::sleep_until(start + frame * std::chrono::milliseconds(20));
      for (int32_t userId = 1 + frame % 10; userId <= Players; userId += 10) Fight(match, userId);
      game += Sum(MeasureFrames(match, StagedMatch::Frame));
    }
    const double bare = SecondsOfThreads(transport) - transportBefore;
    double bytes = 0;
    for (int32_t userId = 1; userId <= Players; ++userId)
      bytes += double(match.Client(userId).BytesReceived);
    state.SetIterationTime(game + bare);
    state.counters["server_over_transport"] = (game + bare) / bare;
    state.counters["core_share"] = (game + bare) / Seconds;
    state.counters["kB_per_player_s"] = bytes / Players / Seconds / 1000;
  }
}
BENCHMARK(HundredClientsOverRakNet)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace battle
