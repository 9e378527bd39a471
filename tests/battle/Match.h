#pragma once

#include <gtest/gtest.h>

#include <exception>
#include <iostream>

#include "StagedMatch.h"

namespace battle {

// A StagedMatch for tests. Every error in the server's log fails the test, unless the test removes
// it from Errors. If a test fails, the log is printed.
//   Match match({.Parties = {{Ann}, {Bob}}});
//   match.RunUntil(net::MatchTimeState::MatchStart);
//   match.PlaceBeside(Ann, Bob);
//   match.Client(Ann).Attack(Bob);
//   EXPECT_EQ(match.Client(Bob).Await<net::HitBroadcast>().TargetId, Bob);
class Match : public StagedMatch {
 public:
  using StagedMatch::StagedMatch;
  ~Match() {
    if (!Errors.empty()) ADD_FAILURE() << "The server has logged: " << Errors.front();
    if (testing::Test::HasFailure() || std::uncaught_exceptions() > 0) {
      std::cerr << Log.substr(Log.size() - std::min<std::size_t>(Log.size(), 3000));
    }
  }
};

}  // namespace battle
