/*
 * Plays whole chat scenes on simulated phones connected to a test lobby, and judges them by what
 * the phones show. Lines come in by two ways: Say types and sends them in the window of a phone,
 * so the lobby has to handle them, while TellAnn makes the lobby push a record straight to the
 * first phone. Waiting on a phone moves time on, which is how cooldowns, bubbles and timeouts are
 * measured. Bubbles, ratings and characters are read through the state of the phone in use, so
 * that phone has to be selected before the look.
 */
#include "../../../peers/lobby/Belongings.h"
#include "../../../peers/lobby/Conduct.h"
#include "../../../peers/lobby/Periods.h"
#include "../HallTest.h"
#include "Chatting.h"
#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorControl.h"
#include "data/cache/VornUserCache.h"
#include "data/localize/ErrorMessageSystem.h"
#include "engine/text/Utf8.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollRect.h"
#include "hall/features/ChatFeature.h"
#include "net/protocol/inventory/SlotData.h"
#include "social/party/PartySetupManager.h"
#include "ui/social/chat/ChatUI.h"
#include "ui/social/chat/FullChatPanelController.h"
#include "ui/social/chat/VornLayerChatLobby.h"

namespace hall {
namespace {

using namespace chatting;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Category = net::ZarnChatCategory;
using Ids = net::Chat::MessageId;

constexpr int32_t Ann = 1;
constexpr int32_t Bob = 2;
constexpr int32_t Megaphone = 1201;

class ChatTest : public HallTest {
 protected:
  static Lines Page(Phone& phone, const std::string& tab) {
    return LinesOn(phone, "ChatWindow/Lines/" + tab + "Panel");
  }
  static bool IsRefused(Phone& phone, int32_t status) {
    // Looks for the localized text of the status for up to 2 seconds, so the answer may still be
    // on its way when this is called.
    return phone.WaitFor([&] { return phone.Shows(data::ErrorMessageSystem::I().Get(status)); }, 2);
  }
  static int RatingOf(Phone& phone) {
    // The cache is reached through a global function. Without this call the rating could come from
    // the phone that was used last.
    phone.Use();
    return data::UserCache()->CurrentCharacterFullData()->Data->BehaviorRating;
  }
  void TellAnn(net::ZarnUdpRakNetMessageId id, const net::ZarnIUdpRakNetMessage& record) {
    Lobby().Tell(Ann, {peer::Systems::ChatSystem, id}, record);
    // The record goes to user 1 but the wait is on the first phone, so a test has to enter Ann
    // before anybody else.
    m_Phones.front().Wait(0.2);
  }
  // The default sender is user 900, who has no body in the hall unless a test adds one. Pass Ann
  // as the sender to see whether a category gives a bubble.
  void TellAnn(Category category, const std::string& message, int32_t from = 900,
               const std::string& name = "Zed") {
    net::ChatBroadcast line;
    line.Category = category;
    line.Message = message;
    line.User = engine::New<net::ChatUserBroadcast>();
    line.User->UserId = from;
    line.User->UserName = name;
    line.User->Gender = 2;
    TellAnn(Ids::ChatBroadcast, line);
  }
  static void Express(Phone& phone, const char* menuButton, const std::string& expression) {
    // The menu button has to open the list on the page that holds the expression, as no tab is
    // tapped here.
    phone.Tap(menuButton);
    phone.Tap("ExpressionList/" + expression);
    phone.Wait(0.2);
  }
};

TEST_F(ChatTest, HallAndPartyLinesReachTheRightPeopleWithBubbles) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  Picture("chat-1-hall");
  ann.Tap("OpenChat");
  Picture("chat-2-empty");
  EXPECT_FALSE(ann.Shows("VornLayerNavigationControl"));
  // She has no party yet, so the lobby refuses the line. The refused text stays in the field.
  Say(ann, "Party", "anybody?");
  EXPECT_TRUE(IsRefused(ann, 4050002));
  const auto field = ann.Find("ChatWindow/MessageField")->GetComponent<engine::InputField>();
  EXPECT_EQ(field->Text(), "anybody?") << "it can be sent to somebody else";
  field->Clear();
  ann.Tap("CloseChat");
  EXPECT_TRUE(ann.WaitFor([&] { return ann.Shows("SmallPanel") && !ann.Shows("ChatWindow"); }, 1));
  EXPECT_TRUE(ann.Shows("VornLayerNavigationControl"));

