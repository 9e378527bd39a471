#pragma once

#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <functional>
#include <memory>
#include <thread>
#include <type_traits>
#include <vector>

// Creates objects that all processes share which this one starts.
template <class T>
T* ShareWithWorkers(int count) {
  static_assert(std::is_trivially_destructible_v<T>);
  void* const memory = mmap(nullptr, sizeof(T) * std::size_t(count), PROT_READ | PROT_WRITE,
                            MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  T* const objects = static_cast<T*>(memory);
  std::uninitialized_value_construct_n(objects, count);
  return objects;
}

// Calls the job with each number from 0 to count - 1, in processes of low priority on three
// quarters of the cores, and returns the results. A result that stays as it was created belongs to
// a process that has crashed.
template <class Result>
std::vector<Result> RunInWorkers(int count, const std::function<Result(int)>& job) {
  constexpr int Niceness = 10;
  const int workers = std::max(int(std::thread::hardware_concurrency()) * 3 / 4, 1);
  auto& next = *ShareWithWorkers<std::atomic<int>>(1);
  Result* const results = ShareWithWorkers<Result>(count);
  for (int worker = 0; worker < std::min(count, workers); ++worker) {
    if (fork() != 0) continue;
    std::ignore = nice(Niceness);
    for (int i = next++; i < count; i = next++) results[i] = job(i);
    _exit(0);
  }
  while (wait(nullptr) > 0) {
  }
  return {results, results + count};
}
