#include "Characters.h"

namespace peer {

LOBBY_FEATURE(Characters);

Characters::Characters(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::UserSystem) {
  Serve(net::User::MessageId::CreateCharacterRequest, &Characters::Create);
  lobby.OnSignIn.Add(this, [this](Player& player, net::LoginTokenResponse& response) {
    response.IsFirstSetup = AsksNewcomers && !m_Lobby.ProfileOf(player.UserId).HasCharacter;
  });
}

net::CreateCharacterResponse Characters::Create(Player& player,
                                                const net::CreateCharacterRequest& request) {
  for (const auto& [userId, other] : m_Lobby.Profiles()) {
    if (userId != player.UserId && other.Name == request.Name) throw Refusal{Refusal::NameTaken};
  }
  Profile& profile = m_Lobby.ProfileOf(player.UserId);
  profile.HasCharacter = true;
  profile.Name = request.Name;
  profile.Gender = request.GenderId;
  ChooseHair(profile, request.HairStyleId, request.HairColorId);
  return {};
}

}  // namespace peer