  FormParty(ann, bob);
  // Eve enters after the party was formed and stays outside it. She is the witness that party
  // lines and their bubbles do not leak.
  Phone& eve = Enter();
  Say(eve, "CommunityHall", "Good morning!");
  Say(bob, "Party", "ไปกันเลย");
  Picture("chat-3-bubbles");
  for (Phone* member : {&ann, &bob}) {
    EXPECT_THAT(Page(*member, "CommunityHall"), ElementsAre("Good morning!"));
    EXPECT_THAT(Page(*member, "Party"), ElementsAre("ไปกันเลย"));
    EXPECT_THAT(Page(*member, "All"), ElementsAre("Good morning!", "ไปกันเลย"));
    EXPECT_EQ(BubbleOver(*member, Bob), "ไปกันเลย");
  }
  // The small panel puts the name of the sender before the text, unlike the pages of the window.
  // Index 1 is the second line, after the greeting.
  EXPECT_EQ(LinesOn(ann, "SmallPanel/Lines/AllPanel").at(1), "[Student 2] : ไปกันเลย");
  EXPECT_THAT(Page(eve, "All"), ElementsAre("Good morning!"));
  EXPECT_EQ(BubbleOver(eve, Bob), "");

  // A second line replaces the text of the bubble and restarts its five seconds.
  bob.Wait(2);
  Say(bob, "Party", "now");
  // Say has already waited 0.6 seconds, so the second line is 4.6 seconds old after this wait and
  // still visible, although the five seconds of the first line are long over. The next 0.6 seconds
  // bring it to 5.2, and the bubble goes.
  bob.Wait(4);
  EXPECT_EQ(BubbleOver(ann, Bob), "now");
  bob.Wait(0.6);
  EXPECT_EQ(BubbleOver(ann, Bob), "");
  Say(ann, "Party", "Wait for me, I still have to find my bag and my shoes.");
  ann.Tap("ChatWindow/AllTab");
  Picture("chat-4-window");

  // Makes the input of Ann's phone the current one, so that Escape closes her window and not
  // Bob's. The key stays down for 0.1 seconds to let a frame see it.
  ann.Use();
  engine::Input::Current().FeedKey(engine::Key::Escape, true);
  ann.Wait(0.1);
  engine::Input::Current().FeedKey(engine::Key::Escape, false);
  ann.Reach("OpenChat");
  ann.Tap("PartySettingButton");
  // The party lobby covers the hall now, but a bubble must still appear over Bob.
  Say(bob, "Party", "Ready when you are!");
  EXPECT_EQ(BubbleOver(ann, Bob), "Ready when you are!");
  Picture("chat-15-party-lobby");
}

TEST_F(ChatTest, InACustomRoomAHandleSlidesTheWindowInAndOut) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  for (const char* each : {"ModeButton", "CustomToggle", "CreateRoomBtn"}) ann.Tap(each);
  ann.Type("CreateCustomPasswordText", "chalk");
  ann.Tap("CreateCustomRoomBtn");
  ann.Tap("VornLayerPopupCustomGameMode/CreateButton");
  ann.Reach("CloseChat");
  EXPECT_FALSE(ann.Shows("SmallPanel"));
  Picture("chat-16-room");
  // In a room this button is the handle. The first tap slides the window in, and the second, after
  // the line was sent, slides it out.
  ann.Tap("CloseChat");
  ann.Reach("ChatWindow/SendButton");
  Say(ann, "CommunityHall", "My room is open!");
  EXPECT_THAT(Page(bob, "CommunityHall"), ElementsAre("My room is open!"));
  Picture("chat-17-room-window");
  ann.Tap("CloseChat");
  ann.Tap("VornLayerCustomMode/CloseButton");
  // Leaving the room brings back the ordinary button, with the window closed and the navigation
  // visible again.
  ann.Reach("OpenChat");
  EXPECT_FALSE(ann.Shows("ChatWindow"));
  EXPECT_TRUE(ann.Shows("VornLayerNavigationControl"));
}

