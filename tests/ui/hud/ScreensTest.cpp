/*
 * Drives the battle interface through whole situations, such as a fight, the drop, a defeat and
 * the result, and checks the texts, visibility and order that a player would see. A test opens
 * layers, feeds them records in the shape of server messages, and lets time pass with Play or Step
 * before it reads widgets by their path. The fixture puts Me, Mate and 4 in one party and Foe in
 * another. Problems is judged when the fixture is destroyed, so a test can still fail after its
 * last line.
 */
#include <gmock/gmock.h>

#include <numeric>

#include "FightHud.h"
#include "battle/actors/statistics/VornActorStatistics.h"
#include "battle/client/items/OwnInventory.h"
#include "battleground/ActorEffects.h"
#include "data/catalogue/VornActorObjects.h"
#include "data/config/GameConfigModel.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Scene.h"
#include "engine/device/Window.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/sound/AlertManager.h"
#include "framework/sound/SoundManager.h"
#include "net/protocol/gameplay/ResultRecords.h"
#include "net/protocol/inventory/MatchInventoryRecords.h"
#include "net/protocol/spawn/DropoutRecords.h"
#include "ui/hud/character/VornLayerCharacterInfo.h"
#include "ui/hud/controls/VornLayerClassPreview.h"
#include "ui/hud/controls/VornLayerWeaponPreview.h"
#include "ui/hud/items/LootCell.h"
#include "ui/hud/items/VornLayerDropList.h"
#include "ui/hud/map/DropoutMap.h"
#include "ui/hud/map/UIMaskZone.h"
#include "ui/hud/map/VornLayerDropout.h"
#include "ui/hud/notices/VoiceAnnouncementManager.h"
#include "ui/hud/notices/VornLayerAnnouncementMVP.h"
#include "ui/hud/notices/VornLayerBattleLobbyStatus.h"
#include "ui/hud/notices/VornLayerBlindScreen.h"
#include "ui/hud/party/CellPlayerInfo.h"
#include "ui/hud/party/ObserverPlayer.h"
#include "ui/hud/party/VornLayerObserver.h"
#include "ui/hud/party/VornLayerPartyBroadcast.h"
#include "ui/hud/result/PlayerResultDetailUI.h"
#include "ui/hud/result/TimeLineManager.h"
#include "ui/hud/result/VornLayerResult.h"
#include "ui/widgets/Catalogue.h"

namespace ui {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using enum engine::TouchPhase;

// Each test runs in English, and in Thai on a larger display. It fails if a template causes a
// warning. If UI_PICTURES names a folder, pictures are saved there.
class HudScreensTest : public testing::TestWithParam<std::string>, public HudScene {
 protected:
  // The window gets its size first, so that whatever is opened later is laid out for that display.
  // Member orders are numbered from 1 in the order in which the map lists the party.
  HudScreensTest() : HudScene(true, GetParam()) {
    if (GetParam() == "th") engine::Window::Current().SetSize(1920, 1080);
    AddCharacter(Mate, 1, {126, 0, 128}, 108);
    AddCharacter(4, 1, {20, 0, 200}, 114);
    AddCharacter(Foe, 2, {112, 0, 116}, 120);
    int order = 0;
    for (const int32_t userId : Map().GetPartyMember(Me))
      Detail(userId).Data->MemberOrder = ++order;
    // The names are chosen to strain the labels: one contains markup, one is in Thai script and
    // one has 13 characters.
    for (const auto& [userId, name] :
         {std::pair{Me, "Ann"}, {Mate, "<b>Bob"}, {4, "สมชาย"}, {Foe, "Christopher12"}}) {
      Detail(userId).Data->UserName = name;
    }
    engine::Object::Create("Camera")->AddComponent<engine::Camera>();
  }
  // An EXPECT is allowed in a destructor, whereas a fatal ASSERT would not compile there.
  ~HudScreensTest() override { EXPECT_THAT(Problems, testing::IsEmpty()); }

  // Whether there is a sound effect without a place.
  static bool IsSounding() {
    // The first object named "SoundEffect" decides. If there is none, nothing has been played yet
    // and the answer is false.
    for (engine::Object* root : engine::AllRoots()) {
      for (const auto& source : root->GetComponentsInChildren<engine::AudioSource>()) {
        if (source->GetObject().Name() == "SoundEffect") return source->IsPlaying();
      }
    }
    return false;
  }

