// Lets bots play matches on the real content as fast as possible, and prints statistics:
//   build/royale_simulate MATCHES [PARTY_SIZE] [FIRST_SEED]
//   build/royale_simulate newcomer MATCHES [FIRST_SEED]
//   build/royale_simulate flight MATCHES [FIRST_SEED]
// By default, every bot plays alone. In parties the classes cannot be compared so well, because a
// weak class wins together with strong team mates. The second form adds one simulated new player to
// the bots of a normal match, and only counts that player. In the third form, the new player lands
// beside a bot and two aggressive monsters, and runs away after a moment.

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <numeric>
#include <set>
#include <string>
#include <vector>

#include "../../peers/lobby/Matches.h"
#include "../../peers/lobby/Tables.h"
#include "../../tests/battle/world/Spawning.h"
#include "Newcomer.h"
#include "battle/skills/state/VornActorSkill.h"
#include "engine/navigation/Navigation.h"

namespace {

using namespace battle;

constexpr int32_t Bots = 24;
constexpr int32_t FirstRoomId = 2;     // room 1 belongs to the only real player
constexpr double LongestMatch = 1200;  // seconds
constexpr float StandingRadius = 1;    // metres
constexpr double LongestFlight = 30;   // seconds
constexpr double Hesitation = 3;       // seconds until the victim understands what happens
constexpr float BotDistance = 4;       // metres
constexpr float BunnyDistance = 3;     // metres
constexpr double SurvivalStep = 30;    // seconds per line of the printed distribution

struct ClassTally {
  int Played = 0;
  int Won = 0;
  int Kills = 0;
  double Damage = 0;
};

struct Report {
  std::vector<double> Lengths;
  std::map<std::string, int> Deaths;
  std::map<std::string, ClassTally> Classes;
  std::map<int, int> Places;    // how often a newcomer reached each place
  std::map<int, int> Survival;  // and how many steps of time each one survived
  double LongestStandstill = 0;
  engine::Vector2 PlaceOfStandstill;
  int32_t SeedOfStandstill = 0;
  std::set<std::string> Errors;
};

// Observes the bots of one match, or only the new player.
class Watcher : public engine::Tracked {
 public:
  Watcher(Report& report, bool isForNewcomer) : m_Report(report), m_IsForNewcomer(isForNewcomer) {
    for (const auto& [userId, actor] : data::UserCache()->ActorDict) {
      if (userId == Ann && !isForNewcomer) continue;
      const CharacterRef bot = FindCharacter(userId);
      m_Bots.push_back({bot, ClassOf(*bot)});
      bot->OnTakeDamage.Add(this, [this, index = m_Bots.size() - 1](const Hit& hit) {
        Followed& bot = m_Bots[index];
        bot.StandingSince = engine::Time::Now();
        if (!hit.IsHeal && bot.IsStanding()) bot.Cause = CauseOf(hit.Caster, *bot.Actor);
      });
    }
  }

  std::set<int32_t> StandingParties() const {
    std::set<int32_t> parties;
    for (const Followed& bot : m_Bots) {
      if (bot.IsStanding()) parties.insert(bot.Actor->PartyId());
    }
    return parties;
  }

  bool IsOver() const {
    if (StandingParties().size() <= 1) return true;
    return m_IsForNewcomer && !std::ranges::any_of(m_Bots, [](const Followed& bot) {
             return bot.Actor->UID() == Ann && bot.IsStanding();
           });
  }

  // Looks for bots that are stuck. Those stand still without fighting or hiding.
  void Sample() {
    const double now = engine::Time::Now();
    for (Followed& bot : m_Bots) {
      VornActorCharacter& actor = *bot.Actor;
      const bool isBusy = actor.Dynamic().IsHiding || now - actor.ActorSkill().TimeLastUseSkill < 2;
      if (!bot.IsStanding() || isBusy ||
          Distance(actor.Position().XZ(), bot.Place) > StandingRadius) {
        bot.Place = actor.Position().XZ();
        bot.StandingSince = now;
      } else if (now - bot.StandingSince > m_Report.LongestStandstill) {
        m_Report.LongestStandstill = now - bot.StandingSince;
        m_Report.PlaceOfStandstill = bot.Place;
      }
    }
  }

  void Close() {
    const std::set<int32_t> winners = StandingParties();
    for (const Followed& bot : m_Bots) {
      if (m_IsForNewcomer != (bot.Actor->UID() == Ann)) continue;
      if (m_IsForNewcomer) ++m_Report.Places[int(winners.size()) + !bot.IsStanding()];
      ClassTally& tally = m_Report.Classes[bot.Class];
      ++tally.Played;
      tally.Won += winners.contains(bot.Actor->PartyId());
      tally.Kills += bot.Actor->Dynamic().Kill;
      tally.Damage += bot.Actor->Dynamic().PvpDamage;
      if (!bot.IsStanding()) ++m_Report.Deaths[bot.Cause];
    }
  }

