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
#include "net/transport/ZarnHttpWebNetDefine.h"

namespace battle::server {
namespace {

using framework::ZarnBuildMode;

constexpr float SecondsBetweenAttempts = 2;

struct ResultRecord {
  int32_t id = 0;
  std::vector<int32_t> equipments_id;
  int32_t kill_amount = 0;
  int32_t assist_amount = 0;
  int32_t level = 0;
  int32_t team_id = 0;
  int32_t team_rank = 0;
  int32_t persistent_score = 0;
  int32_t bravery_score = 0;
  int32_t resourceful_score = 0;
  int32_t earned_exp = 0;
  int32_t play_time = 0;
  int32_t grade = 0;
  int32_t mmr = 0;
  int32_t match_type = 0;
  std::vector<UserBehaviorPenalty> behaviors;
  int32_t match_id = 0;
  int32_t map_id = 0;
  int32_t down_amount = 0;
  bool is_mvp = false;
  int32_t survive_time = 0;
  std::string ip_address;
  FIELDS(id, equipments_id, kill_amount, assist_amount, level, team_id, team_rank, persistent_score,
         bravery_score, resourceful_score, earned_exp, play_time, grade, mmr, match_type, behaviors,
         match_id, map_id, down_amount, is_mvp, survive_time, ip_address)
};

struct ResultDocument {
  std::vector<ResultRecord> players;
  FIELDS(players)
};

ResultRecord RecordOf(const PlayerScore& score, const MatchData& match) {
  const DynamicStatistics& tallies = score.Who.Actor->Dynamic();
  return {.id = score.Who.UserId,
          .equipments_id = score.EquipmentIds.empty()
                               ? std::vector{PlayableWeapons::m_DefaultWeapon}
                               : score.EquipmentIds,
          .kill_amount = tallies.Kill,
          .assist_amount = tallies.Assist,
          .level = tallies.Level,
          .team_id = score.Who.Detail->RoomId,
          .team_rank = score.Rank,
          .persistent_score = score.Survival,
          .bravery_score = score.Combat,
          .resourceful_score = score.Exploration,
          .earned_exp = score.EarnedExp,
          .play_time = int32_t(tallies.PlayTime),
          .grade = score.GradeId,
          .mmr = score.MmrChange,
          .match_type = int32_t(match.m_MatchType),
          .match_id = match.m_MatchId,
          .map_id = match.m_MapId,
          .down_amount = tallies.Down,
          .is_mvp = score.IsMvp,
          .survive_time = int32_t(tallies.TimeSurvive),
          .ip_address = score.Who.Address.ToString(false)};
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
  return "";
}

// The command line contains a complete address. The network configuration may contain host and
// port.
std::string ServiceAddress() {
  const auto& web = net::ZarnHttpWebNetDefine::Current();
  const bool isWhole = web.FixedFrontServerIP.find("://") != std::string::npos;
  const std::string base = isWhole ? web.FixedFrontServerIP : web.FixedFrontServerURL;
  return base + (base.ends_with('/') ? "" : "/") + "v1/game/result";
}

engine::HttpCall CallWith(std::string document) {
  auto config = engine::Assets::Current().Load<ResultUploadConfig>(
      "Config/Zarn.Vorn.BattleGround.ResultUploadConfig");
  if (!config) config = engine::New<ResultUploadConfig>();
  const std::string address = ServiceAddress();
  std::string key = AdminKey(*config);
  std::string secret = net::ZarnHttpWebNetDefine::Current().FixedAppSecret;
  const bool isPrivate =
      address.starts_with("https://") || address.starts_with("http://127.0.0.1:");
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
REGISTER_RECORD(ResultRecord);
REGISTER_RECORD(ResultDocument);

std::string ResultUpload::WriteDocument() {
  ResultDocument document;
  for (const auto& [roomId, party] : m_Parties.Players()) {
    for (const PlayerScore& score : m_Scoring.Score(*party)) {
      if (score.Member->Data->IsBot) continue;
      m_BehaviorManager.CalculateMatchEndCount(*score.Who.Detail);
      document.players.push_back(RecordOf(score, m_Match));
      document.players.back().behaviors = m_BehaviorManager.GetTotalResult(score.Who.UserId);
    }
  }
  return engine::WriteJson(document);
}

// A pending request is never repeated, because the service may still accept it.
engine::Routine ResultUpload::SendMatchResult(float seconds) {
  const double deadline = engine::Time::Now() + seconds;
  const engine::HttpCall call = CallWith(WriteDocument());
  while (true) {
    m_Request = engine::HttpRequest::Send(call);
    co_await engine::Until([&] { return m_Request->IsDone() || engine::Time::Now() >= deadline; });
    const bool mayPass = m_Request->HasNetworkError() || m_Request->Status() >= 500;
    if (!mayPass || engine::Time::Now() + SecondsBetweenAttempts >= deadline) break;
    co_await engine::Seconds(SecondsBetweenAttempts);
  }
  if (m_Request->IsDone() && !m_Request->HasFailed()) {
    engine::LogMessage(
        engine::Format("The results are uploaded (status {0})", m_Request->Status()));
  } else {
    engine::LogError(
        engine::Format("The results cannot be uploaded to {0}: {1}", call.Address,
                       m_Request->IsDone() ? m_Request->Error() : "no answer in time"));
  }
  m_Request = nullptr;
}

bool ResultUpload::IsWaitingForAnswer() const {
  return m_Request && !m_Request->IsDone();
}

}  // namespace battle::server
