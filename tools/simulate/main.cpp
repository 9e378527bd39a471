// Lets bots play matches on the real content as fast as possible, and prints statistics:
//   build/royale_simulate MATCHES [PARTY_SIZE] [FIRST_SEED]
//   build/royale_simulate plans MATCHES [FIRST_SEED] [PLAN]
//   build/royale_simulate flight MATCHES [FIRST_SEED]
// In the first form, only bots play. By default, each of them plays alone. In parties the classes
// cannot be compared so well, because a weak class wins together with strong team mates. In the
// second form, a lone player joins the bots of a normal match, and only that player counts. This
// is repeated with each plan of LonePlayer, in the first matches of an account and on the full
// map. In the third form, the new player lands beside a bot and two aggressive monsters, and runs
// away after a moment.

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "../../peers/lobby/Matches.h"
#include "../../peers/lobby/Tables.h"
#include "../../tests/battle/MissedChances.h"
#include "../../tests/battle/world/Spawning.h"
#include "LonePlayer.h"
#include "Workers.h"
#include "battle/server/results/MatchResultCalculator.h"
#include "battle/skills/state/VornActorSkill.h"
#include "engine/navigation/Navigation.h"

namespace {

using namespace battle;

constexpr int32_t Bots = 24;
constexpr int32_t FirstRoomId = 2;  // room 1 belongs to the only real player
constexpr int32_t FullMap = 1;
constexpr double LongestMatch = 1200;  // seconds
constexpr double ShortMatch = 120;     // seconds
constexpr float StandingRadius = 1;    // metres
constexpr double LongestFlight = 30;   // seconds
constexpr double Hesitation = 3;       // seconds until the victim understands what happens
constexpr float BotDistance = 4;       // metres
constexpr float BunnyDistance = 3;     // metres

// What somebody has fallen to.
enum class Cause { LonePlayer, Bot, Boss, Monster, Zone };
constexpr const char* CauseNames[] = {"lone player", "bot", "boss", "monster", "zone or ground"};

// How a match ended for one of its players.
struct Fate {
  int32_t WeaponId = 0;
  int32_t Place = 0;  // of the party
  int32_t Kills = 0;
  double Damage = 0;
  double FellAt = 0;  // seconds after the landing; 0 if still standing
  int32_t Points = 0;
  int32_t Rating = 0;  // the change of the rating, if this had been a ranked match
  Cause FellTo = Cause::Zone;
};

// How a match ended. The lone player is the first one, if there is one.
struct Outcome {
  double Length = 0;  // seconds; 0 if the process has crashed
  int32_t Players = 0;
  Fate Fates[Bots];
  double Standstill = 0;
  engine::Vector2 PlaceOfStandstill;
  int MissedChances = 0;
  char Error[200] = "";
};

// Observes the players of one match from the landing on.
class Watcher : public engine::Tracked {
 public:
  Watcher(StagedMatch& match, bool hasLonePlayer) : m_Match(match), m_Spectators(!hasLonePlayer) {
    if (hasLonePlayer) Follow(match.Actor(Ann));
    for (const auto& [userId, actor] : data::UserCache()->ActorDict) {
      if (userId != Ann) Follow(*FindCharacter(userId));
    }
  }

  // Looks for bots that are stuck. Those stand still without fighting or hiding.
  void Sample() {
    m_MissedChances.Sample();
    const double now = engine::Time::Now();
    for (Followed& player : m_Players) {
      VornActorCharacter& actor = *player.Actor;
      const bool isBusy = actor.Dynamic().IsHiding || now - actor.ActorSkill().TimeLastUseSkill < 2;
      if (actor.UID() == Ann || !player.IsStanding() || isBusy ||
          Distance(actor.Position().XZ(), player.Place) > StandingRadius) {
        player.Place = actor.Position().XZ();
        player.StandingSince = now;
      } else if (now - player.StandingSince > m_Outcome.Standstill) {
        m_Outcome.Standstill = now - player.StandingSince;
        m_Outcome.PlaceOfStandstill = player.Place;
      }
    }
  }

