#include "LobbyPeer.h"

#include "net/protocol/MessageIds.h"
#include "net/protocol/VornUdpRakNetSystemId.h"
#include "net/protocol/appearance/ClassType.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/lobby/LobbyRecords.h"

namespace peer {
namespace {

using net::New;
using Ids = net::Authentication::MessageId;
constexpr auto System = net::VornUdpRakNetSystemId::AuthenticationSystem;
constexpr double SecondsToLeave = 5;

}  // namespace

LobbyPeer::LobbyPeer(Accounts& accounts, uint16_t port, std::string password)
    : GameServer(port, std::move(password)), m_Accounts(accounts) {
  Serve({System, Ids::LoginTokenRequest}, &LobbyPeer::LetIn);
  Serve({System, Ids::BindSocialAccountRequest}, &LobbyPeer::Link);
  Serve({System, Ids::UnbindSocialAccountRequest}, &LobbyPeer::Unlink);
}

net::LoginTokenResponse LobbyPeer::LetIn(const net::LoginTokenRequest& request,
                                         const Address& player) {
  const int32_t userId = m_Accounts.FindToken(request.AccessToken);
  m_Players.erase(player);
  SendAway(userId);
  m_Players[player] = userId;
  net::LoginTokenResponse response;
  response.Data = Describe(userId);
  response.OnboardingIndex = 1;
  return response;
}

net::BindSocialAccountResponse LobbyPeer::Link(const net::BindSocialAccountRequest& request,
                                               const Address& player) {
  const int32_t userId = UserAt(player);
  m_Accounts.Link(userId, request.SocialType, request.Token);
  net::BindSocialAccountResponse response;
  response.SocialLink = LinksOf(userId);
  return response;
}

net::UnbindSocialAccountResponse LobbyPeer::Unlink(const net::UnbindSocialAccountRequest& request,
                                                   const Address& player) {
  const int32_t userId = UserAt(player);
  m_Accounts.Unlink(userId, request.SocialType);
  net::UnbindSocialAccountResponse response;
  response.SocialLink = LinksOf(userId);
  return response;
}

int32_t LobbyPeer::UserAt(const Address& player) const {
  const auto found = m_Players.find(player);
  if (found == m_Players.end() || found->second == 0) throw Refusal{Refusal::NotSignedIn};
  return found->second;
}

void LobbyPeer::SendAway(int32_t userId) {
  for (auto& [player, id] : m_Players) {
    if (id != userId) continue;
    id = 0;
    net::DisconnectRequest order;
    order.DisconnectMessage = "SIGNED_IN_ELSEWHERE";
    Send({net::VornUdpRakNetSystemId::LobbySystem, net::Lobby::MessageId::DisconnectRequest},
         player, order);
    // The game closes the connection itself, unless something is wrong with it.
    Later(SecondsToLeave, [this, player = player] {
      const auto found = m_Players.find(player);
      if (found != m_Players.end() && found->second == 0) CloseConnection(player);
    });
  }
}

net::Shared<net::UserData> LobbyPeer::Describe(int32_t userId) const {
  const auto user = New<net::UserData>();
  user->UserId = userId;
  user->Uid = std::to_string(100'000 + userId);
  user->UserName = "Student " + std::to_string(userId);
  const bool isBoy = userId % 2 != 0;
  user->Gender = uint8_t(isBoy ? net::CharacterGender::Male : net::CharacterGender::Female);
  user->Level = 1;
  user->SocialLink = LinksOf(userId);
  user->UnlockedSlot = New<net::AccountUnlocked>();

  const auto look = New<net::ClassAppearance>();
  look->ClassId = uint8_t(net::ClassType::Freshman);
  look->HairStyleId = isBoy ? 2301 : 2304;
  look->HairColorId = 1;
  look->UniformId = 2355;
  look->UniformColorId = 5;
  user->Appearance = New<net::UserAppearance>();
  user->Appearance->LoadoutClassId = look->ClassId;
  user->Appearance->UserLoadouts = {look};
  return user;
}

net::List<net::Shared<net::UserSocialLink>> LobbyPeer::LinksOf(int32_t userId) const {
  auto links = net::List<net::Shared<net::UserSocialLink>>::New();
  // The game reads them by place, and nothing from the first one.
  links.Add(New<net::UserSocialLink>());
  for (const uint8_t social : {Accounts::Facebook, Accounts::Google}) {
    const auto link = New<net::UserSocialLink>();
    link->SocialType = social;
    link->IsLinked = m_Accounts.IsLinked(userId, social);
    links.Add(link);
  }
  return links;
}

}  // namespace peer
