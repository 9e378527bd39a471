/*
 * Runs matches with bots controlled by the server and checks whom they fight, where they walk and
 * hide, and how they recover, gain levels and get names. The fixture starts a match with one
 * player and one bot, puts them far apart and waits until the bot is switched on. Tests then
 * change the surroundings and run the match until a behaviour shows or the time is up. Interrupt
 * serves tests that need a fresh decision from a known position. The last two tests build their
 * own matches.
 */
#include "../Match.h"
#include "../MissedChances.h"
#include "Spawning.h"
#include "battle/server/bots/Bot.h"
#include "battle/server/bots/VornBotManager.h"
#include "battle/world/hiding/HidingArea.h"
#include "engine/core/Layers.h"
#include "engine/physics/BoxCollider.h"

namespace battle {
namespace {

using server::EBehaviourState;
using server::VornBotManager;

// One bot in the middle of the floor, and a player far away from it.
class Bots : public testing::Test {
 protected:
  Bots() {
    match.RunUntil(net::MatchTimeState::MatchStart);
    for (const auto& [userId, actor] : data::UserCache()->ActorDict) {
      // With one player and one bot, whoever is not Ann must be the bot.
      if (userId != Ann) self = FindCharacter(userId);
    }
    bot = self->GetObject().GetComponent<server::Bot>();
    match.Place(Ann, 1, 1);
    match.Place(self->UID(), 50, 50);
    // Until the bot is on it makes no decisions, so a test that began earlier would only measure
    // the wait.
    match.RunUntil([&] { return bot->IsOn(); });
  }

  // Stops the bot and moves it back to the middle. It then makes a new decision.
  void Interrupt() {
    bot->StopMove();
    bot->Standby(0);
    match.Place(self->UID(), 50, 50);
  }

