#pragma once

#include <string>

#include "economy/AccountGuard.h"
#include "economy/ClaimQueue.h"
#include "engine/core/Event.h"
#include "net/protocol/progression/SchoolPassRecords.h"

namespace economy {

// The player's progress in the season pass.
struct SchoolPass {
  int32_t SeasonId = 0;  // the number of the season
  int32_t Level = 0;
  int32_t Exp = 0;  // total experience
  bool IsOffSeason = false;
  int32_t NextSeasonId = 0;
  engine::List<engine::Shared<net::UserSchoolPass>> Levels =
      engine::List<engine::Shared<net::UserSchoolPass>>::New();

  // None for a level that the lobby has not sent.
  engine::Shared<net::UserSchoolPass> Find(int32_t level) const;
  // Whether the player has the premium pass.
  bool IsVip() const { return !Levels.IsEmpty() && Levels[0]->PremiumRewardIsUnlock; }
};

// Fetches the season pass, claims its rewards and buys its packages and boosts.
class SchoolPassManager : public engine::Tracked {
 public:
  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnError;
  engine::Event<const SchoolPass&> OnPass;  // raised after each change
  engine::Event<> OnOpen;  // raised after OnPass, if the player has requested the pass
  engine::Event<const net::SchoolPassClaimRewardResponse&> OnReceived;
  // Gets the new balances.
  engine::Event<const engine::List<engine::Shared<net::Currency>>&> OnBought;
  engine::Event<> OnNoReceipt;  // a purchase got no answer, but may have worked

  SchoolPassManager();

  void RequestPass();
  // Updates the pass without opening it.
  void Refresh();
  // Ignored while another claim is waiting.
  void ClaimReward(int32_t level, bool isVip);
  // Both are ignored while the result of a payment is open.
  void BuyUpgrade(int32_t packageId);
  void BuyBoost(int32_t boostId);

 private:
  struct Claim {
    int32_t Level = 0;
    bool IsVip = false;
  };

  void OnGetSchoolPassResponse(const engine::Shared<net::GetSchoolPassResponse>& response);
  void OnClaimRewardResponse(const engine::Shared<net::SchoolPassClaimRewardResponse>& response);
  template <class Response>
  void Buy(AccountGuard::Request id, const net::ZarnIUdpRakNetMessage& request);
  template <class Response>
  void TakePurchase(const Response& response);
  void SetLevels(const engine::List<engine::Shared<net::UserSchoolPass>>& levels);

  SchoolPass m_Pass;
  bool m_IsOpening = false;
  ClaimQueue<Claim> m_Claims;
  AccountGuard m_Guard{OnBusy, OnError};
};

}  // namespace economy
