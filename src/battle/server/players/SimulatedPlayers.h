#pragma once

#include "battle/server/match/MatchParties.h"
#include "engine/core/Routine.h"

namespace battle::server {

class PlayableWeapons;
class Registration;

// Fills the free places of the map with bots. Each bot gets an account, a place in a party of bots
// and its own address, and registers like a player. VornBotManager then controls it.
class SimulatedPlayers {
 public:
  static constexpr uint16_t BOT_SYSTEMINDEX = 65000;
  static constexpr float BOT_INTERNVAL = 0.1F;  // seconds between two bots

  SimulatedPlayers(const MatchData& match, const Roster& roster, MatchParties& parties,
                   Registration& registration, const PlayableWeapons& weapons);

  engine::Routine GenerateBot();
  // Adds a bot with a random weapon to a party of bots that has room. Returns its user id.
  int32_t SimulateBot();
  // Adds a bot to the party with this room id, which is created if needed. Returns the bot's user
  // id.
  int32_t SpawnCharacter(int32_t roomId, int32_t weaponId, uint8_t level);
  // A room id that is not in use.
  int32_t NewRoomId() const;
  int32_t GetSimulatePickIdWeapon() const;

 private:
  int32_t CheckSimulateBot(int32_t wanted) const;
  engine::Shared<net::UserData> SimulateUserData(uint8_t level) const;
  void SimulateParty(const engine::Shared<net::UserData>& user, int32_t roomId);

  const MatchData& m_Match;
  const Roster& m_Roster;
  MatchParties& m_Parties;
  Registration& m_Registration;
  const PlayableWeapons& m_Weapons;
  engine::List<engine::Shared<net::UserSkill>> m_UserSkillList;  // shared by all bots
  uint16_t m_BotCount = 0;
};

// Every skill of every weapon, at its highest level, by department.
engine::List<engine::Shared<net::UserSkill>> CreateUserSkillList();

}  // namespace battle::server
