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

// Brings the user into the match. It repeats the registration until the server accepts it, loads
// what the first answer lists, and registers again. With every later answer, the match becomes what
// the answer says, so one who returns after a lost connection enters in the same way. Its routines
// run on the view.
class MatchEntry : public engine::Tracked {
 public:
  using Response = net::RegisterResponse;

  // Raised after each accepted registration, when the user cache is up to date.
  engine::Event<const Response&> OnRegistered;
  // Raised the first time, when the map and the skills are loaded and characters can be created.
  engine::Event<const Response&> OnLoadCharacterEquipment;
  engine::Event<const Response&> OnSetUp;
  engine::Event<> OnLoadingScreenHidden;
  // Raised every later time.
  engine::Event<const Response&> OnRejoined;
  engine::Event<const net::UpdateGameStateResponse&> OnGameState;
  // Raised after a break for each player who has left the waiting area meanwhile.
  engine::Event<const net::UserLeaveBroadcast&> OnUserLeft;
  // The party was eliminated before the user came.
  engine::Event<> OnTooLate;
  // The server has refused the user for minutes, has sent no character, or uses a map that this
  // client does not have.
  engine::Event<> OnStuck;

  MatchEntry(MatchState& state, MatchView& view, LoadingProgress& progress);

  void Init(engine::Shared<net::UserData> userData);
  void SendRegisterRequest();

 private:
  engine::Routine AwaitAcceptance();
  // Ends when the server has had minutes to answer. The time without a connection does not count.
  engine::Routine LosePatience();
  void OnRegisterResponse(const engine::Shared<Response>& response);
  void Retry();
  void Remember(const Response& response);
  engine::Routine SetupGame(engine::Shared<Response> response);
  engine::Routine DoWaitForDoneLoadingMap();
  void UpdateGame(const Response& response);
  void OnUpdateGameStateResponse(const net::UpdateGameStateResponse& response);

  MatchState& m_State;
  MatchView& m_View;
  LoadingProgress& m_Progress;
  int m_ReconnectCount = 0;  // number of refusals so far
  bool m_HasBegunSetup = false;
  bool m_IsSetup = false;
  bool m_IsReady = false;  // the server was told so
  engine::RoutineHandle m_Patience;
};

}  // namespace battleground
