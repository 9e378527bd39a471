/*
 * Tops up a match with bots. GenerateBot first reserves the names of the players already in
 * parties, then calls SimulateBot once per free place with a pause between bots. SimulateBot picks
 * a party and a weapon, and SpawnCharacter does the rest in a fixed order: make the account, put
 * it into the party, register it, hand its actor to VornBotManager. The parties serve as the
 * record of used user ids and room ids, so each new bot must be in a party before the next id is
 * drawn.
 */
#include "battle/server/players/SimulatedPlayers.h"

#include <algorithm>

#include "battle/actors/VornActorCharacter.h"
#include "battle/server/bots/VornBotManager.h"
#include "battle/server/match/PlayableWeapons.h"
#include "battle/server/players/Registration.h"
#include "battle/skills/casting/SeededDraws.h"
#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "data/masterdata/Rows.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/MapTables.h"

namespace battle::server {
namespace {

using engine::List;

// Draws again until isTaken refuses to match. Draws start at 1, so 0 is not handed out as an id.
// Nothing is reserved here: the caller must store the id before the next draw, or the same one
// could come up twice.
template <class IsTaken>
int32_t DrawFreeId(IsTaken isTaken) {
  int32_t id = 0;
  do {
    id = RuleDice().NextInt(1, INT32_MAX);
  } while (isTaken(id));
  return id;
}

// A single member who is not a bot rules the party out, so bots do not join real players. all_of
// is true for an empty list, so a party without members also takes a bot.
bool TakesABot(const net::PartyGameData& party) {
  return party.UserGameDataList.Count() < PARTY_SIZE &&
         std::ranges::all_of(party.UserGameDataList,
                             [](const auto& member) { return member->Data->IsBot; });
}

// Finds the entry of a department or appends an empty one. The new entry goes into the caller's
// list, which holds it by Shared, so the returned reference stays valid after this function ends.
net::UserSkill& SkillsOfDepartment(const List<Shared<net::UserSkill>>& all, uint8_t departmentId) {
  for (const auto& skills : all) {
    if (skills->DepartmentId == departmentId) return *skills;
  }
  const auto skills = engine::New<net::UserSkill>();
  skills->DepartmentId = departmentId;
  skills->ClassSkillList = List<Shared<net::ClassSkill>>::New();
  all.Add(skills);
  return *skills;
}

}  // namespace

List<Shared<net::UserSkill>> CreateUserSkillList() {
  const auto all = List<Shared<net::UserSkill>>::New();
  data::Tables().ForEachRow<data::Equipment>([&](const auto& weapon) {
    const auto weaponClass = data::FindRow<data::CharacterClass>(weapon->CharacterClassId);
    // Skips equipment that is not a weapon, and weapons whose class has no row, since the
    // department is read from that row.
    if (weapon->SubType != net::EquipmentSubType::Weapon || !weaponClass) return;
    for (const Shared<data::Skill>& skill : weapon->Skills) {
      if (!skill) continue;
      const auto& known =
          SkillsOfDepartment(all, uint8_t(weaponClass->DepartmentId)).ClassSkillList;
      const auto isSame = [&](const auto& entry) { return entry->SkillId == skill->Id; };
      // Several weapons can teach the same skill. Within a department the first weapon wins, so
      // its class is the one that is stored: if two weapons both list skill 7, one entry for 7
      // remains.
      if (std::ranges::any_of(known, isSame)) continue;
      const auto learned = engine::New<net::ClassSkill>();
      learned->ClassId = uint8_t(weaponClass->Id);
      learned->SkillId = skill->Id;
      // The highest level equals the number of levels in the list: a skill with 5 levels is
      // learned at level 5.
      learned->Level = skill->SkillLevelList.Count();
      known.Add(learned);
    }
  });
  return all;
}

SimulatedPlayers::SimulatedPlayers(const MatchData& match, const Roster& roster,
                                   MatchParties& parties, Registration& registration,
                                   const PlayableWeapons& weapons)
    : m_Match(match),
      m_Roster(roster),
      m_Parties(parties),
      m_Registration(registration),
      m_Weapons(weapons),
      m_UserSkillList(CreateUserSkillList()) {}

engine::Routine SimulatedPlayers::GenerateBot() {
  const data::GameConfigModel& config = data::GameConfigModel::I();
  if (!config.IsEnableBotGenerate) co_return;
  // Names of players are reserved before the first bot draws one with GetRandomName.
  for (const auto& [roomId, party] : m_Parties.Players()) {
    for (const auto& member : party->UserGameDataList)
      VornBotManager::I().KeepForPlayer(member->Data->UserName);
  }
  // The number is worked out once, before the first bot. The pause spreads the registrations over
  // time instead of doing them all in one frame.
  for (int32_t left = CheckSimulateBot(config.MaxBotGenerate); left > 0; --left) {
    SimulateBot();
    co_await engine::Seconds(BOT_INTERNVAL);
  }
}

// With 50 places, 42 actors and 20 wanted bots, room is 8 and the result is 8. With more actors
// than places room is negative, and the outer max turns it into 0.
int32_t SimulatedPlayers::CheckSimulateBot(int32_t wanted) const {
  const int32_t room = m_Match.m_WorldMap->MaxPlayer - m_Roster.Cache().ActorDict.Count();
  return std::max(std::min(wanted, room), 0);
}

int32_t SimulatedPlayers::SimulateBot() {
  // Takes the first party that accepts a bot, so a party of bots fills up to PARTY_SIZE before a
  // new room is opened.
  const auto open = std::ranges::find_if(
      m_Parties.Players(), [](const auto& entry) { return TakesABot(*entry.second); });
  const int32_t roomId = open != m_Parties.Players().end() ? open->first : NewRoomId();
  return SpawnCharacter(roomId, GetSimulatePickIdWeapon(), 1);
}

int32_t SimulatedPlayers::SpawnCharacter(int32_t roomId, int32_t weaponId, uint8_t level) {
  const Shared<net::UserData> user = SimulateUserData(level);
  SimulateParty(user, roomId);
  // Register gets only the user id, not the account, so the party must already hold the user. The
  // addresses count up from 65000, 65001 and so on; uint16_t ends at 65535, which leaves 536 of
  // them.
  m_Registration.Register(user->UserId, {.systemIndex = uint16_t(BOT_SYSTEMINDEX + m_BotCount++)},
                          weaponId, level);
  VornBotManager::I().RegisterBot(*m_Roster.GetUserActor(user->UserId));
  return user->UserId;
}

// Rooms of players and rooms of observers share one range of ids, so both must be searched.
int32_t SimulatedPlayers::NewRoomId() const {
  return DrawFreeId([this](int32_t id) {
    return m_Parties.Players().Find(id) || m_Parties.Observers().Find(id);
  });
}

int32_t SimulatedPlayers::GetSimulatePickIdWeapon() const {
  const std::vector<int32_t>& weapons = m_Weapons.All();
  return weapons.at(std::size_t(RuleDice().NextInt(0, int32_t(weapons.size()))));
}

Shared<net::UserData> SimulatedPlayers::SimulateUserData(uint8_t level) const {
  const auto user = engine::New<net::UserData>();
  user->UserId = DrawFreeId(
      [this](int32_t id) { return m_Parties.GetDataMemberPartyByUserId(id).has_value(); });
  user->UserName = VornBotManager::I().GetRandomName();
  // score and user->UserScore point to the same object, so the values filled in below end up in
  // the account.
  const auto score = user->UserScore = engine::New<net::UserScore>();
  score->MMR = RuleDice().NextInt(0, 50);
  for (std::string* text :
       {&score->Combat, &score->Exploration, &score->Survival, &score->Overall}) {
    *text = std::to_string(RuleDice().NextInt(0, 50));
  }
  user->Gender = uint8_t(RuleDice().NextInt(1, 3));
  user->Level = level;
  user->Appearance = engine::New<net::UserAppearance>();
  user->UserSkillList = m_UserSkillList;
  // TakesABot relies on this flag. Without it a bot would close its party to other bots, and each
  // bot would get a room of its own.
  user->IsBot = true;
  return user;
}

void SimulatedPlayers::SimulateParty(const Shared<net::UserData>& user, int32_t roomId) {
  const auto member = engine::New<net::UserGameData>();
  member->Data = user;
  member->Mmr = user->UserScore->MMR;
  m_Parties.AddMember(roomId, member);
}

}  // namespace battle::server