  // Returns the live record of the character, so changes made through it reach whatever reads that
  // character. The character must have been added before, as the pointer is not checked.
  static net::UserFullDetail& Detail(int32_t userId) {
    return *battle::FindCharacter(userId)->UserDetail;
  }
  // The size of an interface unit in pixels.
  static float Unit() { return engine::Window::Current().Size().y / 720; }
  // The language is part of the name, so the two runs do not overwrite each other's pictures.
  void StopAt(const std::string& name) { TakePicture("hud-" + name + "-" + GetParam()); }

  // The killer is fixed, while the victim's name and class come from the character's own record.
  // Tests that change that record must do so before they call this.
  static net::KillBroadcast KillOf(int32_t victimId) {
    net::KillBroadcast kill;
    kill.KillerType = kill.VictimType = net::eActorType::Character;
    kill.KillerName = "Annabel Lee", kill.KillerClass = 102;
    kill.VictimName = Detail(victimId).Data->UserName, kill.VictimClass = Detail(victimId).WeaponId;
    kill.VoiceAnnounce = data::LocalizeSystem::Get("DOUBLE_KO");
    return kill;
  }
};

// Kills are shown one after another, while chat lines, the airdrop and the boss run beside them.
// The time played adds up over the whole test, so a change to one Play shifts the later
// expectations.
TEST_P(HudScreensTest, NewsTakeTurnsAndFade) {
  FightHud hud(*this);
  FightHud::Spend(2, 9);
  hud.Map.SpawnActor(Foe, {112, 116});
  hud.Map.GetObject().GetComponent<UIMaskZone>()->ShrinkingDamageCircle(120, {170, 130});
  hud.Map.GetObject().GetComponent<UIMaskZone>()->SetNextCircle(60, {165, 140});
  hud.Map.SpawnAirdropNotificationIcon(3001, {130, 108}, 20);
  // 65.5 seconds are one minute and 5.5 seconds. The half is dropped, not rounded up.
  hud.Airdrop.SetAirdropTime(65.5f);
  EXPECT_THAT(TextOf(hud.Airdrop, "AirdropText"), HasSubstr("01 : 05"));
  auto& boss = Open<VornLayerAnnouncementMVP>("Announcement/VornLayerNotiMVPBoss");
  boss.Play(engine::Assets::Current().Load<engine::Sprite>("Picture/Icon/Monster/ProfessorOwl"));
  hud.Kills.AnnounceKill(KillOf(Foe));
  hud.Kills.AnnounceKill(KillOf(4));
  // Seven lines are logged, yet the container must have five children afterwards.
  for (int line = 0; line < 7; ++line) {
    VoiceAnnouncementManager::I().KillBroadcast(
        KillOf(Mate), [&](const std::string&, const std::string& sentence) {
          // The name has to arrive escaped. Otherwise its "<b>" would be read as a tag and turn
          // the rest of the line bold.
          EXPECT_THAT(sentence, HasSubstr(engine::EscapeMarkup("<b>Bob")));
          hud.Log.Log(sentence);
        });
  }
  // The party's cell for 4 is expected to learn of this from the character itself, since the test
  // never tells it.
  battle::FindCharacter(4)->ApplyIncapacitated(true);
  Play(1.5);
  // Two kills were announced, and the first is still on show after 1.5 seconds. The second follows
  // by 3.5 seconds.
  EXPECT_EQ(TextOf(hud.Kills, "Victim/Name"), "Christopher12");
  EXPECT_EQ(Find(hud.Log, "ChatContainer").ChildCount(), 5);
  // A line that wraps must not overlap its neighbours.
  engine::Object& line = *Find(hud.Log, "ChatContainer").Child(0)->Child(0);
  EXPECT_GE(engine::RectOf(line).Height(), line.GetComponent<engine::Label>()->PreferredSize(1));
  EXPECT_TRUE(hud.Party.FindCell(4)->IsKnockdown());
  StopAt("fight");

  // A boss without a picture must be announced as well, and is still visible two seconds later.
  boss.Play(nullptr);
  Play(2);
  EXPECT_TRUE(boss.IsVisible());
  EXPECT_EQ(TextOf(hud.Kills, "Victim/Name"), "สมชาย");
  // The clock has to count on while its layer is hidden. The plays add up to 1.5 + 2 + 72 = 75.5
  // seconds, which reads 01:15. The Step after showing gives the layer a frame to write its text.
  hud.Information.DialogHide();
  Play(72);
  hud.Information.DialogShow();
  Step();
  EXPECT_EQ(TextOf(hud.Information, "MatchTimeUI/Text"), "01:15");
  // The condition joins three layers with "or", so a single one that is still visible fails the
  // test.
  EXPECT_FALSE(hud.Kills.IsShowing() || hud.Airdrop.IsShowing() || boss.IsVisible());

  hud.Blood.OnUpdateHp(0.35f);
  hud.Map.OpenFullMap();
  // Two fingers with ids of their own stay down, because no Ended follows. The picture thus shows
  // both controls while they are held.
  Touch(Began, {500, 300}, 1);
  Touch(Began, MiddleOf(hud.Controls.GetButton(1)->GetObject()), 2);
  Play(0.6);
  EXPECT_TRUE(Find(hud.Blood, "Edge").IsActive());
  StopAt("map");
}

// The server's message does not contain the monster's name.
TEST_P(HudScreensTest, AFallenMonsterIsNamed) {
  FightHud hud(*this);
  net::KillBroadcast kill = KillOf(Foe);
  // The type and the id lead to row 1 of the monster table. The expected name is read from that
  // same row, so it fits either language. The banner and the spoken sentence must both find it.
  kill.VictimType = net::eActorType::Monster;
  kill.VictimName = "";
  kill.VictimId = 1;
  hud.Kills.AnnounceKill(kill);
  Play(0.5);
  const std::string name = data::FindRow<data::CharacterMonster>(1)->Name;
  EXPECT_EQ(TextOf(hud.Kills, "Victim/Name"), name);
  VoiceAnnouncementManager::I().KillBroadcast(kill,
                                              [&](const std::string&, const std::string& sentence) {
                                                EXPECT_THAT(sentence, HasSubstr(name));
                                              });
}

// Five equal lines are requested at once, but just two may be heard. With a length of 1.5 seconds
// the checks fall at 2.8 and 3.2 seconds: the second line is still running at the first check, and
// a third would be heard at the other.
TEST_P(HudScreensTest, AnnouncementsWaitForEachOtherButNotForLong) {
  VoiceAnnouncementManager& announcer = VoiceAnnouncementManager::I();
  const auto line = framework::UniversalSoundName::WelcomeKelu;
  Play(0.1);
  const float length = announcer.GetLengthOfSound(line);
  // The checks lie 0.2 seconds before and after the end of the second line, so the line must be
  // clearly longer than that margin. A fatal check stops the test here if the sound has no usable
  // length.
  ASSERT_GT(length, 1);
  for (int i = 0; i < 5; ++i) announcer.Play(line);
  Play(2 * length - 0.2f);
  EXPECT_TRUE(IsSounding());
  Play(0.4f);
  EXPECT_FALSE(IsSounding());
}

// No time passes between the request and the check, so the sound has to start within the call.
TEST_P(HudScreensTest, EvenTheFirstAlarmIsHeard) {
  framework::AlertManager::I().PlayAlertEffect(framework::UniversalSoundName::CountDownAlarm, true);
  EXPECT_TRUE(IsSounding());
}

TEST_P(HudScreensTest, SpentMoneyDoesNotSoundLikeCollectedMoney) {
  framework::SoundManager::SoundSystem()->AddUniversalSoundObject(
      engine::Assets::Current().Load<framework::VornSoundObject>("Audio/Interface"));
  net::PickupCurrencyResponse change;
  change.UserId = Me;
  // The loss comes first, because a sound started by a gain could still be playing when silence is
  // expected.
  change.Income = -20;
  battleground::ShowMoneyCollected(change);
  EXPECT_FALSE(IsSounding());
  change.Income = 20;
  battleground::ShowMoneyCollected(change);
  EXPECT_TRUE(IsSounding());
}

// Both layers change state while they are hidden: the blindness ends and the logged line grows
// old. Neither may reappear when the layers are shown again.
TEST_P(HudScreensTest, NeitherBlindnessNorOldNewsComeBackWithAHiddenScreen) {
  auto& blind = OpenBattle<VornLayerBlindScreen>("BlindScreen");
  auto& log = OpenBattle<VornLayerChat>("Chat");
  blind.OnBlind(true);
  log.Log("old");
  Play(2);
  EXPECT_TRUE(Find(blind, "BackgroundImage").IsActiveInScene());
  blind.DialogHide();
  log.DialogHide();
  // This arrives while the layer is hidden, so it must be remembered without the help of a visible
  // frame.
  blind.OnBlind(false);
  Play(4);
  blind.DialogShow();
  log.DialogShow();
  Step();
  // IsActiveInScene also takes the parents into account, so it tells what can really be seen.
  EXPECT_FALSE(Find(blind, "BackgroundImage").IsActiveInScene());
  EXPECT_FALSE(Find(log, "ChatContainer").IsActiveInScene());

  // A new line must bring the container back at full opacity, whatever fading the old one had gone
  // through.
  log.Log("new");
  Play(1);
  EXPECT_TRUE(Find(log, "ChatContainer").IsActiveInScene());
  EXPECT_EQ(Find(log, "ChatContainer").GetComponent<engine::CanvasGroup>()->Alpha, 1);
}

TEST_P(HudScreensTest, TheListOfLootSaysWhatEachItemDoes) {
  auto& list = OpenBattle<VornLayerDropList>("DropList");
  const auto original = engine::Assets::Current().LoadTemplate("Prefab/Ui/Items/LootCell");
  // One cell is filled again for each item, so the label found below stays valid for the whole
  // loop.
  const auto cell = engine::Object::Copy(original, &list.GetObject())->GetComponent<LootCell>();
  const auto text = Find(*cell, "DescriptionText").GetComponent<engine::Label>();
  const battle::client::OwnInventory inventory;
  const auto tables = framework::ZarnFramework::GetSystem<data::DatabaseSystem>();
  tables->ForEachRow<data::Item>([&](const engine::Shared<data::Item>& item) {
    using enum net::ItemType;
    // Descriptions are checked for these two types alone; rows of other types are skipped.
    if (item->Type != Usable && item->Type != Material) return;
    cell->Show({net::InventorySource::Backpack, 0, item->Id, net::ItemGroupType::Item, 1, 0},
               inventory);
    // A cut text means that the description is too long for the cell in the current language. The
    // failure prints the description so that the row can be found.
    EXPECT_FALSE(text->IsCut()) << item->Description;
  });
}

// Covers the waiting room: the status lines, the choice of a class and the party's bars during
// sparring.
TEST_P(HudScreensTest, BeforeTheMatch) {
  FightHud hud(*this);
  auto& status = OpenBattle<VornLayerBattleLobbyStatus>("BattleLobbyStatus");
  status.SetUpperText(data::LocalizeSystem::Get("WAITING_FOR_PLAYERS"));
  status.SetLowerText("00:12");
  auto& picker = OpenBattle<VornLayerClassPreview>("ClassPreview");
  // The ids run from 101 to 137. The picker has to group these 37 weapons under seven buttons.
  std::vector<int32_t> weapons(37);
  std::iota(weapons.begin(), weapons.end(), 101);
  picker.Initialise(weapons);
  Play(1);
  EXPECT_EQ(Find(picker, "PreviewClassButtonContainer").ChildCount(), 7);
  StopAt("classes");
  Touch(Began, MiddleOf(*Find(picker, "PreviewClassButtonContainer").Child(2)));
  Play(1);
  StopAt("subclasses");

  // Sparring must not change the party's bars.
  hud.Party.SetTimeState(net::MatchTimeState::Waiting);
  const engine::Object& bar = Find(*hud.Party.FindCell(Mate), "HpBar");
  const float before = bar.LocalScale().x;
  // During Waiting the hit must leave the bar at the scale that was read just before.
  battle::FindCharacter(Mate)->OnHitPoint(0.25f);
  EXPECT_EQ(bar.LocalScale().x, before);
  hud.Party.SetTimeState(net::MatchTimeState::MatchStart);
  // The same 0.25 is sent again, so a value that was ignored while waiting must not count as
  // already shown. It can be compared exactly, because 0.25 has an exact binary form.
  battle::FindCharacter(Mate)->OnHitPoint(0.25f);
  EXPECT_EQ(bar.LocalScale().x, 0.25f);
}

// Follows one drop from the choice of a place to the landing. The server's answer is delivered
// twice, and member 99 belongs to the party although the test creates no character for it.
TEST_P(HudScreensTest, TheDropEndsInOneWarpEvenWhenMembersAreMissing) {
  auto& map = OpenMinimap();
  data::GameConfigModel::I().ParachuteDelayTime = 15;
  auto& drop = OpenBattle<VornLayerDropout>("Dropout");
  Map().AddToParty(1, 99);
  drop.DialogShow(true);
  drop.SetUserId(Me);
  drop.SetTeam();
  drop.SetMap(MapPicture());
  // A countdown of 15 seconds reads 14 from its first moment.
  drop.SetupDropoutCountdown(15);
  EXPECT_EQ(TextOf(drop, "CountdownText"), "0 : 14");

  net::DropoutResponse response;
  response.MemberOrder = 1;
  engine::Object& area = Find(drop, "DropArea");
  // The pressed position is copied into the response, which is later handed back as if the server
  // had confirmed it. Without the press, DropPosition would not be set.
  area.GetComponent<DropoutMap>()->OnDropoutPress = [&](const net::Position& position) {
    response.DropPosition = engine::New<net::Position>(position);
  };
  // The offset is in interface units and is scaled to pixels, so both displays hit the same place
  // on the map. At a height of 1080 a unit is 1.5 pixels, which makes 160 units 240 pixels.
  Touch(Began, MiddleOf(area) + engine::Vector2(160, -160) * Unit());
  EXPECT_EQ(response.DropPosition->ToVector2(), engine::Vector2(180, 60));
  StopAt("drop");

  std::vector<std::string> moments;
  // The second, equal answer must start nothing new. Each callback is expected to run once in
  // total.
  for (int answer = 0; answer < 2; ++answer) {
    drop.CallDropoutResponse(
        response, [&](const auto&) { moments.push_back("spawn"); },
        [&](int32_t) { moments.push_back("end"); }, Me);
  }
  // The steps below are timed from the answer: 1.5 seconds for the countdown, 5.1 for the warp,
  // when the minimap is hidden, 6 for its later phase and 12 for the end, when the minimap is
  // back.
  Play(1.5);
  EXPECT_EQ(TextOf(drop, "WarpOpen5SecText"), "3");
  StopAt("countdown");
  Play(3.6);
  EXPECT_FALSE(map.IsVisible());
  StopAt("warp");
  Play(0.9);
  StopAt("warp-down");
  Play(6);
  EXPECT_THAT(moments, ElementsAre("spawn", "end"));
  EXPECT_TRUE(map.IsVisible());
  EXPECT_FALSE(drop.IsVisible());
}

// After a member has left, the bar has to stand for the right person, because a tap on it chooses
// whom to watch.
TEST_P(HudScreensTest, AFallenPlayerWatchesAMateUntilTheBanner) {
  auto& bars = OpenBattle<VornLayerPartyBroadcast>("PartyBroadcast");
  int32_t watched = 0;
  bars.PrepareNextPartyBroadcast([&](int32_t userId) { watched = userId; });
  for (const int32_t userId : {Mate, Foe, 4}) bars.SetMember(battle::FindCharacter(userId));
  const auto picture = Find(bars, "PlayerInfoList/Second").Find("PlayerIconImage");
  // The picture is switched on by hand, so that the check below proves that the departure switched
  // it off.
  picture->SetActive(true);
  bars.SetPlayerLeave(Mate, net::MatchTimeState::Waiting);
  EXPECT_FALSE(picture->IsActive()) << "The bar shows another member now.";
  bars.SetPlayerLeave(Foe, net::MatchTimeState::MatchStart);
  Step();
  Tap(Find(bars, "PlayerInfoList/Second"));
  // Two members have left by now, one while waiting and one during the match. The second bar must
  // lead to 4.
  EXPECT_EQ(watched, 4);
  StopAt("fallen");

  // The samples cover the exceptions of English: 13 and 111 take "th" although they end in 3 and
  // 1, while 22 and 103 follow their last digit. Thai shows the bare number. The signs around it
  // show that it stands inside markup.
  for (const auto& [ranking, english] :
       {std::pair{1, "1st"}, {22, "22nd"}, {13, "13th"}, {111, "111th"}, {103, "103rd"}}) {
    EXPECT_THAT(RankingSentence(ranking, 120),
                HasSubstr(">" + (GetParam() == "en" ? english : std::to_string(ranking)) + "<"));
  }
  for (const int ranking : {1, 7}) {
    net::ResultBroadcast result;
    result.Data = engine::New<net::ResultTeam>();
    result.Data->Ranking = ranking, result.PartyCount = 12;
    // The callback refers to this local variable, so the banner has to finish within the same
    // round. The 6.2 seconds played below leave room for that.
    int ends = 0;
    bars.ShowMatchResult(result, MapPicture()->Picture, [&] { ++ends; });
    Play(1.2);
    StopAt(ranking == 1 ? "victory" : "defeat");
    Play(5);
    EXPECT_EQ(ends, 1);
  }
}

// Walks through the pages in order: podium, statistics, scores, rewards and exit. Each tap relies
// on the page that the previous one opened.
TEST_P(HudScreensTest, TheResultLeadsFromThePodiumToTheRewardsAndOutOnce) {
  const auto team = engine::New<net::ResultTeam>();
  team->Ranking = 3, team->MatchType = net::ZarnMatchType::Ranked;
  team->ResultList = engine::List<engine::Shared<net::ResultPlayer>>::New();
  for (const int32_t userId : Map().GetPartyMember(Me)) {
    const auto player = engine::New<net::ResultPlayer>();
    player->UserId = userId, player->UserName = Detail(userId).Data->UserName;
    player->WeaponId = Detail(userId).WeaponId, player->EquipmentIds = {2001, 9999};
    // The points differ by player, so a total taken from the wrong one is noticed. For Me, 1200 +
    // 50 gives the 1,250 expected on the page of scores.
    player->SurvivalPoint = 1200, player->CombatPoint = 50 * userId, player->IsMvp = userId == 4;
    // 3723 seconds are 3600 + 2 * 60 + 3, hence 01:02:03 on the page of statistics.
    player->Lv = 7, player->Kill = 4, player->PvpDamage = 12345, player->TimeSurvive = 3723;
    player->AccountLevel = 1, player->AccountExp = 90, player->EarnedExp = 150;
    player->GradeId = 4, player->MMR = -30, player->RewardIds = {3001, 9999};
    team->ResultList.Add(player);
  }
  const auto chalk = engine::New<net::SlotData>(net::InventorySource::Backpack, 0, 1101,
                                                net::ItemGroupType::Material, 3, 0);
  // The podium's scene is loaded before the layer opens, and the layer must have unloaded it by
  // the end of the test.
  engine::Scenes::Current().Load(VornLayerResult::PodiumScene);
  auto& result = Open<VornLayerResult>("Result/VornLayerResult");
  int exits = 0;
  std::vector<int32_t> asked;
  // The listeners are attached before the result is set, so no event can be missed.
  result.OnExit.Add(this, [&] { ++exits; });
  result.OnSendFriendRequest.Add(this, [&](int32_t userId) { asked.push_back(userId); });
  result.SetResult(team, Me, {chalk, chalk});
  Play(2.5);
  StopAt("podium");
  Tap(Find(result, "StepButton"));
  Play(0.5);
  StopAt("statistics");
  engine::Object& podium = TimeLineManager::Existing()->GetObject();
  const auto camera = podium.Find("PartyCamera")->GetComponent<engine::Camera>();
  // Corner 2 gives the upper edge of the table. The podium, projected to the screen, must lie
  // above it, or the table would cover it.
  const float tableTop = engine::RectOf(Find(result, "Statistics")).WorldCorners()[2].y;
  EXPECT_GT(camera->WorldToScreen(podium.Position()).y, tableTop);
  EXPECT_EQ(TextOf(result, "TimeSurvivedText"), "01:02:03");
  // Two taps may send just one request. It goes to 4, the player marked as MVP.
  for (int tap = 0; tap < 2; ++tap) Tap(Find(result, "AddFriendRequest"));
  EXPECT_THAT(asked, ElementsAre(4));

  Tap(Find(result, "StepButton"));
  // Seven seconds let the counting finish. The experience earned carries the account from level 1
  // to level 3.
  Play(7);
  StopAt("scores");
  EXPECT_EQ(TextOf(result, "ScoreTotal/Text"), "1,250");
  EXPECT_EQ(TextOf(result, "ScoreBR/Text"), " -30");
  EXPECT_EQ(TextOf(result, "LevelFrom"), "Lv 3");
  Tap(Find(result, "NextButton"));
  Play(0.5);
  const engine::Object& materials = Find(result, "MaterialScrollView/Content");
  // The same material was handed over twice with an amount of 3, so it must be merged into one
  // cell that reads 6. The check is fatal because the cell is used next.
  ASSERT_EQ(materials.ChildCount(), 1);
  EXPECT_EQ(materials.Child(0)->Find("AmountText")->GetComponent<engine::Label>()->Text, "6");
  Tap(*materials.Child(0));
  StopAt("rewards");
  // Both buttons are tapped in a row, but the exit may be reported only once.
  Tap(Find(result, "DoneButton"));
  Tap(Find(result, "ExitButton"));
  Play(0.5);
  EXPECT_EQ(exits, 1);
  EXPECT_FALSE(engine::Scenes::Current().IsLoaded(VornLayerResult::PodiumScene));
}

TEST_P(HudScreensTest, TheSpectatorsRowsFollowHitsAndKeepTheirOrderAmongEquals) {
  auto& panel = OpenBattle<VornLayerObserver>("Observer");
  panel.PrepareObserver();
  panel.SetObserverCount(3);
  Detail(Foe).Data->RankFrame = 17;
  // Me is added twice and must still get a single row.
  for (const int32_t userId : {Me, Mate, Foe, 4, Me}) panel.AddItem(Detail(userId));
  // Reads the ids in the order of the objects in the scene, which is the order on the screen.
  const auto order = [&] {
    std::vector<int32_t> ids;
    for (const auto& row : panel.GetObject().GetComponentsInChildren<ObserverPlayer>())
      ids.push_back(row->UserId);
    return ids;
  };
  panel.OnCurrentKillChange(4);
  panel.OnCurrentKillChange(Foe);
  // Foe and 4 have one kill each. Foe comes first although 4 scored earlier, because equal rows
  // keep the order in which they were added.
  EXPECT_THAT(order(), ElementsAre(Foe, 4, Me, Mate));
  panel.OnPlayerDead(Mate);
  panel.OnHitPointChange(Foe, 0.8F, true);
  EXPECT_TRUE(panel.FindRow(Foe)->IsKnockdown());
  panel.OnSortPlayer(int(VornLayerObserver::SortKey::Alive));
  // The three living players return to the order of adding, not to the order shown before. Foe is
  // knocked down but still counts as alive, and Mate, who is dead, goes last.
  EXPECT_THAT(order(), ElementsAre(Me, Foe, 4, Mate));
  StopAt("spectator");

  // Foe gets a new character here. The row learns of the revival only through Follow, since the
  // panel itself is not told.
  battle::VornActorCharacter& foe = AddCharacter(Foe, 2, {10, 0, 10});
  panel.FindRow(Foe)->Follow(&foe);
  foe.ApplyIncapacitated(false);
  EXPECT_FALSE(panel.FindRow(Foe)->IsKnockdown()) << "An item has revived him.";
}

TEST_P(HudScreensTest, TheSheetShowsStatisticsSkillsPartyAndCards) {
  auto& sheet = OpenBattle<VornLayerCharacterInfo>("CharacterInfo");
  const auto open = [&](const std::string& page) {
    Tap(Find(sheet, page + "Tab"));
    StopAt("sheet-" + page);
  };
  // Counts active rows alone, so rows that exist but are hidden do not distort the number.
  const auto rowsOf = [&](const std::string& page) {
    return std::ranges::count_if(Find(sheet, page + "Page/List/Content").Children(),
                                 [](const auto& row) { return row->IsActive(); });
  };
  sheet.SetCharacter(Own);
  sheet.DialogShow();
  Step();
  open("Class");
  // This value is a plain number while the next is a percentage, so the unit is checked as well as
  // the digits.
  EXPECT_THAT(TextOf(sheet, "Full5/Value"), testing::StartsWith("3.3"));
  EXPECT_THAT(TextOf(sheet, "Full5/Value"), testing::Not(HasSubstr("%")));
  EXPECT_THAT(TextOf(sheet, "Full6/Value"), testing::StartsWith("100%"));

  open("Skill");
  const auto active = rowsOf("Skill");
  Tap(Find(sheet, "PassiveTab"));
  EXPECT_LT(rowsOf("Skill"), active);

  open("Party");
  EXPECT_EQ(rowsOf("Party"), 3);
  open("Skill");
  // Coming back to the page must show the active skills again, although the passive ones were
  // chosen last.
  EXPECT_EQ(rowsOf("Skill"), active);

  open("Card");
  EXPECT_TRUE(Find(sheet, "EmptyHint").IsActive());
  Own->ActorStatistics().CardDict = {{net::EquipmentPart::Head_1, FindRow<data::Equipment>(2101)},
                                     {net::EquipmentPart::ArmL_1, FindRow<data::Equipment>(2104)}};
  // The cards were replaced behind the sheet's back. Setting the same character again makes it
  // read them anew.
  sheet.SetCharacter(Own);
  StopAt("sheet-Card");
  EXPECT_EQ(rowsOf("Card"), 2);
  EXPECT_FALSE(Find(sheet, "EmptyHint").IsActive());
}

// Goes through the whole table of effects, so a new row without a picture fails here under its own
// name.
TEST_P(HudScreensTest, EveryStatusThatLastsHasAnIcon) {
  const auto icons = [](const std::string& kind) {
    return engine::Assets::Current().Load<engine::SpriteAtlas>("2D/UI/Atlas/EffectStatus/" + kind);
  };
  const auto tables = framework::ZarnFramework::GetSystem<data::DatabaseSystem>();
  tables->ForEachRow<data::Effect>([&](const engine::Shared<data::Effect>& effect) {
    using enum data::EffectGroup;
    const bool isHarm = effect->Type == data::EffectType::Debuff;
    if (!isHarm && effect->Type != data::EffectType::Buff) return;
    // Effects without a group and passive ones are exempt from needing an icon.
    if (effect->Group == data::EffectGroup::None || effect->Group == Passive) return;
    // Potions and food have a picture for each key, while other effects share the picture of their
    // group.
    const bool isGoods = effect->Group == Potion || effect->Group == Food;
    EXPECT_TRUE(
        icons(isHarm ? "Debuff" : "Buff")
            ->GetSprite(isGoods ? engine::EnumText(effect->Key) : engine::EnumText(effect->Group)))
        << effect->Name;
  });
}

TEST_P(HudScreensTest, TheListOfWeaponsReportsOnlyAChangeAndSlidesAway) {
  auto& list = OpenBattle<VornLayerWeaponPreview>("WeaponPreview");
  std::vector<engine::Shared<data::VornActorItemObject>> weapons;
  for (const int32_t id : {101, 102, 108})
    weapons.push_back(FindAsset<data::Equipment, data::VornActorItemObject>(id));
  list.Initialise(weapons);
  std::vector<int> chosen;
  list.SetChangeCallback([&](int position) { chosen.push_back(position); });
  Step();
  for (const auto& tile : Find(list, "Content").Children()) Tap(*tile);
  // The tiles are tapped in turn, and position 1 must not be reported.
  EXPECT_THAT(chosen, ElementsAre(0, 2));
  StopAt("weapons");

  Tap(Find(list, "ToggleButton"));
  Play(1);
  // Corner 0 lies on the lower edge. 720 units are the full height of the window, so the whole
  // container has to be above the screen.
  EXPECT_GE(engine::RectOf(Find(list, "Container")).WorldCorners()[0].y, 720 * Unit());
}

// The parameter becomes the end of the test's name, as in In/HudScreensTest.BeforeTheMatch/th, so
// one language can be run alone.
INSTANTIATE_TEST_SUITE_P(In, HudScreensTest, testing::Values("en", "th"),
                         [](const auto& info) { return info.param; });

}  // namespace
}  // namespace ui