  Match match{{.Parties = {{Ann}}, .Bots = 1}};
  CharacterRef self;
  Ref<server::Bot> bot;
};

TEST_F(Bots, AttackPlayersAndBossesAndIgnoreOtherMonsters) {
  Interrupt();
  match.Place(Ann, 56, 50);
  EXPECT_TRUE(match.RunUntil([&] { return self->Dynamic().PvpDamage > 0; }, 5));

  match.Place(Ann, 1, 1);
  for (const auto& [id, isFought] : {std::pair(DustBunny, false), {ProfessorOwl, true}}) {
    const MonsterRef monster = SpawnMonster(match, id, 51, 50);
    // One point of damage gives the bot a reason to hit back, and even so it must leave the
    // ordinary monster alone.
    Hurt(self, monster, 1);
    Interrupt();
    const int32_t before = self->Dynamic().PveDamage;
    // For the monster that should be ignored, the expected result is that the whole 3 seconds pass
    // without new damage.
    EXPECT_EQ(match.RunUntil([&] { return self->Dynamic().PveDamage > before; }, 3), isFought);
    // Removes the monster so that it cannot draw the bot's attention in the next round.
    Hurt(monster, nullptr);
  }
}

TEST_F(Bots, OnlyPlayersAndBossesChangeWhomABotFights) {
  const MonsterRef owl = SpawnMonster(match, ProfessorOwl, 2, 5);
  const MonsterRef blob = SpawnMonster(match, ChalkBlob, 5, 2);
  // The order matters because the state carries over. The blob leaves Standard as it is and later
  // leaves FightBoss as it is, while the owl and the player each switch it.
  const std::pair<ActorRef, EBehaviourState> hits[] = {
      {blob, EBehaviourState::Standard},
      {owl, EBehaviourState::FightBoss},
      {blob, EBehaviourState::FightBoss},
      {&match.Actor(Ann), EBehaviourState::Standard}};
  for (const auto& [attacker, state] : hits) {
    Hurt(self, attacker, 1);
    EXPECT_EQ(bot->BehaviourState, state);
  }
}

TEST_F(Bots, RunIntoTheZoneAndStayThere) {
  const Vector3 center(80, 0, 80);
  VornBotManager::I().SetConditionSafeZone(center, 16);
  // The bot starts about 42 m from the centre and gets 20 seconds to arrive.
  match.Run(20);
  for (int second = 0; second < 10; ++second) {
    match.Run(1);
    // The limit is half of the 16 given for the zone, plus a tolerance of 0.1.
    EXPECT_LE(Distance(self->Position(), center), 8.1F);
  }
}

TEST_F(Bots, HideWhenTheyAreWeak) {
  const Ref<engine::Object> bush = engine::Object::Create("Bush");
  // The bush is 7 m from the bot, so it has to walk there to hide.
  bush->SetPosition({57, 0, 50});
  bush->SetLayer(engine::LayerIndex("HidingArea"));
  bush->AddComponent<engine::BoxCollider>()->SetTrigger(true);
  bush->AddComponent<HidingArea>();
  // Takes 80 percent of full health. Multiplying before dividing keeps the integer result exact to
  // the point.
  Hurt(self, nullptr, self->Static().HitPoint * 8 / 10);
  Interrupt();
  EXPECT_TRUE(match.RunUntil([&] { return self->Dynamic().IsHiding; }, 3));
}

TEST_F(Bots, RecoverAlthoughTheyAreAlwaysOnTheMove) {
  // A zone around the bot keeps it in the middle while it heals from 50 to more than 60 percent.
  VornBotManager::I().SetConditionSafeZone({50, 0, 50}, 16);
  Hurt(self, nullptr, self->Static().HitPoint / 2);
  match.Run(25);
  EXPECT_GT(self->ActorStatistics().HitPointRatio(), 0.6F);
}

TEST_F(Bots, DecideAnewOnlyWhenAWalkGetsThemNowhere) {
  for (const bool isHeldBack : {false, true}) {
    bool hasDecided = false;
    // The callback only records that the bot wanted a new decision.
    bot->OnIdle = [&](server::Bot&) { hasDecided = true; };
    match.Place(self->UID(), 50, 50);
    bot->Move({90, 0, 50}, 0, 0);
    for (int frame = 0; frame < 150; ++frame) {
      match.Step();
      // Putting the bot back after each step cancels its progress. In the other round it walks
      // freely towards a goal 40 m away and must not fall idle.
      if (isHeldBack) self->GetObject().SetPosition({50, 0, 50});
    }
    EXPECT_EQ(hasDecided, isHeldBack);
  }
}

TEST_F(Bots, GainALevelEachPeriodAndNeverShareAName) {
  match.Run(data::GameConfigModel::I().BotLevelUpPeriod / 2.0);
  match.Client(Ann).Move(1, 0);  // otherwise the player would be removed for doing nothing
  match.Client(Ann).Move(0, 0);
  EXPECT_EQ(self->Dynamic().Level, 1);
  match.Run(data::GameConfigModel::I().BotLevelUpPeriod / 2.0 + 1);
  EXPECT_EQ(self->Dynamic().Level, 2);

  std::set<std::string> names{self->UserDetail->Data->UserName};
  for (int i = 0; i < 100; ++i) names.insert(VornBotManager::I().GetRandomName());
  // The bot's own name and 100 new ones make 101 different entries only if none repeats.
  EXPECT_EQ(names.size(), 101U);
  EXPECT_TRUE(names.contains("Bot 1"));
}

TEST(BotNames, AreNotThoseOfThePlayers) {
  Match match({.Parties = {{Ann}}, .Bots = 1});
  // The player's name is in lower case and the forbidden one is capitalised, so the comparison has
  // to ignore case.
  match.Server().Parties.GetDataMemberPartyByUserId(Ann)->UserGameData->Data->UserName = "max";
  match.RunUntil(net::MatchTimeState::MatchStart);
  for (int i = 0; i < 100; ++i) EXPECT_NE(VornBotManager::I().GetRandomName(), "Max");
}

// Nobody dies, and a player runs to and fro among them.
TEST(Brawl, BotsStrikeInsteadOfRunningPastEachOther) {
  Match match({.Parties = {{Ann}}});
  match.RunUntil(net::MatchTimeState::MatchCountdown);
  server::SimulatedPlayers& bots = match.Server().Bots;
  // Adds eight bots, numbered 2 to 9, before the match starts.
  for (int32_t room = 2; room < 10; ++room)
    bots.SpawnCharacter(room, bots.GetSimulatePickIdWeapon(), 1);
  match.RunUntil(net::MatchTimeState::MatchStart);
  VornBotManager::I().SetConditionSafeZone({50, 0, 50}, 20);
  for (const auto& [userId, actor] : data::UserCache()->ActorDict) match.Place(userId, 50, 50);

  MissedChances chances;
  for (int time = 0; time < 1200; ++time) {
    // Each pass lasts 0.1 seconds, so the player turns round every 3 seconds during a fight of two
    // minutes.
    match.Client(Ann).Move(time % 60 < 30 ? 1 : -1, 0);
    match.Run(0.1);
    for (const auto& [userId, actor] : data::UserCache()->ActorDict) {
      VornActorCharacter& fighter = match.Actor(userId);
      // Health is refilled after each pass, which keeps the number of fighters constant.
      fighter.Dynamic().HitPoint = fighter.Static().HitPoint;
    }
    chances.Sample();
  }
  EXPECT_LE(chances.Count(), 5);
}

}  // namespace
}  // namespace battle
