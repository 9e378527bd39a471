/*
 * Answers a request for another player's profile by copying selected fields from the lobby's
 * description of that account. Balances, items and letters are not copied.
 */
#include "LobbyFeature.h"
#include "net/protocol/lobby/LobbyRecords.h"
#include "net/protocol/social/FriendRecords.h"

namespace peer {
namespace {

// Lets players look at each other's profiles.
class ProfileViews : public LobbyFeature {
 public:
  explicit ProfileViews(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::LobbySystem) {
    Serve(net::Lobby::MessageId::GetUserProfileRequest, &ProfileViews::View);
  }

 private:
  net::GetUserProfileResponse View(Player&, const net::GetUserProfileRequest& request) {
    // The id comes from the request and may belong to no account, so it is checked before Describe
    // is called. The player does not have to be online, since the stored profiles are searched.
    if (!m_Lobby.Profiles().contains(request.UserId)) throw Refusal{Refusal::NoSuchPlayer};
    const auto user = m_Lobby.Describe(request.UserId);
    net::GetUserProfileResponse response;
    response.Profile = net::New<net::UserProfile>();
    net::UserProfile& profile = *response.Profile;
    profile.UserName = user->UserName;
    profile.Gender = user->Gender;
    profile.Level = user->Level;
    profile.Exp = user->Exp;
    profile.BehaviorRating = user->BehaviorRating;
    profile.Appearance = user->Appearance;
    profile.Score = user->UserScore;
    return response;
  }
};

LOBBY_FEATURE(ProfileViews);

}  // namespace
}  // namespace peer
