/*
 * Registers the user with the battle server, loads what the first accepted answer lists, and
 * brings the client up to date with later ones. Control goes from Init through SendRegisterRequest
 * to OnRegisterResponse, which retries with a growing delay, starts SetupGame once, or calls
 * UpdateGame when the setup is done. SetupGame ends by registering again, so a first entry passes
 * through UpdateGame too. The flags m_HasBegunSetup, m_IsSetup and m_IsReady mark how far this has
 * come, and m_Patience limits how long the server may refuse. Init must come first, because
 * requests and answers are dropped until myDetail is set.
 */
#include "battleground/MatchEntry.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <utility>
#include <vector>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/BattleTypes.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/client/BattleLink.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "battle/client/world/ShownActors.h"
#include "battle/skills/casting/CoreSkill.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/world/MapAssetPreloader.h"
#include "battle/world/grid/VornMapSystem.h"
#include "battleground/LoadingProgress.h"
#include "battleground/MatchState.h"
#include "battleground/MatchView.h"
#include "battleground/PlayerRecords.h"
#include "data/cache/VornUserCache.h"
#include "data/tables/MapTables.h"
#include "engine/core/Guard.h"
#include "engine/core/Ref.h"
#include "engine/core/Time.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/List.h"
#include "engine/text/Format.h"
#include "framework/core/ZarnFramework.h"
#include "framework/sound/SoundManager.h"
#include "framework/sound/VornSoundSystem.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "net/protocol/player/UserData.h"
#include "net/protocol/player/UserDetail.h"
#include "net/protocol/player/UserFullDetail.h"
#include "net/protocol/position/Position.h"
#include "online/analytics/VornGameAnalytics.h"
#include "ui/common/OpenLayer.h"

