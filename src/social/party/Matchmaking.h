#pragma once

#include "net/protocol/lobby/RoomRecords.h"
#include "social/party/FindMatchState.h"
#include "social/party/PartyLink.h"

namespace social {

// The search for a match, from the request to the address of the battle server.
class Matchmaking : public engine::Tracked {
 public:
  FindMatchState State = FindMatchState::Idle;

  explicit Matchmaking(PartyLink& link) : m_Link(link) {}

  void Bind();
  void Find();
  void Cancel();

 private:
  void OnConfirmResponse(const engine::Shared<net::EmptyResponse>& response);
  void OnFindMatchResponse(const engine::Shared<net::MatchFoundResponse>& response);
  void OnFindMatchBroadcast(const engine::Shared<net::MatchFoundBroadcast>& broadcast);
  void OnStartGameBroadcast(const engine::Shared<net::StartGameBroadcast>& broadcast);
  void OnCancelResponse(const engine::Shared<net::CancelFindMatchResponse>& response);
  void OnCancelBroadcast(const engine::Shared<net::CancelFindMatchBroadcast>& broadcast);
  // The text key of the reason why the party cannot search; null if it can.
  const char* Objection() const;
  void SetFound(int32_t readyTime);
  void SetCanceled();

  PartyLink& m_Link;
};

}  // namespace social
