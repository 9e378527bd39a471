/*
 * Leads one player from the hall through a party and the lobby into a search for a match, and
 * checks at five stops that no two controls cover each other. The whole way is repeated for three
 * window sizes, and the size is set before the phone enters.
 */
#include "../../peers/lobby/Matchmaking.h"
#include "../../peers/lobby/Parties.h"
#include "HallTest.h"
#include "engine/ui/Selectable.h"

namespace hall {
namespace {

using WindowSize = std::pair<int, int>;

class HallLayoutTest : public HallTest, public testing::WithParamInterface<WindowSize> {
 protected:
  // Returns all pairs of buttons that overlap, and the buttons that are covered by a toast of two
  // lines.
  std::vector<std::string> Overlaps(Phone& phone, const std::string& picture) {
    // The toast has to be up before the elements are collected, or its popup would not be
    // compared.
    phone.GetHall().Messages.ShowMessagePopUp("The match could not be started. Please try again.");
    phone.Wait(0.4);
    Picture(engine::Format("layout-{0}-{1}", GetParam().first, picture));
    std::vector<engine::Ref<engine::Object>> elements;
    elements.push_back(phone.Find("VornLayerPopup/Popup"));
    elements.push_back(phone.Find("ControllerBackground"));
    for (const auto& control : engine::FindAll<engine::Selectable>()) {
      elements.push_back(&control->GetObject());
    }
    // Find may have come back empty-handed, and the loops below dereference each element.
    std::erase(elements, nullptr);

    std::vector<std::string> pairs;
    for (auto one = elements.begin(); one != elements.end(); ++one) {
      // Stops before `one`, so each pair is compared once and nothing with itself.
      for (auto other = elements.begin(); other != one; ++other) {
        if (Overlap(**one, **other)) pairs.push_back((*one)->Name() + " on " + (*other)->Name());
      }
    }
    return pairs;
  }

 private:
  static bool Overlap(engine::Object& one, engine::Object& other) {
    // A control naturally lies on the one that contains it.
    if (one.IsBelow(other) || other.IsBelow(one)) return false;
    const auto a = engine::RectOf(one).WorldCorners();
    const auto b = engine::RectOf(other).WorldCorners();
    // Corners 0 and 2 are opposite ones. Spans of 0 to 100 and 99.5 to 200 share only 0.5, which
    // still counts as touching.
    return std::min(a[2].x, b[2].x) - std::max(a[0].x, b[0].x) > 1 &&
           std::min(a[2].y, b[2].y) - std::max(a[0].y, b[0].y) > 1;
  }
};

TEST_P(HallLayoutTest, NothingCoversAButton) {
  using testing::IsEmpty;
  m_WindowSize = GetParam();
  // The search has to last through the last two stops.
  Lobby().Get<peer::Matchmaking>().SecondsToGather = 1000;
  for (const int32_t userId : {101, 102, 103, 104}) AddExtra(userId);
  Phone& ann = Enter();
  EXPECT_THAT(Overlaps(ann, "1-alone"), IsEmpty());

  for (const int32_t userId : {101, 102, 103}) {
    Lobby().Get<peer::Parties>().Join(userId, 1, net::GameMode(1, 3, 0, 1, 0));
  }
  ann.Tap("Member3/RootConnected");
  EXPECT_THAT(Overlaps(ann, "2-party"), IsEmpty());
  ann.Tap("OpenBtn");
  EXPECT_THAT(Overlaps(ann, "3-lobby"), IsEmpty());
  ann.Tap("StartBtn");
  EXPECT_THAT(Overlaps(ann, "4-lobby-searching"), IsEmpty());
  ann.Tap("BackButton");
  EXPECT_THAT(Overlaps(ann, "5-hall-searching"), IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(Displays, HallLayoutTest,
                         testing::Values(WindowSize(1280, 720), WindowSize(2400, 1080),
                                         WindowSize(1024, 768)));

}  // namespace
}  // namespace hall
