#include "social/party/OngoingMatch.h"

#include "data/cache/VornSessionLocalCache.h"
#include "engine/core/Application.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "net/protocol/lobby/RoomRecords.h"
#include "online/requests/Requests.h"

namespace social {
namespace {

using Match = data::VornSessionLocalCache::SerializableData;

struct FinishedMatch {
  Match Last;
};

data::VornSessionLocalCache& Stored() {
  return *framework::ZarnCacheSystem::GetCacheLocal<data::VornSessionLocalCache>();
}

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

bool OngoingMatch::Begin(const net::StartGameBroadcast& start) {
  if (IsSame(engine::Local<FinishedMatch>().Last, start)) {
    TellLobby();
    return false;
  }
  Stored().Data = {start.Ip, start.Port};
  Stored().Save();
  return true;
}

void OngoingMatch::Finish() {
  if (!Exists()) return;
  engine::Local<FinishedMatch>().Last = Stored().Data;
  Stored().SetDefault();
  Stored().Save();
  TellLobby();
}

}  // namespace social