 private:
  struct Followed {
    CharacterRef Actor;
    std::string Class;
    std::string Cause;  // the source of the last hit before its death
    engine::Vector2 Place;
    double StandingSince = 0;

    bool IsStanding() const { return !Actor->GetIsDead() && !Actor->GetIsIncapacitated(); }
  };

  static std::string ClassOf(const VornActorCharacter& bot) {
    const auto weapon = battle::FindRow<data::Equipment>(bot.UserDetail->WeaponId);
    return battle::FindRow<data::CharacterClass>(weapon->CharacterClassId)->Name;
  }

  static std::string CauseOf(ActorRef caster, const VornActorCharacter& victim) {
    if (caster && caster->AssistActor()) caster = caster->AssistActor();
    if (!caster || caster == &victim) return "zone or ground";
    if (caster->IsCharacter()) return "player";
    return caster->AsMonster()->MonsterType == data::CharacterMonsterType::Boss ? "boss"
                                                                                : "monster";
  }

  Report& m_Report;
  bool m_IsForNewcomer;
  std::vector<Followed> m_Bots;
};

// Observes a match from the landing to its end.
void Follow(StagedMatch& match, int32_t seed, Newcomer* newcomer, Report& report) {
  const double standstillBefore = report.LongestStandstill;
  Watcher watcher(report, newcomer != nullptr);
  const double start = engine::Time::Now();
  const data::GameConfigModel& config = data::GameConfigModel::I();
  match.Run(config.ParachuteSlowDropTime + config.ParachuteDropTime);
  const double landing = engine::Time::Now();
  while (!watcher.IsOver() && engine::Time::Now() - start < LongestMatch &&
         match.Server().Data.TimeState == net::MatchTimeState::MatchStart) {
    if (newcomer != nullptr) newcomer->Update();
    match.Run(Newcomer::Pause);
    watcher.Sample();
  }
  watcher.Close();
  if (newcomer != nullptr) ++report.Survival[int((engine::Time::Now() - landing) / SurvivalStep)];
  if (report.LongestStandstill > standstillBefore) report.SeedOfStandstill = seed;
  report.Lengths.push_back(engine::Time::Now() - start);
  report.Errors.insert(match.Errors.begin(), match.Errors.end());
}

void Play(int32_t seed, int32_t partySize, Report& report) {
  StagedMatch match({.Parties = {{Ann}}, .IsOnSchoolGrounds = true, .Seed = seed, .HasFall = true});
  match.Client(Ann).KeepsMessages = false;
  match.RunUntil(net::MatchTimeState::MatchCountdown);
  server::SimulatedPlayers& bots = match.Server().Bots;
  for (int32_t bot = 0; bot < Bots; ++bot) {
    bots.SpawnCharacter(FirstRoomId + bot / partySize, bots.GetSimulatePickIdWeapon(), 1);
  }
  match.RunUntil(net::MatchTimeState::MatchStart);
  // A match ends when its last real player is out. That player therefore stays in a corner,
  // invisible and invulnerable.
  data::GameConfigModel::I().BehaviorIdleTime1 = float(LongestMatch);
  match.Place(Ann, 0, 0);
  match.Actor(Ann).SetInvisibility(true);
  match.Actor(Ann).ActorStatistics().IsSpar = true;

  Follow(match, seed, nullptr, report);
}

// Plays a match with the same settings that the lobby uses for a single new player.
void PlayNewcomer(int32_t seed, Report& report) {
  constexpr int32_t MapId = peer::Matches::MapOfFirstMatches;
  StagedMatch match({.Parties = {{Ann}},
                     .MapId = MapId,
                     .IsOnSchoolGrounds = true,
                     .Seed = seed,
                     .HasFall = true,
                     .Configure = [](data::GameConfigModel& config) {
                       config.MaxBotGenerate = peer::NumberSetting("MAX_BOT_GENERATE");
                       battle::FindRow<data::WorldMap>(MapId)->MaxPlayer =
                           peer::FindRow<data::WorldMap>(MapId)->MaxPlayer;
                     }});
  match.RunUntil(net::MatchTimeState::MatchCountdown);
  Newcomer newcomer(match, Ann);
  match.RunUntil(net::MatchTimeState::Parachute);
  if (seed % 2 == 0) newcomer.ChooseLanding();
  match.RunUntil(net::MatchTimeState::MatchStart);
  Follow(match, seed, &newcomer, report);
}

// Returns a walkable place at this distance, in a random direction.
Vector3 PlaceNear(const Vector3& place, float distance) {
  const engine::Vector2 way = engine::Local<engine::Random>().NextInSphere().XZ().Normalized();
  return engine::Navigation::NearestPoint(place + Vector3(way.x, 0, way.y) * distance, distance,
                                          engine::NavAreaMask(engine::NavArea::Walkable))
      .value_or(place);
}

void PlayFlight(int32_t seed, Report& report) {
  StagedMatch match({.Parties = {{Ann}}, .IsOnSchoolGrounds = true, .Seed = seed});
  match.RunUntil(net::MatchTimeState::MatchCountdown);
  Newcomer newcomer(match, Ann);
  newcomer.IsRunningAway = true;
  server::SimulatedPlayers& bots = match.Server().Bots;
  const int32_t bot = bots.SpawnCharacter(FirstRoomId, bots.GetSimulatePickIdWeapon(), 1);
  match.RunUntil(net::MatchTimeState::MatchStart);
  const data::GameConfigModel& config = data::GameConfigModel::I();
  match.Run(config.ParachuteSlowDropTime + config.ParachuteDropTime);

  Watcher watcher(report, true);
  const Vector3 here = match.Actor(Ann).Position();
  const Vector3 beside = PlaceNear(here, BotDistance);
  match.Place(bot, beside.x, beside.z);
  for (int i = 0; i < 2; ++i) {
    const Vector3 lair = PlaceNear(here, BunnyDistance);
    SpawnMonster(match, DustBunny, lair.x, lair.z);
  }
  const double start = engine::Time::Now();
  while (!watcher.IsOver() && engine::Time::Now() - start < LongestFlight) {
    if (engine::Time::Now() - start >= Hesitation) newcomer.Update();
    match.Run(Newcomer::Pause);
  }
  watcher.Close();
  report.Lengths.push_back(engine::Time::Now() - start);
  report.Errors.insert(match.Errors.begin(), match.Errors.end());
}

// Prints a line of a distribution, with a bar.
void PrintShare(const std::string& name, int count, std::size_t all) {
  const double percent = 100.0 * count / double(all);
  std::printf("%-16s %5.1f %% %s\n", name.c_str(), percent,
              std::string(std::size_t(percent), '#').c_str());
}

void Print(Report& report) {
  std::vector<double>& lengths = report.Lengths;
  std::sort(lengths.begin(), lengths.end());
  std::printf("%zu matches of %.0f to %.0f s, median %.0f s\n", lengths.size(), lengths.front(),
              lengths.back(), lengths[lengths.size() / 2]);
  std::printf("longest standstill %.1f s at %.1f, %.1f with seed %d\n", report.LongestStandstill,
              report.PlaceOfStandstill.x, report.PlaceOfStandstill.y, report.SeedOfStandstill);

  int deaths = 0;
  for (const auto& [cause, count] : report.Deaths) deaths += count;
  for (const auto& [cause, count] : report.Deaths)
    std::printf("fell to %-15s %5.1f %%\n", cause.c_str(), 100.0 * count / deaths);

  for (const auto& [place, count] : report.Places)
    PrintShare("place " + std::to_string(place), count, lengths.size());
  for (const auto& [step, count] : report.Survival)
    PrintShare("out after " + std::to_string(int(step * SurvivalStep)) + " s", count,
               lengths.size());

  ClassTally all;
  for (const auto& [name, tally] : report.Classes) {
    all.Played += tally.Played;
    all.Won += tally.Won;
  }
  std::printf("%-12s %7s %5s %11s %6s %7s\n", "class", "played", "won", "wins/share", "kills",
              "damage");
  for (const auto& [name, tally] : report.Classes) {
    const double played = tally.Played;
    std::printf("%-12s %7d %5d %11.2f %6.2f %7.0f\n", name.c_str(), tally.Played, tally.Won,
                (tally.Won / played) / (double(all.Won) / all.Played), tally.Kills / played,
                tally.Damage / played);
  }
  for (const std::string& error : report.Errors) std::printf("error: %s\n", error.c_str());
}

}  // namespace

