/*
 * Plays through the fitting room on simulated phones and checks what the player, the other
 * players, the lobby's profiles and the match make of it. A test first puts items into a lobby
 * profile, then lets a phone sign in, taps through the pages, and reads the result from
 * characters, inventory or profile. The character and inventory lookups take no phone as an
 * argument, so the helpers call Use() on the phone they mean before they look. Users are numbered
 * from 1 in the order they enter, which is why user 1 is the player whose clothes are checked.
 */
#include "../../peers/Clock.h"
#include "../../peers/lobby/Belongings.h"
#include "../battleground/BattleTest.h"
#include "HallTest.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/core/Layers.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Texture.h"
#include "engine/ui/RawImage.h"
#include "presentation/camera/MainCameraFollowTarget.h"
#include "ui/hud/controls/PreviewClassButton.h"
#include "ui/widgets/items/BridgeUI.h"

namespace hall {
namespace {

using battle::FindCharacter;
using Look = net::ClassAppearance;

constexpr int32_t StrawHat = 2201, PartyHat = 2202, SchoolBag = 2206, FriedEgg = 2210,
                  OwlCard = 2101;
constexpr int32_t Freshman = 5, Fencer = 1;

class WardrobeTest : public battleground::BattleTest {
 protected:
  // Signs in a new player who owns these items.
  Phone& EnterWith(std::initializer_list<int32_t> equipment) {
    // The profile has to be filled before Enter() signs the player in, so its number is worked out
    // ahead: with no phones yet it is 0 + 1 = 1, with one phone it is 2.
    peer::Profile& profile = Lobby().ProfileOf(int32_t(m_Phones.size()) + 1);
    profile.Level = profile.AnnouncedLevel = 2;  // unlocks a card slot on the head
    for (const int32_t id : equipment) peer::Give(profile, "Equipment", id);
    return Enter();
  }
  void OpenRoom(Phone& phone, const char* page) {
    phone.Tap("FittingRoomButton");
    phone.Tap(page);
    phone.Wait(0.6);
  }
  // Selects an item by id on the open page. The ASSERT ends only this helper, so a test goes on
  // after a missing cell and may report further failures that follow from it.
  static void TapCell(Phone& phone, int32_t itemId) {
    ui::BridgeUI* cell = Shown<ui::BridgeUI>(phone, [itemId](ui::BridgeUI& each) {
      // A cell without an item has a null BridgeItem, so that is tested before the id. InfoCell
      // can hold the same item but is not the one to tap.
      return each.BridgeItem && each.BridgeItem->Id == itemId &&
             each.GetObject().Name() != "InfoCell";
    });
    ASSERT_NE(cell, nullptr) << itemId;
    phone.TapAt(MiddleOf(cell->GetObject()));
  }
  // Tells which hat this phone shows on a user, who may be another player; 0 means none.
  static int32_t HatOf(Phone& phone, int32_t userId) {
    phone.Use();
    return FindCharacter(userId)->UserDetail->UserAppearance->HeadTopId();
  }
  // Checks everything that an open fitting room changes.
  static void ExpectHallAsBefore(Phone& phone) {
    phone.Wait(1);
    phone.Use();
    const auto camera = phone.GetHall().Scene.Camera;
    // One layer at a time, so that a failure names the layer that the camera no longer draws.
    for (const char* layer : {"Actor", "MapObject", "VornObject"}) {
      EXPECT_TRUE(camera->CullingMask & engine::LayerMask({layer})) << layer;
    }
    EXPECT_FALSE(phone.GetHall().Scene.CameraFollow->IsFocus);
    // The body can be absent, in which case there is no layer to check.
    const auto body = battle::LocalCharacter()->GetObject().Find("BakedSkinnedMesh");
    if (body) EXPECT_EQ(body->Layer(), engine::LayerIndex("Actor"));
    EXPECT_FALSE(phone.Shows("VornLayerCharacterCustomize"));
    EXPECT_FALSE(phone.Shows("VornLayerLoadingInGame"));
  }
};

TEST_F(WardrobeTest, TheMirrorShowsABagFromBehindAndAHatFromTheFront) {
  Phone& ann = EnterWith({StrawHat, SchoolBag});
  const auto facing = [&] {
    ann.Use();
    return battle::LocalCharacter()->GetObject().Forward();
  };
  const engine::Vector3 before = facing();
  OpenRoom(ann, "AppearanceToggle");
  TapCell(ann, SchoolBag);
  ann.Tap("ButtonActionUseItem");
  ann.Wait(1);
  Picture("wardrobe-bag");
  // The dot product is 1 for the same direction and -1 for the opposite one; below -0.5 she has
  // turned by more than 120 degrees, while above 0.99 she is within about 8 degrees of where she
  // began.
  EXPECT_LT(Dot(facing(), before), -0.5f);
  TapCell(ann, StrawHat);
  ann.Wait(0.2);
  EXPECT_GT(Dot(facing(), before), 0.99f);
  ann.Tap("ButtonActionUseItem");
  ann.Wait(1);
  // Selecting the bag would turn her round, and going to the cards and back must undo that.
  TapCell(ann, SchoolBag);
  for (const char* page : {"CardToggle", "AppearanceToggle"}) ann.Tap(page);
  EXPECT_GT(Dot(facing(), before), 0.99f) << "She wears all that she has, and nothing is selected.";
  TapCell(ann, SchoolBag);
  ann.Tap("VornLayerCharacterCustomize/CloseButton");
  ann.Wait(0.5);
  EXPECT_GT(Dot(facing(), before), 0.99f) << "She leaves the room as she came.";

  ann.Tap("OpenBtn");
  // Her direction in the party lobby is measured afresh, since it need not be the one she had in
  // the hall.
  const engine::Vector3 onStage = facing();
  ann.Tap("VornLayerCharacterCustomizeButton/OpenBtn");
  ann.Tap("AppearanceToggle");
  ann.Wait(0.6);
  TapCell(ann, SchoolBag);
  AddExtra(2);
  ann.Wait(0.5);
  EXPECT_LT(Dot(facing(), onStage), -0.5f) << "It does not matter who else enters the hall.";
}

// Tries 7 x 6 x 4 = 168 poses and compares how much of the avatar the camera sees in each.
TEST_F(WardrobeTest, NothingHidesTheAvatarWhereverItStands) {
  AddExtra(2);
  Phone& ann = AddPhone(true);
  ann.SignIn();
  ann.AwaitHall();
  OpenRoom(ann, "AppearanceToggle");
  engine::Camera& camera = *ann.GetHall().Scene.Camera;
  camera.Target = engine::New<engine::Texture>(96, 54);
  const auto draw = [&](const engine::Color& background) {
    camera.BackgroundColor = background;
    camera.DrawNow();
    engine::Graphics::Current().ReadTexture(*camera.Target);
    return camera.Target->Pixels();
  };
  engine::Object& avatar = battle::LocalCharacter()->GetObject();
  double expected = 0;
  for (const float x : {0, -17, -11, -5, 5, 11, 17}) {
    for (const float z : {0, -11, -7, 5, 7, 11}) {
      for (const float yaw : {180, 0, 90, 270}) {
        battle::LocalCharacter()->WarpTo({x, 0, z});
        avatar.SetEulerAngles({0, yaw, 0});
        // Another character stands one step in front of the avatar, where it would block the view
        // if it were drawn.
        FindCharacter(2)->WarpTo(avatar.Position() + avatar.Forward());
        // The round before ended with ChangeToActorLayer(), so the portrait is renewed before the
        // avatar is drawn again.
        ann.GetHall().Portrait.Renew();
        ann.Wait(0.6);
        // The pictures differ where the avatar is seen, and where the room has a hole.
        const std::vector<uint8_t> with = draw(engine::Color::Red);
        CloseUp::ChangeToActorLayer();
        const std::vector<uint8_t> without = draw(engine::Color::Green);
        double different = 0;
        // Counts differing bytes, not pixels. Something in front of the avatar lowers the count; a
        // gap in the room raises it, because red shows through in one picture and green in the
        // other.
        for (std::size_t i = 0; i < with.size(); ++i) different += with[i] != without[i];
        // The first pose sets the measure for the rest. If it gives 2000 bytes, a later pose
        // passes with about 1800 to 2200.
        if (expected == 0) expected = different;
        EXPECT_NEAR(different / expected, 1, 0.1) << x << " " << z << " " << yaw;
      }
    }
  }
}

TEST_F(WardrobeTest, OutfitsAndCardsAreSeenInTheHallAndInTheMatchAndOutliveTheLobby) {
  Phone& ann = EnterWith({StrawHat, PartyHat, OwlCard});
  Phone& bob = Enter();
  OpenRoom(ann, "AppearanceToggle");
  Picture("wardrobe-1-fashion");
  TapCell(ann, StrawHat);
  ann.Tap("ButtonActionUseItem");
  EXPECT_TRUE(bob.WaitFor([&] { return HatOf(bob, 1) == StrawHat; }, 3));
  Picture("wardrobe-2-hat");
  ann.Tap("CardToggle");
  ann.Wait(0.5);
  Picture("wardrobe-3-cards");
  TapCell(ann, OwlCard);
  ann.Tap("ButtonActionUseItem");
  ann.Tap("Head_1");
  ann.Wait(0.5);
  EXPECT_FALSE(ann.Shows("HighLight")) << "she still chooses a slot";
  Picture("wardrobe-4-card");
  ann.Tap("ClassMenuToggles/Fencer");
  ann.Tap("AppearanceToggle");
  ann.Wait(0.5);
  // No cell is tapped here, so the button acts on what the page has selected by itself. The last
  // check of this test shows that it was the party hat, now kept for the Fencer.
  ann.Tap("ButtonActionUseItem");
  ann.Wait(0.5);
  Picture("wardrobe-5-fencer");
  EXPECT_EQ(HatOf(bob, 1), StrawHat) << "she still shows the freshman";
  ann.Tap("VornLayerCharacterCustomize/CloseButton");
  ExpectHallAsBefore(ann);

  // The servers start anew, so what is still worn afterwards must have been stored.
  StartServers();
  ASSERT_TRUE(ann.WaitFor([&] { return ann.Shows("VornLayerReconnect"); }));
  for (Phone* phone : {&ann, &bob}) phone->Reach("FittingRoomButton");
  OpenRoom(ann, "CardToggle");
  // Her only card is worn, and a worn card takes up no room in the bag.
  EXPECT_EQ(ann.TextOf("SlotAmountText"), "0/100");
  ann.Tap("VornLayerCharacterCustomize/CloseButton");

  HallTest::FormParty(ann, bob);
  ann.Tap("OpenBtn");
  ann.Tap("StartBtn");
  Await(ann, "the loading screen stays", [&] { return ann.CanTap("Attack"); });
  EXPECT_EQ(HatOf(bob, 1), StrawHat);
  const auto magic = [&] { return OnServer(ann).Static().MagicAttack; };
  // Bob was given no card, so he serves as the yardstick.
  EXPECT_GT(magic(), OnServer(bob).Static().MagicAttack) << "the card counts";

  const auto buttons =
      ann.Find("PreviewClassButtonContainer")->GetComponentsInChildren<ui::PreviewClassButton>();
  engine::Object& fencer = buttons.at(1)->GetObject();
  // The target is a function, so its position is looked up when Slide asks for it and not before
  // the press.
  Slide(ann, fencer, [&] { return MiddleOf(*fencer.Find("SubClasses/First")); });
  // Changing class in the match has to bring out the hat that was put on for that class.
  EXPECT_TRUE(bob.WaitFor([&] { return HatOf(bob, 1) == PartyHat; }, 3));
}

TEST_F(WardrobeTest, InThePartyLobbyAClassGetsItsCards) {
  Phone& ann = EnterWith({OwlCard});
  // Asks about one class at a time, because a card put on for the Fencer must not appear on the
  // Freshman.
  const auto wears = [&](int32_t classId) {
    ann.Use();
    const auto& worn = economy::VornInventoryManager::I().EquipmentCardDict;
    return bool(economy::HallInventory::WornBy(worn, net::EquipmentPart::Head_1, classId));
  };
  ann.Tap("OpenBtn");
  ann.Tap("VornLayerCardButton/OpenBtn");
  ann.Tap("ClassMenus/Fencer");
  ann.Wait(0.6);
  TapCell(ann, OwlCard);
  ann.Tap("ButtonActionUseItem");
  ann.Tap("Head_1");
  ann.Wait(0.5);
  Picture("lobby-cards");
  EXPECT_TRUE(wears(Fencer) && !wears(Freshman));
}

TEST_F(WardrobeTest, ThePreviewShowsEveryLevelOfAPiece) {
  Phone& ann = EnterWith({FriedEgg});
  OpenRoom(ann, "AppearanceToggle");
  ann.Tap("PreviewButton");
  Picture("wardrobe-levels");
  const auto picture = ann.Find("VornPreviewFashion/Character")->GetComponent<engine::RawImage>();
  EXPECT_GT(picture->Texture->Width(), 0);
  ann.Tap("NextButton");
  EXPECT_TRUE(ann.Shows("Crown of the Canteen"));
}

TEST_F(WardrobeTest, WhoeverGoesOnTappingWearsAndSellsNothingElse) {
  Phone& ann = EnterWith({StrawHat, PartyHat});
  OpenRoom(ann, "AppearanceToggle");
  TapCell(ann, StrawHat);
  // Changes the phone's own inventory while the straw hat is selected; the lobby's profile is not
  // given this item. The selection must stay on the hat and not slip to a neighbour.
  economy::VornInventoryManager::I().AddItem(
      peer::DescribeGoods(peer::Goods("Equipment", FriedEgg)));
  // The first round puts the hat on and the second takes it off, each after a lost connection, so
  // the hat is back in the bag when it is sold.
  for (const char* action : {"Equip", "Take off"}) {
    ann.LoseConnection();
    ann.Wait(1);
    EXPECT_EQ(ann.TextOf("ItemName"), "Straw Hat");
    EXPECT_EQ(ann.TextOf("ButtonActionUseItem"), action);
    ann.Tap("ButtonActionUseItem");
    ann.Wait(1);
  }
  TapCell(ann, StrawHat);
  ann.Tap("SellButton");
  ann.Tap("ConfirmButton");
  ann.Wait(1);
  Picture("wardrobe-sold");
  // The party hat is still owned, but it must not become selected after the sale, or another tap
  // would sell it too.
  EXPECT_FALSE(ann.Shows("SellButton"));
}

TEST_F(WardrobeTest, NothingIsLostOrLeftBusyWhateverTheLobbyAnswers) {
  Phone& ann = EnterWith({StrawHat, PartyHat});
  OpenRoom(ann, "AppearanceToggle");
  const auto owned = [&] {
    ann.Use();
    return economy::VornInventoryManager::I().BackpackFashionList.Count();
  };
  // One answer is an error and the other never comes. In both cases the items stay, nothing is
  // worn, and the button works again within the 11 seconds.
  for (const auto& trouble :
       {peer::ServerTrouble{.Status = 503}, peer::ServerTrouble{.IsSilent = true}}) {
    Lobby().Make(trouble);
    ann.Tap("ButtonActionUseItem");
    ann.Tap("MyLoadoutToggle");
    ann.Wait(11);
    EXPECT_EQ(owned(), 2);
    EXPECT_EQ(HatOf(ann, 1), 0);
    EXPECT_TRUE(ann.CanTap("ButtonActionUseItem"));
  }

  // The answer comes about 12 seconds after the tap: the class is switched at 10.5 and the result
  // read at 13.5. The hat must go to the class that asked, the Freshman, and not to the Fencer now
  // on the page.
  Lobby().Make({.Delay = 12});
  ann.Tap("ButtonActionUseItem");
  ann.Wait(10.5);
  ann.Tap("ClassMenuToggles/Fencer");  // the answer has not arrived yet
  ann.Wait(3);
  EXPECT_EQ(HatOf(ann, 1), PartyHat);
  EXPECT_EQ(owned(), 1);

  Lobby().Make({});
  TapCell(ann, StrawHat);
  // The point is kept so that the second tap follows at once, without waiting for the button to be
  // ready. If that tap took the hat off again, one item would be back in the bag instead of none.
  const auto point = ann.Reach("ButtonActionUseItem");
  for (int tap = 0; tap < 2; ++tap) ann.TapAt(point);
  ann.Wait(1);
  EXPECT_EQ(owned(), 0);
  ann.Tap("VornLayerCharacterCustomize/CloseButton");
  ExpectHallAsBefore(ann);
}

TEST_F(WardrobeTest, ASearchAndALostConnectionLeaveTheHallAsItWas) {
  Phone& ann = EnterWith({StrawHat});
  Phone& bob = Enter();
  // Hair is part of the baked body mesh, so another style shows up as another number of vertices.
  const auto body = [&] {
    bob.Use();
    return battle::LocalCharacter()->BakedSkinnedMesh->SharedMesh->Vertices.size();
  };
  const std::size_t before = body();
  OpenRoom(bob, "HairStyleToggle");
  bob.TapAt(MiddleOf(*bob.Find("HairStyles")->Children().at(1)));
  bob.Wait(1);
  EXPECT_NE(body(), before);
  bob.LoseConnection();
  bob.Wait(2);
  EXPECT_TRUE(bob.Shows("VornLayerCharacterCustomize"));
  EXPECT_EQ(body(), before) << "he has only tried on other hair";
  bob.Tap("VornLayerCharacterCustomize/CloseButton");
  ExpectHallAsBefore(bob);

  HallTest::FormParty(ann, bob);
  OpenRoom(bob, "HairStyleToggle");
  ann.Tap("OpenBtn");
  ann.Tap("StartBtn");
  // Ann starts the search, and Bob's fitting room must close although he has tapped nothing.
  EXPECT_TRUE(bob.WaitFor([&] { return !bob.Shows("VornLayerCharacterCustomize"); }, 5));
  ExpectHallAsBefore(bob);
}

TEST_F(WardrobeTest, ARentalEndsAndAYearsRentalIsKept) {
  // Writes straight into profile 1, so the rentals are there before Ann enters. ExpireDate is in
  // Unix seconds.
  const auto rent = [&](int32_t id, int64_t seconds) {
    peer::Profile::Item rental = peer::Goods("Equipment", id);
    rental.ExpireDate = int32_t(engine::Time::UnixSeconds() + seconds);
    peer::Give(Lobby().ProfileOf(1), rental);
  };
  constexpr int64_t Hour = 3600, Year = 365 * 24 * Hour;
  // The spare hour keeps this rental above a full year while the test runs.
  rent(StrawHat, Year + Hour);
  rent(PartyHat, 2 * Hour);
  Phone& ann = Enter();
  OpenRoom(ann, "AppearanceToggle");
  TapCell(ann, PartyHat);
  ann.Tap("ButtonActionUseItem");
  ann.Wait(0.5);
  EXPECT_EQ(HatOf(ann, 1), PartyHat);
  TapCell(ann, StrawHat);
  ann.Wait(0.3);
  Picture("wardrobe-rental");
  ann.Tap("ButtonActionConvertItem");
  EXPECT_TRUE(HallTest::Reads(ann, "CONVERT_RENTAL_DONE"));
  EXPECT_TRUE(ann.CanTap("SellButton"));
  Lobby();
  // This step takes the clock past the party hat's two hours. The straw hat survives because it
  // was converted before.
  peer::Clock::MoveOn(1);
  EXPECT_TRUE(ann.WaitFor([&] { return HatOf(ann, 1) == 0; }, 3));
  EXPECT_FALSE(battle::LocalCharacter()->Equip().GetEquipItem("C_Head_Skt"));
  const auto left = Lobby().Read(1).Items;
  EXPECT_EQ(std::ranges::count(left, PartyHat, &peer::Profile::Item::ItemId), 0);
  // An ExpireDate of 0 marks an item that has no end.
  EXPECT_EQ(std::ranges::find(left, StrawHat, &peer::Profile::Item::ItemId)->ExpireDate, 0);
}

TEST_F(WardrobeTest, ARentalThatEndsWhileNobodyLooksIsToldInTheNextHall) {
  const auto rent = [&] {
    peer::Profile::Item rental = peer::Goods("Equipment", PartyHat);
    rental.ExpireDate = int32_t(engine::Time::UnixSeconds() + 3600);
    Lobby();
    // Reckoned from the clock that MoveOn() shifts; by the second rent() it has already been
    // moved, and the hour must start from there.
    rental.ExpireDate = int32_t(peer::Clock::Now() + 3600);
    peer::Give(Lobby().ProfileOf(1), rental);
  };
  const auto isTold = [](Phone& phone) {
    // The text is read only once the toast is on screen, and only its ending is compared, so the
    // item's name does not matter.
    return phone.WaitFor([&] { return phone.Shows("ItemToast/DescriptionText"); }, 5) &&
           phone.TextOf("ItemToast/DescriptionText").ends_with("has expired");
  };
  rent();
  Phone& ann = Enter();
  ann.Close();
  Lobby();
  peer::Clock::MoveOn(1);
  ann.Start();
  ann.SignIn();
  ann.AwaitHall();
  EXPECT_TRUE(isTold(ann)) << "the game was closed";

  rent();
  ann.LoseConnection();  // the game gets the new data when it joins again
  ann.Wait(1);
  ann.Tap("PracticeRoomButton");
  ann.Tap("PracticeRoomChoice");
  // Waits until she is in the practice room, so that the rental ends while she is away from the
  // hall.
  ann.Reach("SkillButtons/Attack");
  Lobby();
  peer::Clock::MoveOn(1);
  ann.Wait(2);
  ann.Tap("CommunityHallButton");
  ann.AwaitHall();
  EXPECT_TRUE(isTold(ann)) << "the player was practising";
}

}  // namespace
}  // namespace hall