  // Whether the lone player is out or one party is left, besides the spectator's.
  bool IsOver() const {
    if (m_Spectators == 0 && m_Match.Server().Data.TimeState != net::MatchTimeState::MatchStart)
      return true;
    const auto& parties = m_Match.Server().Parties.Players();
    const auto isIn = [](const auto& entry) { return entry.second->Rank == 0; };
    return std::ranges::count_if(parties, isIn) <= 1 + m_Spectators;
  }

  Outcome Close() {
    m_Outcome.Length = engine::Time::Now() - m_Start;
    m_Outcome.MissedChances = m_MissedChances.Count();
    for (const Followed& player : m_Players) {
      const VornActorCharacter& actor = *player.Actor;
      Fate& fate = m_Outcome.Fates[m_Outcome.Players++];
      fate = player.End;
      if (player.IsStanding()) fate.FellAt = 0;
      fate.Place = std::max(
          (*m_Match.Server().Parties.Players().Find(actor.PartyId()))->Rank - m_Spectators, 1);
      fate.Kills = actor.Dynamic().Kill;
      fate.Damage = actor.Dynamic().PvpDamage;
      for (const auto& [activity, points] :
           m_Calculator.CalculateMatchResultScore({actor.Dynamic(), actor.UID(), fate.Place})) {
        fate.Points += points;
      }
      const int32_t parties = m_Match.Server().Parties.Players().Count() - m_Spectators;
      fate.Rating = m_Calculator.CalculateFinalMmr(fate.Place, parties, fate.Points, 0, 0);
    }
    if (!m_Match.Errors.empty())
      m_Match.Errors.front().copy(m_Outcome.Error, sizeof(m_Outcome.Error) - 1);
    return m_Outcome;
  }

 private:
  struct Followed {
    CharacterRef Actor;
    Fate End;
    engine::Vector2 Place;
    double StandingSince = 0;

    bool IsStanding() const { return !Actor->GetIsDead() && !Actor->GetIsIncapacitated(); }
  };

  void Follow(VornActorCharacter& actor) {
    m_Players.push_back({&actor, {.WeaponId = actor.UserDetail->WeaponId}});
    actor.OnTakeDamage.Add(this, [this, index = m_Players.size() - 1](const Hit& hit) {
      Followed& player = m_Players[index];
      player.StandingSince = engine::Time::Now();
      if (hit.IsHeal || !player.IsStanding()) return;
      player.End.FellTo = CauseOf(hit.Caster, *player.Actor);
      player.End.FellAt = engine::Time::Now() - m_Start;
    });
  }

  static Cause CauseOf(ActorRef caster, const VornActorCharacter& victim) {
    if (caster && caster->AssistActor()) caster = caster->AssistActor();
    if (!caster || caster == &victim) return Cause::Zone;
    if (caster->IsCharacter()) return caster->UID() == Ann ? Cause::LonePlayer : Cause::Bot;
    return caster->AsMonster()->MonsterType == data::CharacterMonsterType::Boss ? Cause::Boss
                                                                                : Cause::Monster;
  }

