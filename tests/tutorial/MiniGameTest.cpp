/*
 * Plays the mini-game that is offered while a patch downloads, and checks its waves, its rewards
 * and the patcher behind it. SetUp signs in with a patch whose file is held back, so the download
 * stays pending until a test replaces the simulated web error through m_Web.Make. A test opens the
 * game, raises the score with Beat and then finishes the patch or leaves early. Unless a test
 * changes the configuration, the expectations assume 20 coins at 10 points and 50 more at 25.
 */
#include "OfflineTest.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "engine/ui/CanvasGroup.h"
#include "online/patches/ZarnPatcherSystem.h"

namespace tutorial {
namespace {

using testing::ElementsAre;

class MiniGameTest : public OfflineTest {
 protected:
  void SetUp() override {
    SignInWithAPatch();
    m_Phone->Reach("VornLayerMinigameButton/Button");
  }

  void Open() {
    m_Phone->Tap("VornLayerMinigameButton/Button");
    m_Phone->Reach("VornLayerMiniGame/BackButton");
    m_Phone->Wait(0.5);
  }
  int Score() { return std::stoi(m_Phone->TextOf("ScoreText")); }
  // Kills monsters one at a time, each with a hit of 1,000,000. The wait of up to 5 seconds
  // bridges the pause between waves, so the count may exceed one wave. A failed assertion leaves
  // only this method, not the calling test.
  void Beat(int count) {
    for (int i = 0; i < count; ++i) {
      ASSERT_TRUE(m_Phone->WaitFor([&] { return !Monsters().empty(); }, 5));
      battle::CombatSystem::I().PerformApplyDamage(Monsters()[0],
                                                   {.Caster = &Self(), .Net = 1'000'000});
      m_Phone->Wait(0.1);
    }
  }
  std::vector<bool> LitRewards() {
    std::vector<bool> lit;
    for (const auto& slot :
         m_Phone->Find("Rewards")->GetComponentsInChildren<engine::CanvasGroup>())
      lit.push_back(slot->Alpha == 1);
    return lit;
  }
  void FinishPatchAndLeave() {
    // Replaces the hold from SignInWithAPatch with a delay of 100 ms, so the file arrives and the
    // download can end.
    m_Web.Make({.Path = PatchFiles, .DelayMilliseconds = 100});
    ASSERT_TRUE(AwaitWeb([&] { return m_Phone->Shows("StartGameButton"); })) << m_Phone->Log;
    Picture("mini-game-done");
    EXPECT_FALSE(m_Phone->Shows("BackButton"));
    EXPECT_FALSE(m_Phone->Shows("DownloadPanel"));
    m_Phone->Tap("StartGameButton");
    m_Phone->AwaitHall();
  }
  peer::Profile& Account() { return Lobby().ProfileOf(1); }
};

TEST_F(MiniGameTest, WavesAreFoughtWhileThePatchComesAndTheScoreIsPaidFor) {
  const int32_t coins = Account().Coins;
  Open();
  EXPECT_EQ(m_Phone->TextOf("DownloadText"), data::LocalizeSystem::Get("LOADING") + " - 0%");
  const auto wave = int(Monsters().size());
  // The first wave is fought by walking and attacking instead of with Beat. The limit of 600
  // rounds turns an endless fight into a failure at the assertion below.
  for (int i = 0; i < 600 && Score() < wave; ++i) {
    if (StepTo(Monsters().at(0)->Position(), 2)) m_Phone->Drag("SkillButtons/Attack", {}, 0.3);
    if (i == 20) Picture("mini-game");
  }
  ASSERT_EQ(Score(), wave);
  EXPECT_FALSE(m_Phone->WaitFor([&] { return !Monsters().empty(); }, 1)) << "It pauses.";

  // Brings the total to 24, one point short of the second reward, so the single kill afterwards
  // proves the exact limit.
  Beat(24 - wave);
  EXPECT_THAT(LitRewards(), ElementsAre(true, false, false));
  Beat(1);
  EXPECT_EQ(Score(), 25);
  EXPECT_THAT(LitRewards(), ElementsAre(true, true, false));

  FinishPatchAndLeave();
  EXPECT_EQ(Account().MiniGameScore, 25);
  EXPECT_EQ(Account().Coins, coins + 20 + 50);
  m_Phone->Use();
  EXPECT_THAT(m_Phone->Log, testing::Not(testing::HasSubstr(data::UserCache()->AccessToken)));
}

TEST_F(MiniGameTest, PaysForAScoreThatWasReachedWithoutAConnection) {
  const int32_t coins = Account().Coins;
  Open();
  Beat(10);
  // The phone is offline before it leaves, so the 10 points cannot be reported then and must be
  // paid for after the reconnection.
  m_Phone->SetPlugged(false);
  m_Phone->Tap("VornLayerMiniGame/BackButton");
  m_Phone->Wait(15);
  m_Phone->SetPlugged(true);
  m_Web.Make({.Path = PatchFiles, .DelayMilliseconds = 100});
  ASSERT_TRUE(AwaitWeb([&] { return m_Phone->IsInHall(); })) << m_Phone->Log;
  EXPECT_EQ(Account().Coins, coins + 20);
}

TEST_F(MiniGameTest, PaysForThatScoreEvenAfterANewLogin) {
  const int32_t coins = Account().Coins;
  Open();
  Beat(10);
  m_Phone->SetPlugged(false);
  m_Phone->Tap("VornLayerMiniGame/BackButton");
  // Ten times the wait of the test above: here the player has to accept an error and sign in
  // again.
  m_Phone->Wait(150);
  m_Phone->SetPlugged(true);
  m_Web.Make({.Path = PatchFiles, .DelayMilliseconds = 100});
  m_Phone->Tap("VornLayerErrorPanel/AcceptButton");
  m_Phone->SignIn();
  ASSERT_TRUE(AwaitWeb([&] {
    TapIfThere("VornLayerConfirmPopup/ConfirmButton");
    return m_Phone->IsInHall();
  })) << m_Phone->Log;
  EXPECT_EQ(Account().Coins, coins + 20);
}

TEST_F(MiniGameTest, OffersClassesAndTheGuideAndReportsNoScoreBelowTheFirstReward) {
  Open();
  const int32_t first = Self().UserDetail->WeaponId;
  engine::Object& other = *m_Phone->Find("PreviewClassButtonContainer")->Children().back();
  // A finger held for 0.8 seconds opens the subclasses. The same touch then moves onto the first
  // one and is lifted there.
  engine::Input::Current().FeedTouch(0, engine::TouchPhase::Began, MiddleOf(other));
  m_Phone->Wait(0.8);
  for (const auto phase : {engine::TouchPhase::Moved, engine::TouchPhase::Ended}) {
    engine::Input::Current().FeedTouch(0, phase, MiddleOf(*other.Find("SubClasses/First")));
    m_Phone->Wait(0.1);
  }
  EXPECT_NE(Self().UserDetail->WeaponId, first);
  constexpr int32_t SportsDrink = 1005;
  battle::CombatSystem::I().ApplyItem(SportsDrink, &Self(), {}, 0);
  const auto buffs = [&] { return Self().ActorStatusEffect().Snapshot().Count(); };
  const int32_t before = buffs();
  m_Phone->TapAt(MiddleOf(other));
  m_Phone->Wait(0.5);
  EXPECT_EQ(buffs(), before) << "It is the same class.";
  m_Phone->Tap("QuestionButton");
  EXPECT_TRUE(Reads(*m_Phone, "GUIDE_NOVICE_GUIDE_TEXT"));
  m_Phone->Tap("VornLayerScreenGuideBanner/CloseButton");

  Beat(9);
  m_Phone->Tap("VornLayerMiniGame/BackButton");
  Open();
  EXPECT_EQ(Score(), 0);
  EXPECT_EQ(Account().MiniGameScore, 0);
}

TEST_F(MiniGameTest, CopesWithListsOfOtherLengthsAndWithoutWeapons) {
  data::GameConfigModel& config = data::GameConfigModel::I();
  // Two scores and one amount meet three slots: a score of 3 lights the first two, and the second
  // shows an empty amount.
  config.MiniGameRewardScore = {1, 2};
  config.MiniGameRewardAmount = {7};
  Open();
  Beat(3);
  EXPECT_THAT(LitRewards(), ElementsAre(true, true, false));
  EXPECT_EQ(m_Phone->TextOf("First/Amount"), "7");
  EXPECT_EQ(m_Phone->TextOf("Second/Amount"), "");

  m_Phone->Tap("VornLayerMiniGame/BackButton");
  config.MiniGameWeaponList.Clear();
  Open();
  EXPECT_THAT(Monsters(), testing::IsEmpty());
  FinishPatchAndLeave();
}

TEST_F(MiniGameTest, TriesAFailedDownloadAgainAfterGrowingPauses) {
  Open();
  m_Web.Make({.Path = PatchFiles, .Status = 503});
  const auto patcher = framework::ZarnFramework::GetSystem<online::ZarnPatcherSystem>();
  // The pause doubles from 1 to 16 seconds and then stays at 30, where another doubling would give
  // 32. The log is cleared first so that the message found belongs to this round.
  for (const double pause : {1, 2, 4, 8, 16, 30, 30}) {
    m_Phone->Log.clear();
    ASSERT_TRUE(AwaitWeb([&] { return m_Phone->Log.find("New patch") != std::string::npos; }));
    EXPECT_THAT(m_Phone->Log, testing::HasSubstr("Error has occurred: "));
    const double start = engine::Time::UnscaledNow();
    m_Phone->WaitFor([&] { return patcher->DownloadInfo()->Downloading; }, 60);
    EXPECT_NEAR(engine::Time::UnscaledNow() - start, pause, 0.2);
  }

  // The shorter path also covers PatcherServer.xml, so now the patch list fails as well as the
  // file.
  m_Web.Make({.Path = "/StandaloneLinux64/", .Status = 503});
  ASSERT_TRUE(AwaitWeb([&] { return m_Phone->Log.find("analyzing") != std::string::npos; }));
  FinishPatchAndLeave();
}

}  // namespace
}  // namespace tutorial
