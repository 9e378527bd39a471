#include "../../peers/lobby/Belongings.h"
#include "../../peers/lobby/Mailbox.h"
#include "../ui/Display.h"
#include "HallTest.h"

namespace hall {
namespace {

constexpr std::pair<int, int> Usual(1280, 720), SameShape(1920, 1080);
constexpr std::pair<int, int> Displays[] = {SameShape, {2400, 1080}, {1440, 1080}, Usual};

// The screens with the buttons that open them. Some buttons are in the menu. The events are
// missing, because their pictures come from the web server and take real time.
constexpr std::pair<const char*, const char*> Openings[] = {
    {"VornLayerPlayerProfile", "ProfileButton"},
    {"VornLayerGameMode", "ModeButton"},
    {"VornLayerChannelSelection", "ChannelButton"},
    {"VornLayerTrainingMode", "PracticeRoomButton"},
    {"VornLayerHowToPlay", "HowToPlayButton"},
    {"VornLayerInviteBoard", "InviteBtn"},
    {"VornLayerDovelShop", "ShopButton"},
    {"VornLayerCommunityHallFriendList", "FriendsButton"},
    {"VornLayerGameSetting", "SettingButton"},
    {"VornLayerCharacterCustomize", "FittingRoomButton"},
    {"VornLayerHallInventory", "HallInventoryButton"},
    {"VornLayerClassroom", "ClassRoomButton"},
    {"VornLayerMailbox", "MailboxButton"},
    {"VornLayerLeaderboard", "RankingButton"},
    {"VornLayerQuest", "AssignmentButton"},
    {"VornLayerSchoolPass", "SchoolPassButton"},
    {"VornLayerStudentBook", "StudentBookButton"},
    {"VornLayerGachapon", "GachaButton"},
    {"VornLayerSalvage", "ForgeButton"},
    {"VornLayerSalvage", "ArcanaButton"},
    {"VornLayerMarketplace", "MarketPlaceButton"},
};

class HallDisplaysTest : public HallTest {
 protected:
  // Somebody who has a bit of everything that the lists show.
  void FillLists() {
    peer::Profile& profile = Lobby().ProfileOf(1);
    for (int32_t userId = 101; userId <= 108; ++userId) {
      AddExtra(userId);
      if (userId % 2 == 0) profile.Friends.push_back(userId);
    }
    for (const int32_t material : {1101, 1102, 1103}) peer::Give(profile, "Item", material, 5);
    for (int letter = 0; letter < 8; ++letter) peer::Post(profile, {.Title = "Letter"});
    peer::Give(profile, net::ZarnCurrency::Coin, 1000);
  }
  static void Resize(Phone& phone, std::pair<int, int> size) {
    engine::Window::Current().SetSize(size.first, size.second);
    phone.Wait(0.5);
  }
  static bool Open(Phone& phone, const char* screen, const char* button) {
    if (!phone.CanTap(button)) phone.Tap("SubMenuButton");
    phone.Tap(button);
    const bool isOpen = phone.WaitFor([&] { return phone.Shows(screen); }, 5);
    phone.Wait(1.5);
    return isOpen;
  }
  static bool Close(Phone& phone, const char* screen) {
    phone.Press(engine::Key::Back);
    return phone.WaitFor([&] { return !phone.Shows(screen); }, 5);
  }
};

// Each screen opens three times. The first time, the display changes its size meanwhile. If
// UI_PICTURES names a folder, it gets a picture of each screen on each display.
TEST_F(HallDisplaysTest, EveryScreenIsRightOnEachDisplayAndEachTime) {
  FillLists();
  Phone& ann = Enter();
  for (const auto& [screen, button] : Openings) {
    SCOPED_TRACE(screen);
    Resize(ann, Usual);
    if (!Open(ann, screen, button)) {
      ADD_FAILURE();
      Close(ann, screen);
      continue;
    }
    const ui::Layout first(*ann.Find(screen));
    for (const auto& display : Displays) {
      SCOPED_TRACE(display.first);
      Resize(ann, display);
      Picture(engine::Format("{0}-{1}", screen, display.first));
      EXPECT_THAT(ui::FindUnreachable(*ann.Find(screen)), testing::IsEmpty());
      if (display == SameShape || display == Usual) {
        EXPECT_EQ(ui::Layout(*ann.Find(screen)).FindChange(first), "");
      }
    }
    EXPECT_TRUE(Close(ann, screen));
    Resize(ann, SameShape);
    for (const char* opening : {"second", "third"}) {
      if (!Open(ann, screen, button)) {
        ADD_FAILURE() << opening;
        continue;
      }
      EXPECT_EQ(ui::Layout(*ann.Find(screen)).FindChange(first), "") << opening;
      EXPECT_TRUE(Close(ann, screen));
    }
  }
}

}  // namespace
}  // namespace hall