TEST_F(ChatTest, TheInviteBoardAndTheWindowTakeEachOthersPlace) {
  Phone& ann = Enter();
  ann.Tap("OpenChat");
  ann.Reach("ChatWindow/SendButton");
  social::PartySetupManager::I().OpenInviteBoard();
  ann.Reach("VornLayerInviteBoard/CloseButton");
  ann.Wait(0.5);
  EXPECT_FALSE(ann.Shows("ChatWindow"));
  // The navigation stays hidden through both exchanges, because one of the two screens is open
  // after either of them.
  EXPECT_FALSE(ann.Shows("VornLayerNavigationControl"));
  ann.GetHall().Get<ChatFeature>().Screen().OpenWindowPanel();
  ann.Wait(0.5);
  EXPECT_FALSE(ann.Shows("VornLayerInviteBoard"));
  EXPECT_FALSE(ann.Shows("VornLayerNavigationControl"));
}

TEST_F(ChatTest, EnterSendsTooButNotFasterThanTheButton) {
  Phone& ann = Enter();
  ann.Tap("OpenChat");
  const engine::Vector2 field = ann.Reach("MessageField");
  // Blanks are not sent and start no cooldown, so "one" goes out right after them. "two" follows
  // too soon, is held back with a notice and stays in the field.
  for (const char* text : {"  ", "one", "two"}) {
    ann.TapAt(field);
    engine::Input::Current().FeedText(text);
    // The key is released as well, so that Enter in the next round is a new press.
    for (const bool isDown : {true, false}) {
      ann.Wait(0.01);
      engine::Input::Current().FeedKey(engine::Key::Enter, isDown);
    }
  }
  EXPECT_TRUE(Reads(ann, "STILL_COOLDOWN", 0.1));
  EXPECT_THAT(Page(ann, "All"), ElementsAre("one"));
  ann.Wait(0.5);
  // The cooldown is over, so the button sends the "two" that was left in the field. Neither the
  // button nor a tab may take the focus from the field, or the player would have to tap it again
  // before typing on.
  for (const char* each : {"SendButton", "PartyTab"}) {
    ann.Tap(each);
    ann.Wait(0.2);
    EXPECT_TRUE(engine::InputField::IsAnyEditing()) << each;
  }
  EXPECT_THAT(Page(ann, "All"), ElementsAre("one", "two"));
}

TEST_F(ChatTest, MoreThan99MegaphonesAreNotCounted) {
  Phone& ann = Enter();
  ann.Tap("OpenChat");
  // The stacks are added up before they are shown: 60 + 39 is 99 and appears in full, while 60 +
  // 40 is 100 and becomes "99+".
  for (const auto& [second, shown] : {std::pair(39, "99"), std::pair(40, "99+")}) {
    const engine::List<engine::Shared<net::SlotData>> slots{engine::New<net::SlotData>(),
                                                            engine::New<net::SlotData>()};
    slots[0]->Quantity = 60;
    slots[1]->Quantity = second;
    engine::FindFirst<ui::FullChatPanelController>()->SetMegaphone(slots);
    EXPECT_EQ(ann.TextOf("WorldChatItem"), shown);
  }
}

