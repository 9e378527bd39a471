#pragma once

#include <memory>
#include <string>

#include "engine/content/Asset.h"
#include "engine/core/Routine.h"
#include "engine/reflect/Fields.h"

namespace engine {
class HttpRequest;
}

namespace battle::server {

class MatchParties;
class Scoring;
class VornBehaviorManager;
struct MatchData;

// The settings for reporting results to the web service. The keys are secret, so the file in the
// project leaves them empty. Operators provide a file of their own.
class ResultUploadConfig : public engine::Asset {
 public:
  std::string ProductionKey;  // also for staging
  std::string QaKey;          // also for design
  std::string DevelopKey;
  std::string DeviceId;
  FIELDS(ProductionKey, QaKey, DevelopKey, DeviceId)
};

// Reports every player's result to the web service at the end of the match.
class ResultUpload {
 public:
  ResultUpload(const MatchData& match, const MatchParties& parties, const Scoring& scoring,
               VornBehaviorManager& behavior)
      : m_Match(match), m_Parties(parties), m_Scoring(scoring), m_BehaviorManager(behavior) {}

  // Repeats after an error, for this many seconds at most, and logs one line about the outcome.
  engine::Routine SendMatchResult(float seconds);
  bool IsWaitingForAnswer() const;

 private:
  std::string WriteDocument();

  const MatchData& m_Match;
  const MatchParties& m_Parties;
  const Scoring& m_Scoring;
  VornBehaviorManager& m_BehaviorManager;
  std::shared_ptr<engine::HttpRequest> m_Request;
};

}  // namespace battle::server
