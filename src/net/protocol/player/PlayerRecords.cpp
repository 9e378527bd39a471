/*
 * Registers player records and defines the few methods that they need: a search through social
 * links, a constructor for scores, and two ways of taking over a UserDetail.
 */
#include "net/protocol/player/PlayerRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(Currency);
REGISTER_RECORD(UserSocialLink);
REGISTER_RECORD(AccountUnlocked);
REGISTER_RECORD(BoosterData);
REGISTER_RECORD(UserScore);
REGISTER_RECORD(UserFriend);
REGISTER_RECORD(UserData);
REGISTER_RECORD(UserDetail);
REGISTER_RECORD(UserLiteData);
REGISTER_RECORD(UserProfile);
REGISTER_RECORD(UserFullData);

// The first link of the wanted type decides, even if its flag is false. A null list or no match
// gives false.
bool UserSocialLink::IsLinkedTo(const List<Shared<UserSocialLink>>& links, int32_t socialType) {
  if (!links) return false;
  for (const Shared<UserSocialLink>& link : links) {
    if (link && link->SocialType == socialType) return link->IsLinked;
  }
  return false;
}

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

void UserDetail::Copy(const UserDetail& target) {
  // The assignment below overwrites the state too, so it is saved first and put back afterwards.
  const uint8_t state = UserState;
  *this = target;
  UserState = state;
}

void UserLiteData::Copy(const UserDetail& target) {
  // GuildId, RankId, MMR and IsFriend have no source in a UserDetail and keep their old values.
  UserId = target.UserId;
  UserName = target.UserName;
  AvatarUrl = target.AvatarUrl;
  Gender = target.GenderId;
  Level = target.Level;
}

}  // namespace net
