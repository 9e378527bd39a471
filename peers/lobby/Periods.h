#pragma once

#include "LobbyFeature.h"

namespace peer {

// The step of an account from one day of its player to the next one.
struct Turn {
  Profile& Account;
  int32_t Before = 0;  // as Clock counts days; 0 for a new account
  int32_t Today = 0;
  std::vector<Profile::Item> Earned;  // travels by letter

  // Whether a period of this many days has begun since.
  bool Begins(int32_t days) const;
  // Pays a reward that was earned in an earlier period and that nobody has collected.
  void Pay(int32_t rewardId, int32_t amount = 1);
};

// Knows the day of each account. It only moves forwards, while the player is there, whatever the
// clock does. A feature that begins something anew each day, week or term does so when it is told
// here. It first pays what the account had earned in the old period:
//   m_Lobby.Get<Periods>().OnDay.Add(this, &Quests::BeginDay);
// Until then, everything still belongs to the old period. This includes the result of a match that
// arrives after its player has gone.
class Periods : public LobbyFeature {
 public:
  engine::Event<Turn&> OnDay;
  // Raised after OnDay, because that can bring points for the old term.
  engine::Event<Turn&> OnTerm;

  explicit Periods(LobbyPeer& lobby);

  int32_t DayOf(int32_t userId) const { return m_Lobby.Read(userId).Day; }
  // Moves the date of the servers, also for later starts.
  void MoveOn(int32_t days);

  void Start() override;
  void Update() override;

 private:
  void CatchUp(int32_t userId);
};

}  // namespace peer
