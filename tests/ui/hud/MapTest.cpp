/*
 * Checks the minimap and the full map with three characters: the player, a mate and an enemy. The
 * fixture adds the characters and opens the map; tests then move them, send map events or touch
 * the screen, and look at icons, pins and the line to the next circle. Ground positions use x and
 * z, while positions on the map are compared in the units of its frame or of the display.
 */
#include <gmock/gmock.h>

#include "HudScene.h"
#include "engine/ui/Polyline.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "net/protocol/map/PingRecords.h"
#include "ui/hud/map/BaseIcon.h"
#include "ui/hud/map/ManageMiniMapIcon.h"
#include "ui/hud/map/ManagePing.h"
#include "ui/hud/map/UIMaskZone.h"

namespace ui {
namespace {

using engine::Vector2;
using enum engine::TouchPhase;

class MinimapTest : public testing::Test, public HudScene {
 protected:
  void Move(int32_t userId, float x, float z) {
    // The character and the map's record of its position are separate and must both change; the
    // frame after that updates the icons.
    battle::FindCharacter(userId)->WarpTo({x, 0, z}, {.KeepTargeting = true});
    Map().UpdateActorPosition(userId, {x, z});
    Step();
  }
  template <class Part>
  Part& Get() const {
    return *Screen.GetObject().GetComponent<Part>();
  }
  engine::Ref<BaseIcon> Icon(ETypeIcon type, int32_t id) const {
    return Get<ManageMiniMapIcon>().FindIcon(type, id);
  }
  bool IsSeen(ETypeIcon type, int32_t id) const {
    // An icon that does not exist gives an empty reference, which counts as not seen.
    return Icon(type, id) && Icon(type, id)->IsVisible();
  }
  // Returns the position relative to the middle of the frame, in the frame's units.
  Vector2 InFrame(const engine::Object& element) const {
    engine::Object& frame = Find(Screen, "UIMapRect");
    return frame.ToLocal(element.Position()).XY() - engine::RectOf(frame).GetRect().Center();
  }

