/*
 * Checks that a ranked win, a letter's expiry and the shop's restock day are shown in the phone's
 * own time zone. The moment is late enough in the UTC day that seven more hours pass midnight, so
 * a screen that used UTC would show the wrong day too.
 */
#include "../../peers/lobby/Catalogue.h"
#include "../../peers/lobby/Mailbox.h"
#include "../TimeZone.h"
#include "HallTest.h"

namespace hall {
namespace {

struct InBangkok {
  // POSIX reverses the sign, so -7 means seven hours ahead of UTC.
  TimeZone Zone{"ICT-7"};
};

class DatesTest : InBangkok, public HallTest {};

TEST_F(DatesTest, AreThoseOfThePlayersOwnClock) {
  constexpr int32_t Moment = 1'900'000'000;  // 17:46 on 17 March in UTC
  peer::Profile& profile = Lobby().ProfileOf(1);
  peer::Post(profile, {.Title = "Letter", .ExpireDate = Moment});
  profile.RankMatchCount = 1;
  profile.Results.LastRankedWin = Moment;
  Phone& ann = Enter();

  ann.Tap("ModeButton");
  ann.Tap("RankedToggle");
  EXPECT_TRUE(ann.WaitFor([&] { return ann.Shows("18/03/30 00:46"); }, 3));
  ann.Tap("VornLayerGameMode/CloseButton");
  ann.Tap("ShopButton");
  ann.Reach("VornLayerDovelShop/CloseButton");
  const auto monday = engine::DateTime::FromUnixSeconds(peer::RestockTime()).AddSeconds(7 * 3600);
  EXPECT_THAT(ann.TextOf("RestockText"), testing::HasSubstr(monday.ToText("dd/MM/yyyy")));
  ann.Tap("VornLayerDovelShop/CloseButton");
  ann.Press(engine::Key::Escape);
  ann.Tap("MailboxButton");
  EXPECT_TRUE(ann.WaitFor([&] { return ann.Shows("Kept until 18 March 30"); }, 3));
}

}  // namespace
}  // namespace hall