int main(int count, char** arguments) {
  std::vector<std::string> words(arguments + 1, arguments + count);
  const std::string kind = words.empty() ? "" : words[0];
  const bool isForNewcomer = kind == "newcomer" || kind == "flight";
  if (isForNewcomer) words.erase(words.begin());
  const auto number = [&](std::size_t i, int otherwise) {
    return i < words.size() ? std::atoi(words[i].c_str()) : otherwise;
  };
  const int matches = number(0, 0);
  const int partySize = isForNewcomer ? 1 : number(1, 1);
  const int firstSeed = number(isForNewcomer ? 1 : 2, 1);
  if (matches < 1 || partySize < 1 || partySize > server::PARTY_SIZE) {
    std::fprintf(stderr,
                 "usage: royale_simulate MATCHES [PARTY_SIZE] [FIRST_SEED]\n"
                 "       royale_simulate newcomer MATCHES [FIRST_SEED]\n"
                 "       royale_simulate flight MATCHES [FIRST_SEED]\n");
    return 2;
  }
  Report report;
  for (int seed = firstSeed; seed < firstSeed + matches; ++seed) {
    if (kind == "newcomer") {
      PlayNewcomer(seed, report);
    } else if (kind == "flight") {
      PlayFlight(seed, report);
    } else {
      Play(seed, partySize, report);
    }
  }
  Print(report);
  return report.Errors.empty() ? 0 : 1;
}