TEST_F(ChatTest, AWorldLineCostsAMegaphoneAndReachesOtherChannels) {
  peer::Give(Lobby().ProfileOf(Ann), "Item", Megaphone, 1);
  Phone& ann = Enter();
  Phone& bob = Enter();
  // Bob is moved to another channel in the lobby, so "near" must not reach him. His page holds
  // just "far" at the end.
  Lobby().Find(Bob)->Channel = 2;
  Say(ann, "CommunityHall", "near");
  EXPECT_EQ(ann.TextOf("WorldChatItem"), "1");
  EXPECT_FALSE(ann.Shows("SendButton/Price"));
  // A world line from somebody else arrives in the same category, but must not lower her own
  // count.
  TellAnn(Category::World, "a stranger's");
  EXPECT_EQ(ann.TextOf("WorldChatItem"), "1");
  Say(ann, "All", "far");
  EXPECT_EQ(ann.TextOf("WorldChatItem"), "0");
  EXPECT_TRUE(ann.Shows("SendButton/Price")) << "also when there are lines";
  EXPECT_EQ(peer::CountOf(Lobby().Read(Ann), peer::Goods("Item", Megaphone)), 0);
  // The count is 0 by now, so the lobby refuses the line and Bob does not get it.
  Say(ann, "All", "once more");
  EXPECT_TRUE(IsRefused(ann, 4050001));
  EXPECT_THAT(Page(bob, "All"), ElementsAre("far"));
}

TEST_F(ChatTest, ExpressionsShowEverywhereAndEachKindRests) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  ann.Tap("EmoteButton");
  Picture("chat-5-stickers");
  ann.Tap("ExpressionList/ActionTab");
  Picture("chat-6-actions");
  ann.Tap("ExpressionList/PresetTab");
  Picture("chat-7-phrases");
  ann.Tap("ExpressionList/QM_HELLO");
  ann.Wait(0.2);
  EXPECT_FALSE(ann.Shows("ExpressionList"));
  EXPECT_EQ(BubbleOver(bob, Ann), data::LocalizeSystem::Get("QM_HELLO"));
  // Phrases are still resting after QM_HELLO. The second one gives a notice, and Bob keeps seeing
  // the first.
  Express(ann, "QuickMessageButton", "QM_SORRY");
  EXPECT_TRUE(Reads(ann, "STILL_COOLDOWN", 0));
  EXPECT_EQ(BubbleOver(bob, Ann), data::LocalizeSystem::Get("QM_HELLO"));

  // The refused phrase has left the list open, so a tab can be tapped without the menu button.
  // Stickers have a rest of their own and go out at once.
  ann.Tap("ExpressionList/EmotionTab");
  ann.Tap("ExpressionList/QM_HEART");
  ann.Wait(0.2);
  EXPECT_EQ(BubbleOver(bob, Ann), "sticker");
  Express(ann, "GestureButton", "QM_DANCE");
  // Characters are looked up on the phone in use, and it is Bob's view of Ann that counts here.
  bob.Use();
  EXPECT_EQ(battle::FindCharacter(Ann)->AC->CurrentAnimation, data::AnimationType::Emote3);
  Picture("chat-8-sticker");

  Express(ann, "GestureButton", "QM_WAVE");
  EXPECT_TRUE(ann.Shows("ExpressionList")) << "the overlay takes the tap";
  Picture("chat-9-resting");
  // After these 2 seconds gestures may be used again, and the list is still open for the tap.
  ann.Wait(2);
  ann.Tap("ExpressionList/QM_WAVE");
  bob.Wait(0.2);
  EXPECT_EQ(battle::FindCharacter(Ann)->AC->CurrentAnimation, data::AnimationType::Emote1);

  // Using the expression pages must not change the channel of typed messages.
  Say(ann, "CommunityHall", "hi");
  EXPECT_THAT(Page(bob, "All"), ElementsAre("hi"));
}

