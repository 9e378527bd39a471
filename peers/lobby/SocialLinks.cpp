/*
 * Lets players link their accounts to Facebook and Google and remove the links again. The links
 * themselves are held by the lobby's accounts; the handlers change them there and answer with a
 * list built afresh by LinksOf. The same list is added to the user data when the lobby describes a
 * user.
 */
#include "LobbyFeature.h"

namespace peer {
namespace {

using Ids = net::Authentication::MessageId;
using Links = net::List<net::Shared<net::UserSocialLink>>;

// Links accounts to those of social networks.
class SocialLinks : public LobbyFeature {
 public:
  explicit SocialLinks(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::AuthenticationSystem) {
    Serve(Ids::BindSocialAccountRequest, &SocialLinks::Link);
    Serve(Ids::UnbindSocialAccountRequest, &SocialLinks::Unlink);
    lobby.OnDescribe.Add(this,
                         [this](net::UserData& user) { user.SocialLink = LinksOf(user.UserId); });
  }

 private:
  net::BindSocialAccountResponse Link(Player& player,
                                      const net::BindSocialAccountRequest& request) {
    m_Lobby.GetAccounts().Link(player.UserId, request.SocialType, request.Token);
    net::BindSocialAccountResponse response;
    // Read after the change, so that the answer contains the new state.
    response.SocialLink = LinksOf(player.UserId);
    return response;
  }

  net::UnbindSocialAccountResponse Unlink(Player& player,
                                          const net::UnbindSocialAccountRequest& request) {
    m_Lobby.GetAccounts().Unlink(player.UserId, request.SocialType);
    net::UnbindSocialAccountResponse response;
    response.SocialLink = LinksOf(player.UserId);
    return response;
  }

  Links LinksOf(int32_t userId) const {
    // The game reads the entries by their position and ignores the first one.
    Links links = {net::New<net::UserSocialLink>()};
    // The order decides the positions: Facebook is at 1 and Google at 2. A network without a link
    // still gets an entry, or the later ones would move up.
    for (const uint8_t social : {Accounts::Facebook, Accounts::Google}) {
      const auto link = net::New<net::UserSocialLink>();
      link->SocialType = social;
      link->IsLinked = m_Lobby.GetAccounts().IsLinked(userId, social);
      links.Add(link);
    }
    return links;
  }
};

LOBBY_FEATURE(SocialLinks);

}  // namespace
}  // namespace peer