namespace battleground {

using battle::client::Listen;
using battle::client::Send;
using framework::ZarnFramework;
using net::MatchTimeState;
using Gameplay = net::Gameplay::Manager;
using Id = net::Gameplay::MessageId;

namespace {

// Base of the delay in seconds: refusal n is followed by a wait of 1.3^n, so 1.3, 1.69, 2.2 and,
// after the tenth, about 13.8.
constexpr float RetryGrowth = 1.3f;
// These times are in seconds.
constexpr float FirstRequestDelay = 1;
// Counts only time with a connection. With the delays above, it leaves room for about a dozen
// retries.
constexpr float RegistrationPatience = 120;
// Limit for the map sections. When it runs out, the player enters with whatever is loaded.
constexpr float SectionPatience = 60;
constexpr float SettleTime = 3;

}  // namespace

MatchEntry::MatchEntry(MatchState& state, MatchView& view, LoadingProgress& progress)
    : m_State(state), m_View(view), m_Progress(progress) {
  Listen<Gameplay>(Id::RegisterResponse, this, &MatchEntry::OnRegisterResponse);
  Listen<Gameplay>(Id::UpdateGameStateResponse, this, &MatchEntry::OnUpdateGameStateResponse);
}

// Sets myDetail before the request is scheduled, since SendRegisterRequest does nothing without
// it. The delayed call finds the user there, not in a captured copy.
void MatchEntry::Init(engine::Shared<net::UserData> userData) {
  m_Progress.Log("Sending RegisterRequest:");
  m_State.myDetail = userData;
  m_ReconnectCount = 0;
  m_View.CallAfter(FirstRequestDelay, [this] { SendRegisterRequest(); });

  // A provisional record, so that the cache knows the local user before the server has answered.
  // Remember replaces it with the full detail from the first accepted answer.
  const auto detail = engine::New<net::UserDetail>();
  detail->UserId = userData->UserId;
  detail->UserName = userData->UserName;
  detail->MemberOrder = 1;
  detail->GenderId = userData->Gender;
  data::UserCache()->SetDetail(detail);
}

// Serves the first attempt, each retry and the second registration after the loading. It tests the
// state itself because a delayed call can fire after the match has ended.
void MatchEntry::SendRegisterRequest() {
  if (!m_State.myDetail || MatchState::IsOver()) return;
  net::RegisterRequest request;
  request.UserId = m_State.myDetail->UserId;
  request.RoomId = battle::client::KeyToPlace();
  Send<Gameplay>(Id::RegisterRequest, request);
  // Retries share one running wait. Starting a new one for each request would reset the limit, and
  // a server that keeps refusing would never lead to OnStuck.
  if (!m_Patience.IsRunning()) m_Patience = m_View.StartRoutine(AwaitAcceptance());
}

// Reaches OnStuck only if no answer is accepted in time, because OnRegisterResponse stops this
// routine on success.
engine::Routine MatchEntry::AwaitAcceptance() {
  co_await LosePatience();
  OnStuck();
}

// Adds up frame times while the battle channel is connected. With 100 s online, 300 s offline and
// 20 s online again, it ends after 420 s, when the sum reaches 120.
engine::Routine MatchEntry::LosePatience() {
  for (float waited = 0; waited < RegistrationPatience;) {
    co_await engine::NextFrame();
    const bool isConnected = battle::client::ClientModule()->IsConnected(net::BattleChannel);
    if (isConnected) waited += engine::Time::Delta();
  }
}

// Sorts the answers: ended match, refusal, first success, later success. A success whose own user
// detail is incomplete counts as a refusal, because the code after it reads that detail without
// checks.
void MatchEntry::OnRegisterResponse(const engine::Shared<Response>& response) {
  if (!m_State.myDetail || MatchState::IsOver()) return;
  // Tested ahead of the general refusal, since asking again cannot reopen a match that has ended.
  const bool isTooLate = response->ErrorData && response->ErrorData->Status ==
                                                    int16_t(net::HeadlessErrorCode::MATCH_ENDED);
  if (isTooLate) return OnTooLate();
  if (!response->Success || !IsComplete(response->UserFullDetail)) return Retry();
  m_Patience.Stop();
  m_Progress.Log("Recieve Response Success:");
  // Lists may be null in the answer. They become empty ones here, so that Remember, SetupGame and
  // UpdateGame can call Items() without a test.
  for (engine::List<int32_t>* list : {&response->PartyUserIds, &response->WeaponList}) {
    if (!*list) *list = engine::List<int32_t>::New();
  }
  auto& others = response->AnotherUserFullDetails;
  if (!others) others = others.New();
  // Later code reads Data->UserId of each entry directly, so incomplete entries must go before
  // anything else sees the list.
  std::erase_if(others.Items(), [](const auto& detail) { return !IsComplete(detail); });

  // An answer that arrives while the setup is still loading matches neither branch and is dropped.
  // Nothing is lost by that, because SetupGame asks again when it has finished.
  if (m_IsSetup) {
    UpdateGame(*response);
  } else if (!std::exchange(m_HasBegunSetup, true)) {
    Remember(*response);
    m_View.StartRoutine(SetupGame(response));
  }
}

// The count is raised before the delay is computed, so the first refusal waits 1.3^1 seconds and
// not 1.3^0. The log runs before that and shows "Reconnect (1)" at the second refusal.
void MatchEntry::Retry() {
  m_Progress.Log(m_ReconnectCount == 0 ? "Recieved Response Failed:"
                                       : engine::Format("Reconnect ({0}):", m_ReconnectCount));
  ++m_ReconnectCount;
  m_View.CallAfter(std::pow(RetryGrowth, float(m_ReconnectCount)),
                   [this] { SendRegisterRequest(); });
}

// Copies the answer into the match state and the user cache. OnRegistered comes last, so its
// handlers can read both.
void MatchEntry::Remember(const Response& response) {
  data::VornUserCache& cache = *data::UserCache();
  cache.PlayerState = response.PlayerState;
  m_State.m_MatchType = response.MatchType;
  m_State.MapId = response.MapId;
  for (const auto& detail : response.AnotherUserFullDetails) {
    cache.UserDetailDict.Set(detail->Data->UserId, detail);
  }
  // An observer who reconnects still takes the role of the watched player.
  if (!m_IsSetup || !battle::IsObserving()) {
    cache.SetFullDetail(response.UserFullDetail);
    cache.UserDetailDict.Set(cache.UserId(), response.UserFullDetail);
    ZarnFramework::GetSystem<battle::VornMapSystem>()->SetParty(response.UserFullDetail->RoomId,
                                                                response.PartyUserIds.Items());
  }
  OnRegistered(response);
}

// Takes the shared pointer by value: the routine is suspended during the loading, and a reference
// to the caller's response could be gone when it resumes.
engine::Routine MatchEntry::SetupGame(engine::Shared<Response> response) {
  m_Progress.Log("Initilize map starts:");
  if (!m_View.LoadWorldMap(response->MapId)) {
    OnStuck();
    co_return;
  }
  m_Progress.Log("Initilize map ends:");

  m_Progress.Log("Initilizing skill asset starts:");
  // The progress callbacks hold a Ref and test it, because one may be called when the progress
  // object no longer exists.
  co_await battle::VornSkillManager::ReserveSkill(
      response->WeaponList.Items(), nullptr, [progress = engine::Ref(&m_Progress)](float share) {
        if (progress) progress->Set(LoadingProgress::Skills, share);
      });
  battle::CoreSkill::ReserveEffects(2);
  m_Progress.Set(LoadingProgress::Skills, 1);
  m_Progress.Log("Initilizing skill asset ends:");
  data::UserCache()->WeaponList = response->WeaponList.Items();

  m_Progress.Log("Initilizing map asset preload starts:");
  co_await battle::MapAssetPreloader::Preload(m_View.WorldMap(),
                                              [progress = engine::Ref(&m_Progress)](float share) {
                                                if (progress)
                                                  progress->Set(LoadingProgress::Preload, share);
                                              });
  m_Progress.Set(LoadingProgress::Preload, 1);
  m_Progress.Log("Initilizing map asset preload ends:");
  // Characters stand on the ground. By now, it is baked.
  OnLoadCharacterEquipment(*response);

  online::VornGameAnalytics::CombatJoinBattleLobby(engine::EnumText(m_State.m_MatchType),
                                                   m_State.MapId);
  framework::SoundManager::StopAudio(framework::SoundType::Background);
  // Must be set before the request at the end, so that its answer goes to UpdateGame. It also
  // opens the way for game state responses.
  m_IsSetup = true;
  OnSetUp(*response);
  m_View.StartRoutine(DoWaitForDoneLoadingMap());
  // Much may have happened during the loading, so the player enters like one who returns.
  SendRegisterRequest();
}

// Keeps the loading screen up until the map sections are in, or for 60 s at most, and then for 3
// more seconds. Only after that is the server told that the player is ready.
engine::Routine MatchEntry::DoWaitForDoneLoadingMap() {
  const double giveUpAt = engine::Time::UnscaledNow() + SectionPatience;
  while (m_View.LoadingProgress() < 1 && engine::Time::UnscaledNow() < giveUpAt) {
    m_Progress.Set(LoadingProgress::Sections, m_View.LoadingProgress());
    co_await engine::NextFrame();
  }
  m_Progress.Set(LoadingProgress::Sections, 1);
  co_await engine::Seconds(SettleTime);
  ui::HideLoadingScreen();
  if (MatchState::IsOver()) co_return;
  // Remembered so that UpdateGame can repeat the confirmation after a reconnect.
  m_IsReady = true;
  Send<Gameplay>(Id::ConfirmReadyStateRequest, net::EmptyRequest());
  OnLoadingScreenHidden();
  // Without a character to play or to watch, the HUD would offer no exit.
  co_await LosePatience();
  // MatchSession sets this flag when the local character appears. If it is still unset after 120
  // connected seconds, the match is given up.
  if (!m_State.m_IsLoggedIn) OnStuck();
}

// Reconciles the client with the answer: first it reports who is gone, then it stores the new
// data, asks for the game state again and refreshes the characters.
void MatchEntry::UpdateGame(const Response& response) {
  std::vector<engine::Shared<net::UserFullDetail>> details =
      response.AnotherUserFullDetails.Items();
  // An observer's own detail stays out, as the user has no character to refresh then.
  if (!battle::IsObserving()) details.insert(details.begin(), response.UserFullDetail);

  // Whoever has left the waiting area meanwhile is not in the answer.
  net::UserLeaveBroadcast leaver;
  leaver.TotalPlayer = response.TotalPlayer;
  leaver.ObserverNumber = response.ObserverNumber;
  const auto known = data::UserCache()->UserDetailDict;  // a copy, because the handlers change it
  for (const auto& [userId, record] : known) {
    const auto isSame = [id = userId](const auto& detail) { return detail->Data->UserId == id; };
    leaver.UserId = userId;
    // The own id is excluded by hand because an observer's details do not contain it. If players 1
    // (self), 2 and 3 are known and the answer lists only 3, OnUserLeft is raised for 2 alone.
    const bool isSelf = userId == m_State.myDetail->UserId;
    if (!isSelf && std::ranges::none_of(details, isSame)) OnUserLeft(leaver);
  }
  Remember(response);
  // The client is not informed of things that were looted, opened or defeated in the meantime. The
  // answer lists everything that still exists, and all characters that the player sees.
  battle::client::VornSpawnManager::I().ForgetSurroundings(true);
  Send<Gameplay>(Id::UpdateGameStateRequest, net::EmptyRequest());
  // If the confirmation was lost with the connection, everybody would keep waiting.
  if (m_IsReady && response.TimeState == MatchTimeState::Waiting)
    Send<Gameplay>(Id::ConfirmReadyStateRequest, net::EmptyRequest());
  battle::client::ShownActors& shown = *ZarnFramework::GetSystem<battle::client::ShownActors>();
  // Refreshes only characters that already exist here. Players without one are passed over.
  for (const auto& detail : details) {
    if (battle::FindCharacter(detail->Data->UserId))
      engine::Guard([&] { shown.CreateActorCommand(detail); });
  }
  OnRejoined(response);
}

// Handlers need the loaded world map, so responses before the end of the setup are dropped, as are
// those after the match.
void MatchEntry::OnUpdateGameStateResponse(const net::UpdateGameStateResponse& response) {
  if (m_IsSetup && !MatchState::IsOver()) OnGameState(response);
}

}  // namespace battleground