TEST_F(ChatTest, EachLineGoesToItsPages) {
  Phone& ann = Enter();
  // The lines carry Ann's own id, so each of them could put a bubble over her. The world line
  // does; the channel, system and whisper lines after it leave that bubble as it is.
  TellAnn(Category::World, "world", Ann);
  EXPECT_EQ(BubbleOver(ann, Ann), "world");
  TellAnn(Category::Channel, "channel", Ann);
  TellAnn(Category::System, "news", Ann);
  TellAnn(Category::Whisper, "whisper", Ann);
  EXPECT_EQ(BubbleOver(ann, Ann), "world");
  // A broadcast without text and without a user must add no line and do no harm.
  TellAnn(Ids::ChatBroadcast, net::ChatBroadcast{});
  net::ChangeChannelResponse moved;
  moved.ChannelNo = 7;
  // Success is still false here, so this answer adds nothing. The second one adds the single line
  // about channel 7 that the pages show.
  TellAnn(Ids::ChangeChannelResponse, moved);
  moved.Success = true;
  TellAnn(Ids::ChangeChannelResponse, moved);

  const std::string seven = data::LocalizeSystem::Get("CHANGE_CHANNEL") + " 7";
  // The whisper is on none of the four pages. News goes to all of them, while the change of
  // channel is left out of the party page.
  EXPECT_THAT(Page(ann, "All"), ElementsAre("world", "channel", "news", seven));
  EXPECT_THAT(Page(ann, "CommunityHall"), ElementsAre("news", seven));
  EXPECT_THAT(Page(ann, "System"), ElementsAre("news", seven));
  EXPECT_THAT(Page(ann, "Party"), ElementsAre("news"));
  ann.Tap("MaxChatPanelButton");
  Picture("chat-10-tall");
}

TEST_F(ChatTest, PagesKeepTheLatestTwentyLinesInSightAndReuseTheirRows) {
  Phone& ann = Enter();
  ann.Tap("OpenChat");
  const auto rows = [&] {
    // The argument true counts hidden rows too, so rows waiting for reuse are part of the number.
    return ann.Find("VornLayerChatLobby")->GetComponentsInChildren<ui::ChatUI>(true).size();
  };
  for (int i = 1; i <= 25; ++i) TellAnn(Category::CommunityHall, std::to_string(i));
  // 25 lines are more than the 20 that a page keeps, so rows have been given back by now. The next
  // 25 lines must manage with the same set.
  const std::size_t rowsWhenFull = rows();
  for (int i = 26; i <= 50; ++i) TellAnn(Category::CommunityHall, std::to_string(i));
  EXPECT_EQ(rows(), rowsWhenFull);
  const Lines lines = Page(ann, "CommunityHall");
  ASSERT_EQ(lines.size(), 20U);
  // Of 50 lines the last 20 remain, which are 31 to 50.
  EXPECT_EQ(lines.front(), "31");
  EXPECT_EQ(lines.back(), "50");
  const auto newest = ann.Find("ChatWindow/CommunityHallPanel")->Children().back();
  EXPECT_TRUE(ann.CanTap("ChatWindow/CommunityHallPanel/" + newest->Name()));

  auto& list = *ann.Find("ChatWindow/Lines")->GetComponent<engine::ScrollRect>();
  // Position 0 is the newest line. Halfway up, a line from somebody else must not pull the list
  // down, but a line of her own does.
  list.SetVerticalPosition(0.5F);
  TellAnn(Category::CommunityHall, "51");
  EXPECT_GT(list.VerticalPosition(), 0.2) << "She reads earlier lines.";
  Say(ann, "CommunityHall", "52");
  EXPECT_NEAR(list.VerticalPosition(), 0, 0.01);
}

