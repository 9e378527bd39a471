#pragma once

#include <ctime>

#include "../../tests/hall/School.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/ui/ScrollRect.h"

namespace bench {

// A hall with one phone whose frames are measured. The phone has a display, so bodies are dressed
// and screens are laid out. It only draws if a benchmark asks for it.
class TimedHall : public hall::School {
 public:
  static constexpr int32_t FirstExtra = 1001;

  double Total = 0;  // milliseconds of CPU time of the phone's main thread
  double Longest = 0;

  // One of the players has a phone. The others only stand in the hall.
  explicit TimedHall(int64_t players = 1) {
    m_Frame = 1.0 / 60;
    for (int32_t i = 0; i < players - 1; ++i) AddExtra(FirstExtra + i);
    AddPhone(true).SignIn();
    Total = 0;
  }
  hall::Phone& Player() { return m_Phones.front(); }

  // Taps an element and waits. Returns the time of the longest frame in milliseconds.
  double TimeTap(const std::string& element, double seconds = 1) {
    Player().Reach(element);
    Longest = 0;
    Player().Tap(element);
    Player().Wait(seconds);
    return std::exchange(Longest, 0);
  }
  // Scrolls a list to its end. Returns the time of the longest frame in milliseconds.
  double TimeScrolling(const std::string& path) {
    const auto list = Player().Find(path)->GetComponent<engine::ScrollRect>();
    Longest = 0;
    for (float place = 1; place >= 0; place -= 0.02F) {
      list->SetVerticalPosition(place);
      Player().Wait(0.02);
    }
    return std::exchange(Longest, 0);
  }
  // Fills one of the player's inventories with items of several kinds, whose ids follow each other.
  void FillInventory(const std::string& type, const std::string& objectType, int32_t firstKind,
                     int32_t kinds, int32_t count) {
    Player().Use();
    net::UserInventory inventory;
    inventory.InventoryType = type;
    inventory.Capacity = int16_t(count);
    for (int32_t i = 0; i < count; ++i) {
      const auto item = net::New<net::UserItem>();
      item->Id = 1000 + i;
      item->ItemId = firstKind + i % kinds;
      item->ObjectType = objectType;
      item->Amount = objectType == "Item" ? 1 + i % 90 : 1;
      inventory.BackpackItemList.Add(item);
    }
    economy::VornInventoryManager::I().UpdateInventory(inventory, true);
  }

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