  // Members are initialised in this order, so both characters are in the arena before the map
  // opens and asks for the party.
  battle::VornActorCharacter& Friend = AddCharacter(Mate, 1, {121, 0, 120});
  battle::VornActorCharacter& Enemy = AddCharacter(Foe, 2, {10, 0, 10});
  VornLayerMinimap& Screen = OpenMinimap();
};

TEST_F(MinimapTest, AnEnemyIsSeenWhenNearOrWithTheRelicButNeverWhileHiding) {
  // The enemy is 14 away and seen. When the player steps back by 0.1 it is 14.1 away and no longer
  // seen, so the limit lies between the two.
  Move(Foe, 134, 120);
  EXPECT_TRUE(IsSeen(ETypeIcon::Enemy, Foe));
  Move(Me, 119.9f, 120);
  EXPECT_FALSE(IsSeen(ETypeIcon::Enemy, Foe));
  Screen.SetActiveRelicIndicatorOnActor(Foe, true);
  Step();
  EXPECT_TRUE(IsSeen(ETypeIcon::Enemy, Foe));
  Enemy.SetHiding(true);
  Step();
  EXPECT_FALSE(IsSeen(ETypeIcon::Enemy, Foe));
  Enemy.SetHiding(false);
  Screen.SetActiveRelicIndicatorOnActor(Foe, false);
  Step();
  EXPECT_FALSE(IsSeen(ETypeIcon::Enemy, Foe));
}

TEST_F(MinimapTest, AFarMateStandsAtTheEdgeInItsDirection) {
  for (const Vector2 way :
       {Vector2(1, 0), Vector2(0, 1), Vector2(1, -1), Vector2(-1, 1), Vector2(-1, 0.5f)}) {
    // All these places lie beyond the frame. The larger component ends at 164 and the other
    // shrinks with it, so (-1, 0.5) stands at (-164, 82) and keeps its direction.
    Move(Mate, 120 + way.x * 80, 120 + way.y * 80);
    EXPECT_LT(Distance(InFrame(Icon(ETypeIcon::Party, Mate)->GetObject()), way * 164), 1)
        << way.x << " " << way.y;
  }
  Screen.OpenFullMap();
  // The mate is still 80 to the left and 40 up. The full map shows 4.5 units for each ground unit,
  // hence -360 and 180.
  EXPECT_LT(Distance(InFrame(Icon(ETypeIcon::Party, Mate)->GetObject()), {-360, 180}), 1);
}

TEST_F(MinimapTest, AMateWhoseCharacterIsReplacedStaysOnTheMap) {
  data::UserCache()->ActorDict.Remove(Mate);
  Map().RemoveActor(Mate);
  Step();
  EXPECT_FALSE(IsSeen(ETypeIcon::Party, Mate));
  data::UserCache()->ActorDict.Set(Mate, &Friend);
  Move(Mate, 122, 120);
  EXPECT_TRUE(IsSeen(ETypeIcon::Party, Mate));
}

TEST_F(MinimapTest, ChestsShowOnlyWhileRevealedAndGoWhenOpened) {
  Map().OnUpdatePositionChest(7, {125, 120}, false);
  Map().OnUpdatePositionChest(8, {150, 120}, false);
  EXPECT_FALSE(IsSeen(ETypeIcon::Chest, 7));
  // With a range of 10 from the player at (120, 120), chest 7 is 5 away and shows, but chest 8 is
  // 30 away and does not.
  Screen.OnSkillRevealChest(true, 10);
  EXPECT_TRUE(IsSeen(ETypeIcon::Chest, 7));
  EXPECT_FALSE(IsSeen(ETypeIcon::Chest, 8));
  Map().OnOpenBoxReward(7, net::ZarnDropItemType::RewardBox);
  EXPECT_FALSE(Icon(ETypeIcon::Chest, 7));
}

TEST_F(MinimapTest, TheLineLeadsToTheNextCircleFromOutsideOnly) {
  const auto line = Find(Screen, "LineToSaveZone").GetComponent<engine::Polyline>();
  Move(Me, 100, 120);
  // 40 is the width of the circle, so its edge is 20 from the centre. The player at x = 100 stands
  // right on it and needs no line. From x = 90 the line ends at the nearest point of the edge, x =
  // 100, multiplied by the map's scale of 8.
  Get<UIMaskZone>().SetNextCircle(40, {120, 120});
  EXPECT_FALSE(line->GetObject().IsActive());
  Move(Me, 90, 120);
  ASSERT_TRUE(line->GetObject().IsActive());
  EXPECT_LT(Distance(line->Points.at(1), Vector2(100, 120) * 8), 0.01f);
}

TEST_F(MinimapTest, APingComesBackToWhereItWasPickedAndLeavesTheMapOpen) {
  // Plays the server's part and sends the picked ping back as the mate's. The second answer, with
  // type 6, must not add a pin, so the count below stays at 1.
  Screen.OnPointerClickOnMap.Add(
      this, [&](net::ZarnPingType type, engine::Shared<net::Position> position) {
        EXPECT_EQ(type, net::ZarnPingType::Loot);
        net::PingBroadcast ping;
        ping.UserId = Mate, ping.PingType = type, ping.Position = position;
        Screen.SpawnPingNotification(ping);
        ping.PingType = net::ZarnPingType(6);
        Screen.SpawnPingNotification(ping);
      });
  Tap(Find(Screen, "ZoomButton"));
  const Vector2 point{500, 450};
  Touch(Began, point);
  // Holding for 0.6 seconds brings up the choice of pings, and letting go on one picks it for the
  // point first touched.
  Play(0.6);
  Touch(Ended, MiddleOf(Find(Screen, "PingPanel/Loot")));
  EXPECT_TRUE(Screen.IsFullMapOpen());
  ASSERT_EQ(Get<ManagePing>().PinCount(), 1);
  EXPECT_LT(Distance(MiddleOf(*Find(Screen, "PinParent").Child(0)), point), 1);

  Screen.DialogHide();
  Play(3);
  Screen.DialogShow();
  // The button that opened the full map now closes it, which shows that hiding the screen had left
  // it open.
  Tap(Find(Screen, "ZoomButton"));
  EXPECT_EQ(Get<ManagePing>().PinCount(), 0);
  EXPECT_FALSE(Screen.IsFullMapOpen());
}

TEST_F(MinimapTest, ATapBesideTheFullMapSendsAPingAndThenTheButtonsRest) {
  std::vector<net::ZarnPingType> sent;
  Screen.OnPointerClickOnMap.Add(this, [&](net::ZarnPingType type, const auto& position) {
    EXPECT_FALSE(position) << "it is the own character's";
    sent.push_back(type);
  });
  Screen.OpenFullMap();
  Play(1);
  // Three taps in all give two pings, Help and a single Loot, so one of the two Loot taps falls
  // into the buttons' rest.
  for (const char* button : {"Help", "Loot"})
    Tap(Find(Screen, std::string("PingObject/") + button));
  Play(2.5);
  Tap(Find(Screen, "PingObject/Loot"));
  EXPECT_THAT(sent, testing::ElementsAre(net::ZarnPingType::Help, net::ZarnPingType::Loot));
}

}  // namespace
}  // namespace ui