  StagedMatch& m_Match;
  int m_Spectators;
  double m_Start = engine::Time::Now();
  std::vector<Followed> m_Players;
  server::MatchResultCalculator m_Calculator;
  MissedChances m_MissedChances;
  Outcome m_Outcome;
};

void Land(StagedMatch& match) {
  match.RunUntil(net::MatchTimeState::MatchStart);
  const data::GameConfigModel& config = data::GameConfigModel::I();
  match.Run(config.ParachuteSlowDropTime + config.ParachuteDropTime);
}

Outcome Observe(StagedMatch& match, LonePlayer* player) {
  Watcher watcher(match, player != nullptr);
  for (double time = 0; !watcher.IsOver() && time < LongestMatch; time += LonePlayer::Pause) {
    if (player != nullptr) player->Update();
    match.Run(LonePlayer::Pause);
    watcher.Sample();
  }
  if (!watcher.IsOver()) match.Errors.push_back("the match does not end");
  return watcher.Close();
}

Outcome PlayBots(int32_t seed, int32_t partySize) {
  StagedMatch match({.Parties = {{Ann}}, .IsOnSchoolGrounds = true, .Seed = seed, .HasFall = true});
  match.Client(Ann).KeepsMessages = false;
  match.RunUntil(net::MatchTimeState::MatchCountdown);
  server::SimulatedPlayers& bots = match.Server().Bots;
  for (int32_t bot = 0; bot < Bots; ++bot) {
    bots.SpawnCharacter(FirstRoomId + bot / partySize, bots.GetSimulatePickIdWeapon(), 1);
  }
  Land(match);
  // A match ends when its last real player is out. That player therefore stays in a corner,
  // invisible and invulnerable. The first request ends its fall, and with it the protection.
  data::GameConfigModel::I().BehaviorIdleTime1 = float(LongestMatch);
  match.Client(Ann).Move(0, 0);
  match.Run(LonePlayer::Pause);
  match.Place(Ann, 0, 0);
  match.Actor(Ann).SetInvisibility(true);
  match.Actor(Ann).ActorStatistics().IsSpar = true;
  return Observe(match, nullptr);
}

// The setting of the tables, which the staged match replaces.
int32_t MostBots() {
  for (const auto& row : peer::RowsOf<data::GameConfig>()) {
    if (row->ConfigKey == "MAX_BOT_GENERATE") return std::stoi(row->ConfigValue);
  }
  return 0;
}

// Plays a match with the same settings that the lobby uses for a lone player.
Outcome PlayPlan(int32_t seed, int32_t mapId, const LonePlayer::Plan& plan) {
  StagedMatch match({.Parties = {{Ann}},
                     .MapId = mapId,
                     .IsOnSchoolGrounds = true,
                     .Seed = seed,
                     .HasFall = true,
                     .Configure = [=](data::GameConfigModel& config) {
                       config.MaxBotGenerate = MostBots();
                       data::FindRow<data::WorldMap>(mapId)->MaxPlayer =
                           peer::FindRow<data::WorldMap>(mapId)->MaxPlayer;
                     }});
  match.RunUntil(net::MatchTimeState::MatchCountdown);
  LonePlayer player(match, Ann, plan);
  match.RunUntil(net::MatchTimeState::Parachute);
  if (seed % 2 == 0) player.ChooseLanding();
  Land(match);
  return Observe(match, &player);
}

// Returns a walkable place at this distance, in a random direction.
Vector3 PlaceNear(const Vector3& place, float distance) {
  const engine::Vector2 way = engine::Local<engine::Random>().NextInSphere().XZ().Normalized();
  return engine::Navigation::NearestPoint(place + Vector3(way.x, 0, way.y) * distance, distance,
                                          engine::NavAreaMask(engine::NavArea::Walkable))
      .value_or(place);
}

Outcome PlayFlight(int32_t seed) {
  StagedMatch match({.Parties = {{Ann}}, .IsOnSchoolGrounds = true, .Seed = seed});
  match.RunUntil(net::MatchTimeState::MatchCountdown);
  LonePlayer player(match, Ann, LonePlayer::Flight);
  server::SimulatedPlayers& bots = match.Server().Bots;
  const int32_t bot = bots.SpawnCharacter(FirstRoomId, bots.GetSimulatePickIdWeapon(), 1);
  Land(match);

  Watcher watcher(match, true);
  const Vector3 here = match.Actor(Ann).Position();
  const Vector3 beside = PlaceNear(here, BotDistance);
  match.Place(bot, beside.x, beside.z);
  for (int i = 0; i < 2; ++i) {
    const Vector3 lair = PlaceNear(here, BunnyDistance);
    SpawnMonster(match, DustBunny, lair.x, lair.z);
  }
  for (double time = 0; !watcher.IsOver() && time < LongestFlight; time += LonePlayer::Pause) {
    if (time >= Hesitation) player.Update();
    match.Run(LonePlayer::Pause);
  }
  return watcher.Close();
}

using Outcomes = std::vector<Outcome>;

double Percent(std::size_t part, std::size_t all) {
  return all == 0 ? 0 : 100.0 * double(part) / double(all);
}

void PrintLengths(const Outcomes& outcomes) {
  const auto& still = *std::ranges::max_element(outcomes, {}, &Outcome::Standstill);
  std::vector<double> lengths;
  for (const Outcome& outcome : outcomes) lengths.push_back(outcome.Length);
  std::ranges::sort(lengths);
  std::printf("%zu matches of %.0f to %.0f s, median %.0f s\n", lengths.size(), lengths.front(),
              lengths.back(), lengths[lengths.size() / 2]);
  std::printf("longest standstill %.1f s at %.1f, %.1f in match %zu\n", still.Standstill,
              still.PlaceOfStandstill.x, still.PlaceOfStandstill.y, &still - outcomes.data());
  int missed = 0;
  for (const Outcome& outcome : outcomes) missed += outcome.MissedChances;
  std::printf("%d times a bot ran past an opponent instead of striking\n", missed);
}

// The fates of the first players of each match.
std::vector<Fate> FatesOf(const Outcomes& outcomes, int32_t players) {
  std::vector<Fate> fates;
  for (const Outcome& it : outcomes)
    fates.insert(fates.end(), it.Fates, it.Fates + std::min(it.Players, players));
  return fates;
}

bool IsFirst(const Fate& fate) {
  return fate.Place == 1;
}

// Compares the classes. The numbers are means of one match. The wins have their standard error.
void PrintClasses(const std::vector<Fate>& fates, bool (*hasWon)(const Fate&)) {
  struct Tally {
    int Played = 0, Won = 0, Kills = 0;
    double Damage = 0;
  };
  std::map<std::string, Tally> classes;
  std::map<Cause, std::size_t> causes;
  for (const Fate& fate : fates) {
    const auto weapon = peer::FindRow<data::Equipment>(fate.WeaponId);
    Tally& tally = classes[peer::FindRow<data::CharacterClass>(weapon->CharacterClassId)->Name];
    ++tally.Played;
    tally.Won += hasWon(fate);
    tally.Kills += fate.Kills;
    tally.Damage += fate.Damage;
    if (fate.FellAt > 0) ++causes[fate.FellTo];
  }
  for (const auto& [cause, count] : causes)
    std::printf("fell to %-15s %5.1f %%\n", CauseNames[int(cause)], Percent(count, fates.size()));
  const double wins = double(std::ranges::count_if(fates, hasWon)) / double(fates.size());
  if (wins == 0) return;
  std::printf("%-12s %7s %5s %11s %6s %6s %7s\n", "class", "played", "won", "wins/share", "error",
              "kills", "damage");
  for (const auto& [name, tally] : classes) {
    const double played = tally.Played;
    std::printf("%-12s %7d %5d %11.2f %6.2f %6.2f %7.0f\n", name.c_str(), tally.Played, tally.Won,
                tally.Won / played / wins, std::sqrt((1 - wins) / wins / played),
                tally.Kills / played, tally.Damage / played);
  }
}

// Prints the places that a plan reaches, what decides the matches that it wins, and how it is paid.
void PrintPlan(const char* name, const Outcomes& outcomes, int parties) {
  const auto share = [&](const auto& condition) {
    return Percent(std::size_t(std::ranges::count_if(outcomes, condition)), outcomes.size());
  };
  std::printf("%-16s", name);
  for (int place = 1; place <= parties; ++place) {
    std::printf("%4.0f", share([=](const Outcome& it) { return it.Fates[0].Place == place; }));
  }
  std::printf(" |%4.0f |", share([](const Outcome& it) { return it.Length > ShortMatch; }));
  for (const Cause cause :
       {Cause::LonePlayer, Cause::Bot, Cause::Boss, Cause::Monster, Cause::Zone}) {
    std::printf("%5.0f", share([=](const Outcome& it) {
                  const auto last = std::max_element(
                      it.Fates, it.Fates + it.Players,
                      [](const Fate& a, const Fate& b) { return a.FellAt < b.FellAt; });
                  return it.Fates[0].Place == 1 && last->FellTo == cause;
                }));
  }
  const auto mean = [&](int32_t Fate::*value) {
    double sum = 0;
    for (const Outcome& it : outcomes) sum += it.Fates[0].*value;
    return sum / double(outcomes.size());
  };
  std::printf(" |%7.0f%7.1f\n", mean(&Fate::Points), mean(&Fate::Rating));
}

// Plays matches with the seeds from the first one on, and reports their errors.
Outcomes PlayAll(int matches, int firstSeed, const std::function<Outcome(int32_t seed)>& play) {
  const auto outcomes =
      RunInWorkers<Outcome>(matches, [&](int match) { return play(firstSeed + match); });
  for (int match = 0; match < matches; ++match) {
    const Outcome& outcome = outcomes[std::size_t(match)];
    const char* const error = outcome.Length > 0 ? outcome.Error : "the process has crashed";
    if (*error != 0) std::printf("error with seed %d: %s\n", firstSeed + match, error);
  }
  return outcomes;
}

void CompareClasses(int matches, int32_t partySize, int firstSeed) {
  const Outcomes outcomes =
      PlayAll(matches, firstSeed, [=](int32_t seed) { return PlayBots(seed, partySize); });
  PrintLengths(outcomes);
  PrintClasses(FatesOf(outcomes, Bots), IsFirst);
}

void CompareFlights(int matches, int firstSeed) {
  PrintClasses(FatesOf(PlayAll(matches, firstSeed, PlayFlight), 1),
               [](const Fate& fate) { return fate.FellAt == 0; });
}

// With a single plan, also compares the classes that it is played with.
void ComparePlans(int matches, const std::string& only, int firstSeed) {
  std::vector<Fate> fates;
  for (const int32_t mapId : {peer::Matches::MapOfFirstMatches, FullMap}) {
    const int bots = std::min(MostBots(), peer::FindRow<data::WorldMap>(mapId)->MaxPlayer - 1);
    const int parties = 1 + (bots + server::PARTY_SIZE - 1) / server::PARTY_SIZE;
    std::printf("\n%d opponents, %% of %d matches with each plan\n%-16s", bots, matches, "place");
    for (int place = 1; place <= parties; ++place) std::printf("%4d", place);
    std::printf(
        " |2min | won when the last rival fell to: player, bot, boss, monster, zone"
        " | points, rating\n");
    for (const LonePlayer::Plan& plan : LonePlayer::Plans) {
      if (!only.empty() && only != plan.Name) continue;
      const Outcomes outcomes =
          PlayAll(matches, firstSeed, [&](int32_t seed) { return PlayPlan(seed, mapId, plan); });
      PrintPlan(plan.Name, outcomes, parties);
      const std::vector<Fate> own = FatesOf(outcomes, 1);
      fates.insert(fates.end(), own.begin(), own.end());
    }
  }
  if (!only.empty()) PrintClasses(fates, IsFirst);
}

}  // namespace

