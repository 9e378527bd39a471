#include <gtest/gtest.h>

#include "BattleTest.h"

namespace battleground {
namespace {

using WholeMatchTest = BattleTest;

TEST_F(WholeMatchTest, APlayerGoesFromTheRegistrationToTheResult) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  OpenMatch({.Parties = {{&ann}, {&bob}}});
  ann.Wait(4);
  Picture("match-01-waiting");
  Await(ann, "no drop map", [&] { return ann.CanTap("DropArea"); });
  ann.Tap("DropArea");
  Picture("match-02-drop");
  ann.Wait(10);
  Picture("match-03-warp");
  AwaitLanding(ann);
  AwaitLanding(bob);
  ann.Wait(1);
  Picture("match-04-landed");
  ann.Drag("ControllerBackground", {0, 100}, 1);
  Place(bob, Self(ann).Position().x + 1, Self(ann).Position().z);
  ann.Tap("SkillButtons/Attack");
  Picture("match-05-fight");
  ann.Wait(2);
  Strike(bob, &ann);
  ann.Wait(2);
  Picture("match-06-banner");
  ann.Wait(8);
  Picture("match-07-result");
  LeaveResult(ann);
}

}  // namespace
}  // namespace battleground