TEST_F(ChatTest, WhatOthersWriteIsOnlyText) {
  Phone& ann = Enter();
  // User 900 needs a body in the hall, or there would be no place for the bubble that is read
  // below.
  AddExtra(900);
  ann.Tap("OpenChat");
  TellAnn(Category::System, "The school closes at six.");
  const std::string forged = "</color>\n<color=#ffd84d>News<br><size=900> you won";
  // The three texts are an overlong line, broken UTF-8 with control characters, and markup that
  // imitates a news line. Each is used as the name of the sender as well, because the name is
  // shown in the same row.
  for (const std::string& text :
       {std::string(10'000, 'W'), std::string("\xFF\xC3\x1B[2J\r\b"), forged}) {
    TellAnn(Category::CommunityHall, text, 900, text);
    for (const auto& label : engine::FindAll<engine::Label>()) {
      engine::RichText shown;
      shown.Read(label->Text, true);
      // Looks just at labels in chat rows and at the text of bubbles. Other labels may have line
      // breaks and sizes of their own.
      if (!label->GetObject().GetComponentInParent<ui::ChatUI>() &&
          label->GetObject().Name() != "MessageText")
        continue;
      EXPECT_TRUE(engine::IsValidUtf8(shown.Plain));
      EXPECT_LT(engine::Utf16Length(shown.Plain), 200U);
      EXPECT_EQ(shown.Plain.find_first_of("\n\r\b\x1B"), std::string::npos);
      // A run gets a size when a size tag is obeyed, so 0 means that <size=900> was shown as plain
      // characters.
      for (const engine::TextRun& run : shown.Runs) EXPECT_EQ(run.Size, 0);
    }
    if (text.size() == 10'000) Picture("chat-11-longest");
  }
  // The tags stay readable as text, and the line break has become a space, so a message cannot
  // pretend to be two lines.
  const std::string asText = "</color> <color=#ffd84d>News<br><size=900> you won";
  EXPECT_EQ(Page(ann, "CommunityHall").back(), asText);
  EXPECT_EQ(BubbleOver(ann, 900), asText);
  EXPECT_THAT(Page(ann, "System"), ElementsAre("The school closes at six."));
  Picture("chat-12-hostile");

  // The next player gets the same body from the pool, but not its speech bubble.
  Lobby().Get<peer::Presence>().Leave(*Lobby().Find(900));
  // User 901 arrives after 900 has left.
  AddExtra(901);
  ann.Wait(0.3);
  EXPECT_FALSE(ann.Shows("Prefab_ChatDialog"));
}

TEST_F(ChatTest, EveryRequestEndsInAnAnswerAnErrorOrATimeOut) {
  Phone& ann = Enter();
  Say(ann, "System", "I am the headmaster");
  EXPECT_TRUE(IsRefused(ann, 4050003));
  EXPECT_EQ(ann.Find("ChatWindow/MessageField")->GetComponent<engine::InputField>()->Text(),
            "I am the headmaster");
  // The error data is present but the rating is not filled in. Its default must not overwrite the
  // 100 in the cache.
  net::WarningResponse refusal;
  refusal.ErrorData = engine::New<net::Error>();
  TellAnn(Ids::ChatResponse, refusal);
  EXPECT_EQ(RatingOf(ann), 100) << "a refusal carries no rating";
  social::VornChatMessageManager::I().Send(9999);
  EXPECT_TRUE(Reads(ann, "EXPRESS_ID_DOES_NOT_EXIST"));
  Say(ann, "CommunityHall", "hello");
  social::VornChatMessageManager::I().Send(11);
  // Both requests were answered, so their timers must have stopped. The 12 seconds reach beyond
  // the time at which a timeout would appear.
  EXPECT_FALSE(Reads(ann, "TIME_OUT", 12));

  // From here on the lobby takes requests but gives no answers.
  Lobby().Make({.IsSilent = true});
  Say(ann, "CommunityHall", "hello?");
  EXPECT_TRUE(Reads(ann, "TIME_OUT", 11));
  // Lets the first notice disappear, or the next check would find it instead of a new one.
  ann.Wait(4);
  social::VornChatMessageManager::I().Send(11);
  // Nothing may appear in the first 9 seconds, but the notice must come within the next 2, so the
  // limit lies between 9 and 11 seconds.
  EXPECT_FALSE(Reads(ann, "TIME_OUT", 9));
  EXPECT_TRUE(Reads(ann, "TIME_OUT", 2));
}

TEST_F(ChatTest, AChangeOfConductIsToldWhenTheLoadingScreenHasGone) {
  Lobby().Get<peer::Conduct>().Change(Ann, -10);
  Phone& ann = AddPhone();
  ann.SignIn();
  ann.AwaitHall();
  // The change was made before she signed in, yet the rating is still 100 when the hall is
  // reached. It drops to 90 half a second later, together with the line that explains it.
  EXPECT_EQ(RatingOf(ann), 100);
  ann.Wait(0.5);
  EXPECT_EQ(RatingOf(ann), 90);
  EXPECT_THAT(Page(ann, "System"), ElementsAre(HasSubstr("-10")));
}

TEST_F(ChatTest, ConductMovesTheRatingAndIsExplained) {
  Phone& ann = Enter();
  // The changes add up: 100 - 30 is 70, and 70 + 5 is 75.
  for (const auto& [points, rating] : {std::pair(-30, 70), std::pair(5, 75)}) {
    Lobby().Get<peer::Conduct>().Change(Ann, points);
    ASSERT_TRUE(ann.WaitFor([&, rating = rating] { return RatingOf(ann) == rating; }, 8));
    const std::string warning = Page(ann, "System").back();
    // The space before the number matters: " 5" is not found in a text that says "-5".
    EXPECT_THAT(warning, HasSubstr(" " + std::to_string(points)));
    EXPECT_TRUE(ann.Shows("VornLayerPopup/" + warning));
  }
  ann.Tap("OpenChat");
  Picture("chat-13-warning");
  ann.Tap("CloseChat");

  ann.Wait(3);
  ann.Tap("ProfileButton");
  ann.Tap("BehaviorRatingButton");
  EXPECT_EQ(ann.TextOf("BehaviorText"), "75%");
  Picture("chat-14-conduct");
  EXPECT_EQ(ann.TextOf("Band1/BehaviorRating"), "80%-100%");
  EXPECT_EQ(ann.TextOf("Band2/BehaviorRating"), "50%-80%");
  EXPECT_EQ(ann.TextOf("Band3/BehaviorRating"), "0%-50%");
  EXPECT_FALSE(ann.Shows("Band4"));
  EXPECT_EQ(ann.TextOf("Good/PointChange"), "+3");
  Lines bad;
  // The rows are children of a pool, and their order is part of the check: the penalties go from
  // mild to severe.
  for (const engine::Object* row : ann.Find("BadBehaviorPenaltyObjectPool")->Children()) {
    bad.push_back(Read(row->Find("PointChange")));
  }
  EXPECT_THAT(bad, ElementsAre("-1", "-2", "-4", "-5", "-8", "-10", "-12"));
  ann.Tap("VornLayerBehaviorRating/CloseButton");
  ann.Tap("VornLayerPlayerProfile/CloseButton");

  for (const char* each : {"ModeButton", "RankedToggle", "RankSelectButton", "OpenBtn", "StartBtn"})
    ann.Tap(each);
  EXPECT_TRUE(IsRefused(ann, peer::Conduct::RatingTooLow));
  // A rating of 75 was too low for a ranked match. Moving the lobby on by one period raises it to
  // 83, and the same button then starts the search.
  Lobby().Do([this] { Lobby().Get<peer::Periods>().MoveOn(1); });
  ASSERT_TRUE(ann.WaitFor([&] { return RatingOf(ann) == 83; }, 5));
  ann.Tap("StartBtn");
  EXPECT_TRUE(ann.WaitFor([&] { return ann.Shows("StartingMatchRoot"); }, 8));
}

}  // namespace
}  // namespace hall
