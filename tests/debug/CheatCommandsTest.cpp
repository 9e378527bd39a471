/*
 * Types debug console lines into a simulated match and checks what they change on the server and
 * on the characters. Type carries most of it: it parses a line against a stubbed world, sends the
 * request from Ann's client and runs the match briefly, so callers can check the outcome as soon
 * as it returns. The first test varies the start arguments that decide whether the server obeys,
 * the second walks through commands that build on each other's results, and the third starts a
 * match with a single joined player.
 */
#include "../battle/Match.h"
#include "../battle/server/Requests.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "data/cache/VornUserCache.h"
#include "debug/DebugCommand.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace battle {
namespace {

// Sent directly by the first test, past the parser, so the server's own refusal is tested and not
// just that of the console.
constexpr net::ZarnUdpRakNetId InstantKnockdown{net::VornUdpRakNetSystemId::DebugingToolSystem,
                                                net::DebugingTool::MessageId::InstantKnockdown};

constexpr net::ZarnUdpRakNetId Offer{net::VornUdpRakNetSystemId::DebugingToolSystem,
                                     net::DebugingTool::MessageId::DebugingToolResponse};

// Ann types the line into her console. Cho is selected.
void Type(Match& match, const std::string& line) {
  // The stub accepts any weapon id and finds a monster for any name, so these lookups never refuse
  // a line. The selected type has to be set along with the uid, because killtarget is refused
  // without it.
  match.Client(Ann).Send(
      *debug::ParseDebugCommand(line, {.FindMonster = [](auto) { return "Chalk Blob"; },
                                       .IsWeapon = [](auto) { return true; },
                                       .SelectedUid = Cho,
                                       .SelectedType = int32_t(net::eActorType::Character)}));
  // Gives the request time to reach the server and its effect time to show before the caller
  // checks.
  match.Run(0.2);
}

TEST(CheatCommandsTest, AServerObeysOnlyWhenToldToAndNeverInProduction) {
  using framework::ZarnBuildMode;
  // Obeying takes both the -cheats argument and a mode other than Production: the first case lacks
  // the argument, the second has the wrong mode, and only the third meets both.
  const std::tuple<const char*, ZarnBuildMode, bool> cases[] = {
      {"-none", ZarnBuildMode::Dev, false},
      {"-cheats", ZarnBuildMode::Production, false},
      {"-cheats", ZarnBuildMode::Qa, true}};
  for (const auto& [argument, mode, obeys] : cases) {
    Match match({.Parties = {{Ann}, {Bob, Cho}},
                 .Arguments = {argument, "-environment", engine::EnumText(mode)}});
    match.RunUntil(net::MatchTimeState::MatchStart);
    EXPECT_EQ(match.Client(Ann).Received<net::DebugingToolResponse>(Offer).size(), obeys ? 1U : 0U);
    // The match does not run between this message and the next line, so the run inside Type
    // delivers both. The currency check and the knockdown check therefore cover one and the same
    // stretch of time.
    match.Client(Ann).Send(InstantKnockdown, Rescue(Ann, Bob));
    Type(match, "addmoney 70");
    EXPECT_EQ(match.Inventory(Ann).Currency, obeys ? 70 : 0);
    EXPECT_EQ(match.Actor(Bob).GetIsIncapacitated(), obeys);
  }
}

TEST(CheatCommandsTest, EachCommandChangesTheMatch) {
  Match match({.Parties = {{Ann, Bob}, {Cho, Dan}, {Eve}}, .Arguments = {"-cheats"}});
  match.RunUntil(net::MatchTimeState::MatchStart);
  match.Place(Ann, 50, 50);
  match.Give(Ann, Milk, net::ItemGroupType::Item);
  data::VornUserCache& cache = *data::UserCache();
  VornActorCharacter& ann = match.Actor(Ann);
  // Compares with the static hit points, so it serves twice: damageself must make it false, and
  // restorehp must make it true again.
  const auto isUnhurt = [&] { return ann.Dynamic().HitPoint == ann.Static().HitPoint; };
  // Looked up anew at each call, through the highest key in the dictionary. Before spawnclassally
  // this is some earlier actor; afterwards it has to be the ally.
  const auto newest = [&] { return FindCharacter(std::prev(cache.ActorDict.end())->first); };

  // The order matters, since each check must fail before its line and hold after it. restorehp
  // needs the wound from damageself, rescueself needs knockself, killtarget follows knocktarget,
  // and killself comes last because the other commands need Ann alive.
  const std::pair<const char*, std::function<bool()>> commands[] = {
      {"spawnitem 1001", [&] { return cache.ItemDict.Count() == 1; }},
      {"spawnequipment 2002", [&] { return cache.EquipmentDict.Count() == 1; }},
      {"spawnallitems", [&] { return cache.ItemDict.Count() > 5; }},
      {"spawnallequipments", [&] { return cache.EquipmentDict.Count() > 37; }},
      {"spawnshop", [&] { return cache.ShopDict.Count() == 1; }},
      {"spawnbag", [&] { return cache.RewardDict.Count() == 1; }},
      {"spawnmonster 1", [&] { return cache.MonsterDict.Count() == 1; }},
      {"setlevel 5", [&] { return ann.Dynamic().Level == 5; }},
      {"ignorezonedamage 1", [&] { return ann.Dynamic().DebugIgnoreZoneDamage; }},
      {"damageself 40", [&] { return !isUnhurt(); }},
      {"restorehp", isUnhurt},
      {"knockself", [&] { return ann.GetIsIncapacitated(); }},
      {"rescueself", [&] { return !ann.GetIsIncapacitated(); }},
      {"knocktarget", [&] { return match.Actor(Cho).GetIsIncapacitated(); }},
      {"killtarget", [&] { return ann.Dynamic().Kill == 1; }},
      {"spawnclassally 104 3",
       [&] {
         // The command's second number, 3, arrives as the ally's level. Party and weapon are
         // compared too, so that an actor who merely happens to be newest does not pass.
         return newest()->PartyId() == ann.PartyId() && newest()->Dynamic().Level == 3 &&
                newest()->UserDetail->WeaponId == GoldenFoil;
       }},
      {"spawnbot 2", [&] { return match.Server().Parties.Players().Count() == 5; }},
      {"killself", [&] { return ann.GetIsDead(); }}};
  for (const auto& [line, hasHappened] : commands) {
    // Shows that the effect comes from this line and not from the starting state or an earlier
    // command.
    EXPECT_FALSE(hasHappened()) << line;
    Type(match, line);
    EXPECT_TRUE(hasHappened()) << line;
  }
}

TEST(CheatCommandsTest, ATesterStartsAloneAndLaysAnAreaOfTheMapAtHerFeet) {
  // With Joins off nobody enters on their own. Ann joins by hand below and Bob never does, so the
  // match depends on forcestart.
  Match match({.Parties = {{Ann}, {Bob}},
               .IsOnSchoolGrounds = true,
               .Joins = false,
               .Arguments = {"-cheats"}});
  match.Join(Ann);
  Type(match, "setbot 3");
  Type(match, "forcestart");
  match.RunUntil(net::MatchTimeState::MatchStart, 5);
  // Ann and the three bots from setbot make 1 + 3 = 4.
  EXPECT_EQ(match.Server().Data.m_TotalRegister, 4);

  // Counted beforehand because Ann may already carry statuses; the area effect has to add to them.
  const std::size_t statuses = match.Actor(Ann).ActorStatusEffect().Tinkers().size();
  Type(match, "spawnareaeffect MudField");
  EXPECT_GT(match.Actor(Ann).ActorStatusEffect().Tinkers().size(), statuses);
}

}  // namespace
}  // namespace battle
