/*
 * Downloads a JSON list of servers, reads it in a background task and keeps the entries whose
 * version range includes the running program. ConfigServer does this in one pass: it clears the
 * old result, waits for the request, waits for the parsing and then filters. Failures leave
 * HasData false, which separates "no list yet" from "a list without a fitting server".
 */
#include "online/servers/ForceUpdateSystem.h"

#include <charconv>
#include <optional>
#include <stdexcept>

#include "engine/content/Json.h"
#include "engine/core/Application.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/Worker.h"
#include "engine/http/HttpRequest.h"
#include "engine/reflect/Describe.h"

namespace online {

REGISTER_CLASS(ForceUpdateConfig, "Zarn.Core.ForceUpdate.ForceUpdateConfig");
REGISTER_CLASS(ForceUpdateSystem, "Zarn.Core.ForceUpdate.ForceUpdateSystem");
REGISTER_RECORD(ForceUpdateServerConfig);
REGISTER_RECORD(ForceUpdateModel);

namespace {

constexpr int SilentSeconds = 30;

// Splits a version into its numbers. Vectors compare as versions do: "1.5" comes before "1.5.0".
std::optional<std::vector<int32_t>> ReadVersion(std::string_view text) {
  std::vector<int32_t> numbers;
  const char* const end = text.data() + text.size();
  for (const char* at = text.data();; ++at) {
    int32_t number = 0;
    const auto [next, error] = std::from_chars(at, end, number);
    // Refuses an empty part, as in "1..5" or "1.5.", and a number too large for int32_t. The sign
    // needs its own test, because from_chars accepts "-1".
    if (error != std::errc() || number < 0) return std::nullopt;
    numbers.push_back(number);
    at = next;
    if (at == end) break;
    if (*at != '.') return std::nullopt;
  }
  if (numbers.size() < 2 || numbers.size() > 4) return std::nullopt;
  return numbers;
}

}  // namespace

bool ForceUpdateServerConfig::Fits(std::string_view version) const {
  // A version that cannot be read fits no server, not even one without limits. With the limits
  // "1.2" and "1.5", version "1.4.9" fits, but "1.5.0" does not, because {1, 5} is less than {1,
  // 5, 0}.
  const auto wanted = ReadVersion(version);
  const auto start = ReadVersion(StartVersion);
  const auto end = ReadVersion(EndVersion);
  return wanted && (StartVersion.empty() || (start && *start <= *wanted)) &&
         (EndVersion.empty() || (end && *wanted <= *end));
}

void ForceUpdateSystem::Init(engine::Shared<framework::ZarnBaseConfig> config) {
  ZarnBaseSystem::Init(config);
  m_SystemName = "ForceUpdateSystem";
  m_Config = config.As<ForceUpdateConfig>();
}

engine::Routine ForceUpdateSystem::ConfigServer() {
  // Cleared before the first wait, so that a failed repeat does not pass off the earlier list as
  // new.
  m_HasData = false;
  m_ServerList.clear();
  const std::string address = m_Config ? m_Config->Url : "";
  const std::shared_ptr<engine::HttpRequest> request =
      engine::HttpRequest::Send({.Address = address, .SilentSeconds = SilentSeconds});
  co_await request;
  if (request->HasFailed()) {
    engine::LogWarning("no server list: " + request->Error() + " " + address);
    co_return;
  }
  const engine::Task<ForceUpdateModel> reading = engine::StartTask([text = request->Text()] {
    ForceUpdateModel model;
    if (!engine::ReadJson(text, model, {.KeepsDefaults = true})) {
      throw std::runtime_error("a server list that is no JSON");
    }
    // A response without servers is not a server list, and must not tell players to update.
    if (model.ServerList.empty()) throw std::runtime_error("a server list without servers");
    return model;
  });
  co_await reading;
  // An exception from the task comes out of Result, and Guard turns it into false. The model is
  // then left as it was.
  m_HasData = engine::Guard([&] { m_ForceUpdateModel = std::move(reading->Result()); });
  if (!m_HasData) co_return;
  const std::string& version = engine::Application::Current().Options().Version;
  for (const ForceUpdateServerConfig& server : m_ForceUpdateModel.ServerList) {
    if (server.Fits(version)) m_ServerList.push_back(server);
  }
}

}  // namespace online
