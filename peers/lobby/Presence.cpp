/*
 * Tracks who stands in the hall and decides when an absent player has left for good. A join marks
 * the player as present, tells the channel, and answers with the player's own account and the
 * others in that channel. A lost connection removes the avatar at once but starts a countdown in
 * m_Awaited. Update runs that countdown and raises OnQuit when it ends without a return.
 */
#include "Presence.h"

#include <algorithm>
#include <cmath>

#include "Describe.h"
#include "Matches.h"
#include "Progress.h"
#include "engine/core/Time.h"

namespace peer {
namespace {

using Ids = net::Lobby::MessageId;

// Enough time to reconnect, to start the game anew, or to tell friends in another app about a room.
constexpr double SecondsToComeBack = 60;

// Places newcomers on a spiral around the centre, so that nobody hides another player.
engine::Vector3 ArrivalOf(int32_t userId) {
  // The square root spreads the places evenly over the area. User 1 gets turn 0 and stands in the
  // centre; user 41 gets turn 0 again and shares that place.
  constexpr float GoldenAngle = 2.39996F;
  const float turn = float((userId - 1) % 40);
  const float radius = 1.3F * std::sqrt(turn);
  return {radius * std::cos(turn * GoldenAngle), 0, 0.7F * radius * std::sin(turn * GoldenAngle)};
}

}  // namespace

LOBBY_FEATURE(Presence);

Presence::Presence(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::LobbySystem) {
  Serve(Ids::JoinLobbyRequest, &Presence::Join);
  Hear(Ids::LeaveLobbyRequest, &Presence::Quit);
  // Unlike Quit, a lost connection does not raise OnQuit here. It starts the countdown that Update
  // finishes.
  lobby.OnGone.Add(this, [this](Player& player) {
    Leave(player);
    m_Awaited[player.UserId] = SecondsToComeBack;
  });
}

void Presence::Enter(Player& player) {
  // A player who joins again while still in the hall keeps the position and is not announced
  // twice.
  if (std::exchange(player.IsInHall, true)) return;
  player.Position = ArrivalOf(player.UserId);
  net::JoinLobbyBroadcast arrival;
  arrival.FullData = Place(player, m_Lobby.Introduce(player.UserId));
  TellHall(player.Channel, Ids::JoinLobbyBroadcast, arrival, player.UserId);
}

void Presence::Leave(Player& player) {
  if (!std::exchange(player.IsInHall, false)) return;
  TellHall(player.Channel, Ids::LeaveLobbyBroadcast, net::LeaveLobbyBroadcast(player.UserId));
}

net::JoinLobbyResponse Presence::Join(Player& player, const net::JoinLobbyRequest&) {
  Enter(player);
  // Stays false until the game sends the LevelUpRequest that Progress answers.
  player.IsListening = false;
  net::JoinLobbyResponse response;
  response.FullData = Place(player, m_Lobby.Describe(player.UserId));
  response.FullData->InventoryList = DescribeInventories(m_Lobby.Read(player.UserId));
  response.FullData->UserLoadoutList = DescribeLoadouts(m_Lobby.Read(player.UserId));
  response.AnotherFullData = net::List<net::Shared<net::UserFullData>>::New();
  for (const auto& [userId, other] : m_Lobby.Players()) {
    const bool isThere = other.IsInHall && other.Channel == player.Channel;
    if (isThere && userId != player.UserId)
      response.AnotherFullData.Add(Place(other, m_Lobby.Introduce(userId)));
  }
  OnJoin(player, response);
  // Set after OnJoin, because its handlers use the old value to see whether the game has to be
  // told everything.
  player.IsInformed = true;
  player.IsVip = response.FullData->Data->IsVip;
  return response;
}

void Presence::Quit(Player& player, const net::EmptyRequest&) {
  Leave(player);
  GiveUp(player.UserId);
}

void Presence::GiveUp(int32_t userId) {
  // During a match, quitting the hall is not final, so OnQuit is not raised.
  if (!m_Lobby.Get<Matches>().IsPlaying(userId)) OnQuit(userId);
}

void Presence::Update() {
  for (auto& [userId, player] : m_Lobby.Players()) {
    const bool isVip = m_Lobby.Read(userId).IsVip();
    // The flag is updated even for a player who is not informed yet, but the message is sent only
    // to informed ones. The others get the account with the answer to their join.
    const bool isNews = std::exchange(player.IsVip, isVip) != isVip;
    if (player.IsInformed && isNews) m_Lobby.Get<Progress>().TellOfChange(userId);
  }
  // During a long frame, the lobby itself was held up and let nobody in.
  const double passed = std::min(engine::Time::UnscaledDelta(), 1.0F);
  // A match holds the countdown at its full length, so the 60 seconds start when the match no
  // longer takes the player.
  for (auto& [userId, left] : m_Awaited) {
    left = m_Lobby.Get<Matches>().IsPlaying(userId) ? SecondsToComeBack : left - passed;
  }
  // A player who is back is dropped from the map without OnQuit, even if the time has run out in
  // the same frame.
  std::erase_if(m_Awaited, [&](const auto& entry) {
    const auto& [userId, left] = entry;
    const bool isBack = m_Lobby.Find(userId) != nullptr;
    if (!isBack && left <= 0) OnQuit(userId);
    return isBack || left <= 0;
  });
}

net::Shared<net::UserFullData> Presence::Place(const Player& player,
                                               net::Shared<net::UserData> account) {
  const auto full = net::New<net::UserFullData>();
  full->Data = std::move(account);
  full->UserPosition = net::New<net::Position>(player.Position);
  full->Angle = player.Angle;
  return full;
}

}  // namespace peer
