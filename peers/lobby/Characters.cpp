/*
 * Lets a player create a character with a name, a gender and a hairstyle. Signing in tells the
 * game whether to ask for one, and Create checks the choice and writes it to the profile. Until
 * the player joins the hall, m_Choosing allows Create to be repeated, so that the choice can still
 * be changed.
 */
#include "Characters.h"

#include <algorithm>

#include "Presence.h"
#include "Tables.h"
#include "data/config/GameConfigModel.h"
#include "data/tables/CharacterTables.h"
#include "engine/text/PlayerText.h"

namespace peer {
namespace {

bool IsName(const std::string& name) {
  // A name that cleaning would change is refused rather than corrected, so players get exactly the
  // name they typed or none.
  return !name.empty() && engine::CleanLine(name, engine::LongestShownName) == name;
}

// Returns whether the game offers this look to new players.
bool IsLook(const net::CreateCharacterRequest& request) {
  const bool isGirl = request.GenderId == int32_t(net::CharacterGender::Female);
  if (!isGirl && request.GenderId != int32_t(net::CharacterGender::Male)) return false;
  const data::GameConfigModel& config = data::GameConfigModel::I();
  const auto& looks = isGirl ? config.HairFemaleObjectIdList : config.HairMaleObjectIdList;
  return std::ranges::any_of(looks, [&](int32_t id) {
    const auto look = FindRow<data::ObjectColor>(id);
    // Style and colour must come from the same row. Two values that are offered only in different
    // combinations do not make a valid look.
    return look && look->ObjectId == request.HairStyleId && look->ColorId == request.HairColorId;
  });
}

}  // namespace

LOBBY_FEATURE(Characters);

Characters::Characters(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::UserSystem) {
  Serve(net::User::MessageId::CreateCharacterRequest, &Characters::Create);
  lobby.OnSignIn.Add(this, [this](Player& player, net::LoginTokenResponse& response) {
    response.IsFirstSetup = AsksNewcomers && !m_Lobby.ProfileOf(player.UserId).HasCharacter;
  });
}

void Characters::Start() {
  // Joining the hall makes the choice final: from then on, Create answers OwnedAlready.
  m_Lobby.Get<Presence>().OnJoin.Add(
      this, [this](Player& player, net::JoinLobbyResponse&) { m_Choosing.erase(player.UserId); });
}

net::CreateCharacterResponse Characters::Create(Player& player,
                                                const net::CreateCharacterRequest& request) {
  if (m_Lobby.Read(player.UserId).HasCharacter && !m_Choosing.contains(player.UserId)) {
    throw Refusal{Refusal::OwnedAlready};
  }
  if (!IsName(request.Name)) throw Refusal{Refusal::BadName};
  if (!IsLook(request)) throw Refusal{Refusal::BadLook};
  for (const auto& [userId, other] : m_Lobby.Profiles()) {
    // The player's own profile is skipped, so that somebody who chooses again can keep the name.
    if (userId != player.UserId && other.Name == request.Name) throw Refusal{Refusal::NameTaken};
  }
  // All checks are done by now, so a refused request leaves the profile as it was.
  Profile& profile = m_Lobby.ProfileOf(player.UserId);
  profile.HasCharacter = true;
  profile.Name = request.Name;
  profile.Gender = request.GenderId;
  ChooseHair(profile, request.HairStyleId, request.HairColorId);
  m_Choosing.insert(player.UserId);
  return {};
}

}  // namespace peer
