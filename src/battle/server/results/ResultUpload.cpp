/*
 * Turns the scores of a finished match into one JSON document and posts it to the web service,
 * trying again while the error may pass and time is left. SendMatchResult drives the work:
 * WriteDocument has the parties scored and makes a record for each human player, and CallWith adds
 * the address and headers. The document and the call are built once and shared by all attempts.
 * Only m_Request outlives a single step, and IsWaitingForAnswer reads it while the routine is
 * suspended.
 */
#include "battle/server/results/ResultUpload.h"

#include "battle/actors/VornActorCharacter.h"
#include "battle/server/match/PlayableWeapons.h"
#include "battle/server/players/VornBehaviorManager.h"
#include "battle/server/results/PlayerScore.h"
#include "engine/content/Assets.h"
#include "engine/content/Json.h"
#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/http/HttpRequest.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "net/protocol/gameplay/ResultHistory.h"
#include "net/transport/ZarnHttpWebNetDefine.h"

namespace battle::server {
namespace {

using engine::List;
using engine::Shared;
using framework::ZarnBuildMode;

constexpr float SecondsBetweenAttempts = 1;

Shared<net::ResultRecord> RecordOf(const PlayerScore& score, const MatchData& match) {
  const DynamicStatistics& tallies = score.Who.Actor->Dynamic();
  auto record = engine::New<net::ResultRecord>();
  record->id = score.Who.UserId;
  record->equipments_id = List<int32_t>(score.EquipmentIds);
  // A player without equipment is recorded with the default weapon, so the list is never empty.
  if (score.EquipmentIds.empty()) record->equipments_id.Add(PlayableWeapons::m_DefaultWeapon);
  record->kill_amount = tallies.Kill;
  record->assist_amount = tallies.Assist;
  record->level = tallies.Level;
  record->team_id = score.Who.Detail->RoomId;
  record->team_rank = score.Rank;
  record->persistent_score = score.Survival;
  record->bravery_score = score.Combat;
  record->resourceful_score = score.Exploration;
  record->earned_exp = score.EarnedExp;
  // The cast drops the fraction: 61.9 is recorded as 61. The same holds for survive_time below.
  record->play_time = int32_t(tallies.PlayTime);
  record->grade = score.GradeId;
  // This is the change that the match made to the rating, not the new rating.
  record->mmr = score.MmrChange;
  record->match_type = int32_t(match.m_MatchType);
  record->match_id = match.m_MatchId;
  record->map_id = match.m_MapId;
  record->down_amount = tallies.Down;
  record->is_mvp = score.IsMvp;
  record->survive_time = int32_t(tallies.TimeSurvive);
  record->ip_address = score.Who.Address.ToString(false);
  return record;
}

std::string AdminKey(const ResultUploadConfig& config) {
  switch (framework::ZarnFrameWorkStatic::Current().ModeBuild) {
    case ZarnBuildMode::Production:
    case ZarnBuildMode::Staging:
      return config.ProductionKey;
    case ZarnBuildMode::Design:
    case ZarnBuildMode::Qa:
      return config.QaKey;
    case ZarnBuildMode::Dev:
    case ZarnBuildMode::OfficialDevelop:
      return config.DevelopKey;
  }
  // Reached only for a build mode that the switch does not name. The X-Admin header is then empty.
  return "";
}

// The command line contains a complete address. The network configuration may contain host and
// port.
std::string ServiceAddress() {
  const auto& web = net::ZarnHttpWebNetDefine::Current();
  // A scheme separator marks the complete address from the command line, which then takes
  // precedence over the configured one.
  const bool isWhole = web.FixedFrontServerIP.find("://") != std::string::npos;
  const std::string base = isWhole ? web.FixedFrontServerIP : web.FixedFrontServerURL;
  return base + (base.ends_with('/') ? "" : "/") + "v1/game/result";
}

engine::HttpCall CallWith(std::string document) {
  auto config = engine::Assets::Current().Load<ResultUploadConfig>(
      "Config/Zarn.Vorn.BattleGround.ResultUploadConfig");
  // Without the asset the call is still made, with an empty admin key and device id.
  if (!config) config = engine::New<ResultUploadConfig>();
  const std::string address = ServiceAddress();
  std::string key = AdminKey(*config);
  std::string secret = net::ZarnHttpWebNetDefine::Current().FixedAppSecret;
  const bool isPrivate =
      address.starts_with("https://") || address.starts_with("http://127.0.0.1:");
  // Keys may travel only over HTTPS or to this machine itself. In other cases both are blanked and
  // the results go out without them. The warning is left out if there was nothing to hide.
  if (!isPrivate && !(key.empty() && secret.empty())) {
    engine::LogWarning(
        "The results are sent without keys, because the web service's address does not use HTTPS");
    key = secret = "";
  }
  return {.Address = address,
          .Method = engine::HttpMethod::Post,
          .Headers = {{"Content-Type", "application/json"},
                      {"X-Admin", key},
                      {"X-App-Version", engine::Application::Current().Options().Version},
                      {"X-Device-Id", config->DeviceId},
                      {"cache-control", "no-cache"},
                      {"Authorization", secret}},
          .Body = std::move(document)};
}

}  // namespace

REGISTER_CLASS(ResultUploadConfig, "Zarn.Vorn.BattleGround.ResultUploadConfig");

// Scoring covers whole parties and bots are skipped only afterwards, so a bot still takes part in
// choosing its party's MVP.
std::string ResultUpload::WriteDocument() {
  net::ResultHistory history;
  history.players = List<Shared<net::ResultRecord>>::New();
  for (const auto& [roomId, party] : m_Parties.Players()) {
    for (const PlayerScore& score : m_Scoring.Score(*party)) {
      if (score.Member->Data->IsBot) continue;
      // The end of the match must be counted before GetTotalResult is read, or the record's
      // behaviors would lack it.
      m_BehaviorManager.CalculateMatchEndCount(*score.Who.Detail);
      const auto record = RecordOf(score, m_Match);
      record->behaviors = m_BehaviorManager.GetTotalResult(score.Who.UserId);
      history.players.Add(record);
    }
  }
  return engine::WriteJson(history);
}

// A pending request is never repeated, because the service may still accept it.
engine::Routine ResultUpload::SendMatchResult(float seconds) {
  const double deadline = engine::Time::Now() + seconds;
  // Built before the loop, so that a repeated attempt sends the same document and does not count
  // the end of the match again.
  const engine::HttpCall call = CallWith(WriteDocument());
  while (true) {
    m_Request = engine::HttpRequest::Send(call);
    // A request that is still pending gets past this line only once the deadline is reached. The
    // check below then ends the loop, so it cannot be sent twice.
    co_await engine::Until([&] { return m_Request->IsDone() || engine::Time::Now() >= deadline; });
    const bool mayPass = m_Request->HasNetworkError() || m_Request->Status() >= 500;
    // Only network errors and statuses from 500 are worth another attempt. The pause must also end
    // before the deadline: with 10 seconds in total, a failure at 8.5 is repeated at 9.5, but a
    // failure at 9.5 is final.
    if (!mayPass || engine::Time::Now() + SecondsBetweenAttempts >= deadline) break;
    co_await engine::Seconds(SecondsBetweenAttempts);
  }
  if (m_Request->IsDone() && !m_Request->HasFailed()) {
    engine::LogMessage(
        engine::Format("The results are uploaded (status {0})", m_Request->Status()));
  } else {
    engine::LogError(engine::Format(
        "This match counts for nobody's conduct and history, because the results "
        "cannot be uploaded to {0}: {1}",
        call.Address, m_Request->IsDone() ? m_Request->Error() : "no answer in time"));
  }
  // From here on IsWaitingForAnswer returns false, even if the time ran out without an answer.
  m_Request = nullptr;
}

// Also false during the pause between two attempts, because the request held then is already done.
bool ResultUpload::IsWaitingForAnswer() const {
  return m_Request && !m_Request->IsDone();
}

}  // namespace battle::server
