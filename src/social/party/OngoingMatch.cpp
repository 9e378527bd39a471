/*
 * Remembers the match to which the lobby has called the player, the one the game is looking for,
 * and the last one the player was done with. Begin stores a call, Enter notes the address in use,
 * Finish moves it to the last match, and Return reports that to the lobby. A match is recognised
 * by its address, so ForgetLast must clear the last one before the same address can count as a new
 * match.
 */
#include "social/party/OngoingMatch.h"

#include "data/cache/VornSessionLocalCache.h"
#include "data/config/GameConfigModel.h"
#include "engine/core/Application.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "net/protocol/lobby/RoomRecords.h"
#include "online/requests/Requests.h"

namespace social {
namespace {

using Match = data::VornSessionLocalCache::SerializableData;

struct EnteredMatch {
  Match Address;  // none after the match
};

struct LastMatch {
  Match Address;  // none as soon as the lobby knows that the player is done with it
  // True from Finish until Return has told the lobby.
  bool IsReturnOpen = false;
};

data::VornSessionLocalCache& Stored() {
  return *framework::ZarnCacheSystem::GetCacheLocal<data::VornSessionLocalCache>();
}

// Both parts must agree: the same IP with ports 7001 and 7002 means two matches. The observer role
// is not compared.
bool IsSame(const Match& match, const net::StartGameBroadcast& start) {
  return match.SessionIp == start.Ip && match.SessionPort == start.Port;
}

void TellLobby() {
  online::ManagerOf<net::Gameplay::Manager>()->SendData(
      net::Gameplay::MessageId::UpdateMatchCompletedRequest, net::EmptyRequest(),
      net::LobbyChannel);
}

}  // namespace

bool OngoingMatch::Exists() {
  return !Stored().Data.SessionIp.empty();
}

bool OngoingMatch::Is(const net::StartGameBroadcast& start) {
  return IsSame(Stored().Data, start);
}

bool OngoingMatch::IsObserver() {
  return Stored().Data.IsObserver;
}

bool OngoingMatch::Begin(const net::StartGameBroadcast& start, bool isObserver) {
  const LastMatch& last = engine::Local<LastMatch>();
  if (IsSame(last.Address, start)) {
    // While the return is still open, Return will tell the lobby later. If it is closed, the lobby
    // was told already but calls again, so it is told once more.
    if (!last.IsReturnOpen) TellLobby();
    return false;
  }
  if (!Is(start)) Stored().Data = {start.Ip, start.Port, isObserver};
  if (data::GameConfigModel::I().IsResumeSessionEnabled) Stored().Save();
  return true;
}

void OngoingMatch::Enter(const std::string& ip, uint16_t port) {
  engine::Local<EnteredMatch>().Address = {ip, port};
}

void OngoingMatch::Finish() {
  if (!Exists()) return;
  // The entered match goes first, since the stored one may already be the next. Without an entered
  // match, the stored one is finished.
  Match match = std::exchange(engine::Local<EnteredMatch>().Address, {});
  if (match.SessionIp.empty()) match = Stored().Data;
  engine::Local<LastMatch>() = {match, true};
  // The lobby may already have called the player to the next match.
  if (!Is({match.SessionIp, match.SessionPort, 0})) return;
  // Saved whatever the configuration says, so that an earlier copy on the device is overwritten.
  Stored().SetDefault();
  Stored().Save();
}

void OngoingMatch::Return() {
  if (std::exchange(engine::Local<LastMatch>().IsReturnOpen, false)) TellLobby();
}

void OngoingMatch::ForgetLast() {
  engine::Local<LastMatch>().Address = {};
}

}  // namespace social
