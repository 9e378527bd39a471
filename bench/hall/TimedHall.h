#pragma once

#include <ctime>

#include "../../tests/hall/School.h"

namespace bench {

// A school with one phone whose frames are timed. It has a display, so bodies are dressed and
// screens laid out, but it draws only where a benchmark says so.
class TimedHall : public hall::School {
 public:
  static constexpr int32_t FirstExtra = 1001;

  double Total = 0;  // milliseconds of the phone's main thread
  double Longest = 0;

  // The others are extras who stand in the hall.
  explicit TimedHall(int64_t players = 1) {
    m_Frame = 1.0 / 60;
    for (int32_t i = 0; i < players - 1; ++i) AddExtra(FirstExtra + i);
    AddPhone(true).SignIn();
    Total = 0;
  }
  hall::Phone& Player() { return m_Phones.front(); }

  void Step() override {
    m_Servers->Step(m_Frame);
    const double start = ThreadMilliseconds();
    Player().Step(m_Frame);
    const double frame = ThreadMilliseconds() - start;
    Total += frame;
    Longest = std::max(Longest, frame);
    if (Player().IsStarting()) std::this_thread::sleep_for(std::chrono::microseconds(500));
  }

 private:
  static double ThreadMilliseconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) * 1e3 + double(now.tv_nsec) / 1e6;
  }
};

}  // namespace bench
