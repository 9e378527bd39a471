#pragma once

#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <functional>
#include <memory>
#include <type_traits>
#include <vector>

// Calls the job with each number from 0 to count - 1, in several processes of low priority, and
// returns the results. A result that stays as it was created belongs to a process that has crashed.
template <class Result>
std::vector<Result> RunInWorkers(int count, const std::function<Result(int)>& job) {
  static_assert(std::is_trivially_copyable_v<Result>, "it passes from one process to another");
  constexpr int MostWorkers = 4;
  constexpr int Niceness = 10;
  const std::size_t size = sizeof(std::atomic<int>) * 16 + sizeof(Result) * std::size_t(count);
  void* const shared =
      mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  auto& next = *new (shared) std::atomic<int>(0);
  auto* const results = reinterpret_cast<Result*>(static_cast<std::atomic<int>*>(shared) + 16);
  std::uninitialized_default_construct_n(results, count);
  for (int worker = 0; worker < std::min(count, MostWorkers); ++worker) {
    if (fork() != 0) continue;
    std::ignore = nice(Niceness);
    for (int i = next++; i < count; i = next++) results[i] = job(i);
    _exit(0);
  }
  while (wait(nullptr) > 0) {
  }
  std::vector<Result> all(results, results + count);
  munmap(shared, size);
  return all;
}
