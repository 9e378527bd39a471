#pragma once

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/core/Tracked.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/gameplay/MatchStateRecords.h"

namespace battleground {
class LoadingProgress;
class MatchView;
struct MatchState;
}  // namespace battleground

namespace net {
struct UserData;
struct UserFullDetail;
}  // namespace net

namespace battleground {

// Gets the user into the match: registers until the server accepts, loads what the first answer
// names, and treats every later answer as a return after a lost connection. Its routines run on the
// view.
class MatchEntry : public engine::Tracked {
 public:
  using Response = net::RegisterResponse;

  // After each accepted registration, when the user cache knows of it.
  engine::Event<const Response&> OnRegistered;
  // The first time: the map and the skills stand, and characters may be built.
  engine::Event<const Response&> OnLoadCharacterEquipment;
  engine::Event<const Response&> OnSetUp;
  engine::Event<> OnLoadingScreenHidden;
  // Every later time.
  engine::Event<const Response&> OnRejoined;
  // Before OnRejoined, for each shown player who has changed class in the meantime.
  engine::Event<const net::ChangeClassBroadcast&> OnMissedClassChange;
  engine::Event<const net::UpdateGameStateResponse&> OnGameState;
  // The server has not let the user in for minutes, has sent no character, or names a map that is
  // unknown here.
  engine::Event<> OnStuck;

  MatchEntry(MatchState& state, MatchView& view, LoadingProgress& progress);

  void Init(engine::Shared<net::UserData> userData);
  void SendRegisterRequest();

 private:
  void OnRegisterResponse(const engine::Shared<Response>& response);
  void Retry();
  void Remember(const Response& response);
  engine::Routine SetupGame(engine::Shared<Response> response);
  engine::Routine DoWaitForDoneLoadingMap();
  void UpdateGame(const Response& response);
  void ReloadActor(const engine::Shared<net::UserFullDetail>& detail);
  void OnUpdateGameStateResponse(const net::UpdateGameStateResponse& response);

  MatchState& m_State;
  MatchView& m_View;
  LoadingProgress& m_Progress;
  int m_ReconnectCount = 0;  // The number of refusals so far.
  bool m_HasBegunSetup = false;
  bool m_IsSetup = false;
  engine::Shared<Response> m_RejoinAfterSetup;
  engine::RoutineHandle m_Patience;
};

}  // namespace battleground
