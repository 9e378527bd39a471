/*
 * Registers the records that make up a player's account, and defines the search through social
 * links and the constructor for scores.
 */
#include "net/protocol/player/UserData.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(UserSocialLink);
REGISTER_RECORD(AccountUnlocked);
REGISTER_RECORD(BoosterData);
REGISTER_RECORD(UserScore);
REGISTER_RECORD(UserFriend);
REGISTER_RECORD(UserData);

bool UserSocialLink::IsLinkedTo(const List<Shared<UserSocialLink>>& links, int32_t socialType) {
  if (!links) return false;
  for (const Shared<UserSocialLink>& link : links) {
    // Null entries are skipped. With links {1, false} and {2, true}, type 2 gives true, type 1
    // gives false, and type 3 reaches the end and gives false.
    if (link && link->SocialType == socialType) return link->IsLinked;
  }
  return false;
}

// Mvp, Kda, MatchCount and RankMatchCount are not set here and stay 0.
UserScore::UserScore(std::string winRate, std::string survival, std::string combat,
                     std::string exploration, std::string overall, int32_t tier, int32_t mmr)
    : WinRate(std::move(winRate)),
      Survival(std::move(survival)),
      Combat(std::move(combat)),
      Exploration(std::move(exploration)),
      Overall(std::move(overall)),
      Tier(tier),
      MMR(mmr),
      FavouriteWeapon(List<int32_t>::New()) {}

}  // namespace net
