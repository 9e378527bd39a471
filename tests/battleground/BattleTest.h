#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Battle.h"

namespace battleground {

// A battle whose phones must not log any error.
class BattleTest : public testing::Test, public Battle {
 protected:
  void TearDown() override {
    for (const Phone& phone : m_Phones) EXPECT_THAT(phone.Errors, testing::IsEmpty());
  }

  // Until everybody has landed.
  void Play(const Lineup& lineup) {
    OpenMatch(lineup);
    for (const auto& party : lineup.Parties) {
      for (Phone* phone : party) AwaitLanding(*phone);
    }
    for (Phone* phone : lineup.Observers) AwaitLanding(*phone);
  }
  // From the banner through the result's pages.
  void LeaveResult(Phone& phone) {
    phone.Tap("VornLayerResult/StepButton");
    phone.Tap("VornLayerResult/NextButton");
    phone.Tap("VornLayerResult/DoneButton");
    phone.AwaitHall();
  }
};

}  // namespace battleground
