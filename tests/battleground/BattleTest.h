#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Battle.h"

namespace battleground {

// A battle in which every error in a phone's log fails the test.
class BattleTest : public testing::Test, public Battle {
 protected:
  void TearDown() override {
    for (const Phone& phone : m_Phones) EXPECT_THAT(phone.Errors, testing::IsEmpty());
  }

  // Runs until everybody has landed.
  void Play(const Lineup& lineup) {
    OpenMatch(lineup);
    for (const auto& party : lineup.Parties) {
      for (Phone* phone : party) AwaitLanding(*phone);
    }
    for (Phone* phone : lineup.Observers) AwaitLanding(*phone);
  }
  // Returns the first visible component of this type that matches the condition. None if there is
  // none.
  template <class Widget>
  static Widget* Shown(Phone& phone, const std::function<bool(Widget&)>& fits = nullptr) {
    phone.Use();
    for (engine::Object* root : engine::AllRoots()) {
      for (const auto& widget : root->GetComponentsInChildren<Widget>()) {
        if (widget->GetObject().IsActiveInScene() && (!fits || fits(*widget))) return widget.Get();
      }
    }
    return nullptr;
  }
  template <class Widget>
  void Tap(Phone& phone, const std::function<bool(Widget&)>& fits = nullptr) {
    Await(
        phone, std::string("nothing to tap: ") + typeid(Widget).name(),
        [&] { return Shown(phone, fits) != nullptr; }, 10);
    phone.Wait(0.4);
    phone.TapAt(MiddleOf(Shown(phone, fits)->GetObject()));
  }
  static engine::Vector2 MiddleOf(engine::Object& element) {
    const auto corners = engine::RectOf(element).WorldCorners();
    return {(corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2};
  }
  // Touches one element, drags the finger to another one that appears meanwhile, and lets go.
  void Slide(Phone& phone, engine::Object& from, const std::function<engine::Vector2()>& to) {
    Slide(phone, MiddleOf(from), to);
  }
  void Slide(Phone& phone, engine::Vector2 from, const std::function<engine::Vector2()>& to) {
    engine::Input::Current().FeedTouch(0, engine::TouchPhase::Began, from);
    phone.Wait(0.8);
    for (const auto phase : {engine::TouchPhase::Moved, engine::TouchPhase::Ended}) {
      engine::Input::Current().FeedTouch(0, phase, to());
      phone.Wait(0.1);
    }
  }
  static int32_t CountOf(Phone& phone, int32_t itemId) {
    int32_t count = 0;
    for (const auto& slot : Inventory(phone).BackpackItemList)
      count += slot->ItemId == itemId ? slot->Quantity : 0;
    return count;
  }

  // Returns whether the screen has the violet edge that warns outside the safe zone.
  static bool SeesZoneEdge(Phone& phone) {
    return phone.Find("VornLayerZoneDamage/ThisColor")->GetComponent<engine::Graphic>()->Color.a >
           0;
  }

  // Removes loot, monsters and the safe zone from the map.
  static void EmptyMap(data::GameConfigModel&, data::WorldMap& map) {
    map.SpawnPoints.Clear();
    map.SafeZones.Clear();
  }

  // Goes through all result pages, back to the hall.
  void LeaveResult(Phone& phone) {
    phone.Tap("VornLayerResult/StepButton");
    phone.Wait(2);
    Picture("result-1-team");
    phone.Tap("VornLayerResult/StepButton");
    phone.Wait(8);
    Picture("result-2-own");
    phone.Tap("VornLayerResult/NextButton");
    phone.Wait(2);
    Picture("result-3-rewards");
    phone.Tap("VornLayerResult/DoneButton");
    phone.AwaitHall();
    phone.Wait(1);
    if (phone.Shows("VornLayerLevelUp")) phone.Tap("VornLayerLevelUp/CollectBtn");
  }
};

}  // namespace battleground