int main(int count, char** arguments) {
  std::vector<std::string> words(arguments + 1, arguments + count);
  const std::string kind = words.empty() ? "" : words[0];
  const bool hasKind = kind == "plans" || kind == "flight";
  if (hasKind) words.erase(words.begin());
  const auto number = [&](std::size_t i, int otherwise) {
    return i < words.size() ? std::atoi(words[i].c_str()) : otherwise;
  };
  const int matches = number(0, 0);
  const int partySize = hasKind ? 1 : number(1, 1);
  if (matches < 1 || partySize < 1 || partySize > server::PARTY_SIZE) {
    std::fprintf(stderr,
                 "usage: royale_simulate MATCHES [PARTY_SIZE] [FIRST_SEED]\n"
                 "       royale_simulate plans MATCHES [FIRST_SEED] [PLAN]\n"
                 "       royale_simulate flight MATCHES [FIRST_SEED]\n");
    return 2;
  }
  engine::Application application{{.ContentFolders = {"content"}}};  // for the tables
  const engine::Application::Scope scope(application);
  std::setvbuf(stdout, nullptr, _IOLBF, 0);
  if (kind == "plans") {
    ComparePlans(matches, words.size() > 2 ? words[2] : "", number(1, 1));
  } else if (kind == "flight") {
    CompareFlights(matches, number(1, 1));
  } else {
    CompareClasses(matches, partySize, number(2, 1));
  }
  return 0;
}
