#include "framework/log/ZarnLogger.h"

#include <algorithm>
#include <chrono>

#include "engine/core/Application.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"

namespace framework {

REGISTER_RECORD(ChannelColorConfig);
REGISTER_CLASS(ZarnLogConfig, "Zarn.Core.Log.ZarnLogConfig");

namespace {

thread_local int engineOnlyDepth = 0;

// Log times come from the real clock, because the game's clock may be paused or scaled.
int64_t NanosecondsNow() {
  return std::chrono::steady_clock::now().time_since_epoch().count();
}

engine::DateTime UtcNow() {
  using namespace std::chrono;
  return engine::DateTime::FromUnixMilliseconds(
      duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count());
}

std::string Colored(const engine::Color& color, const std::string& message) {
  const auto byte = [](float part) { return int(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); };
  return engine::Format("<color=#{0:X2}{1:X2}{2:X2}>{3}</color>", byte(color.r), byte(color.g),
                        byte(color.b), message);
}

}  // namespace

ZarnLogger::ZarnLogger() : m_StartNanoseconds(NanosecondsNow()) {
  engine::Local<engine::Log>().Written.Add(this, &ZarnLogger::OnEngineReport);
}

ZarnLogger::~ZarnLogger() {
  engine::Local<engine::Log>().Written.RemoveAll(this);
}

ZarnLogger& ZarnLogger::Current() {
  return engine::Local<ZarnLogger>();
}

ZarnLogger::EngineOnly::EngineOnly() {
  ++engineOnlyDepth;
}
ZarnLogger::EngineOnly::~EngineOnly() {
  --engineOnlyDepth;
}

void ZarnLogger::OnEngineReport(const engine::LogEntry& entry) {
  std::lock_guard lock(m_Lock);
  if (m_AlreadyLogging || engineOnlyDepth > 0) return;
  ZarnLogInfo info;
  info.Channel = ZarnLogChannel::Engine;
  info.Severity = entry.Kind == engine::LogKind::Error     ? ZarnLogSeverity::Error
                  : entry.Kind == engine::LogKind::Warning ? ZarnLogSeverity::Warning
                                                           : ZarnLogSeverity::Message;
  info.Message = entry.Text;
  if (m_RecordsCallStacks) info.CallStack = ZarnLogStackFrame::GetCallstack();
  if (info.CallStack.empty()) info.CallStack = ZarnLogStackFrame::FromText(entry.Stack);
  if (const auto place = ZarnLogStackFrame::FromMessage(entry.Text)) {
    info.CallStack.insert(info.CallStack.begin(), *place);
  }
  Keep(std::move(info));
}

void ZarnLogger::Log(ZarnLogChannel channel, engine::Ref<engine::Object> source,
                     ZarnLogSeverity severity, std::string message) {
  std::lock_guard lock(m_Lock);
  if (m_AlreadyLogging || engineOnlyDepth > 0) return;
  ZarnLogInfo info;
  info.Source = source;
  info.Channel = channel;
  info.Severity = severity;
  const auto color = m_ChannelColors.find(channel);
  info.Message =
      color == m_ChannelColors.end() ? std::move(message) : Colored(color->second, message);
  if (m_RecordsCallStacks) info.CallStack = ZarnLogStackFrame::GetCallstack();
  for (const ZarnLogFilter& filter : m_Filters) {
    if (!filter(info)) return;
  }
  Keep(std::move(info));
}

void ZarnLogger::Keep(ZarnLogInfo info) {
  info.RelativeTimeStamp = GetRelativeTime();
  info.AbsoluteTimeStamp = UtcNow();
  m_RecentMessages.push_back(std::move(info));
  if (m_RecentMessages.size() > MaxMessagesToKeep) m_RecentMessages.pop_front();
  m_AlreadyLogging = true;
  for (const auto& logger : m_Loggers) {
    engine::Guard([&] { logger->Log(m_RecentMessages.back()); });
  }
  m_AlreadyLogging = false;
}

void ZarnLogger::AddLogger(std::shared_ptr<ZarnILogger> logger, bool populateWithExistingMessages) {
  std::lock_guard lock(m_Lock);
  if (populateWithExistingMessages) {
    for (const ZarnLogInfo& info : m_RecentMessages) logger->Log(info);
  }
  if (std::find(m_Loggers.begin(), m_Loggers.end(), logger) == m_Loggers.end()) {
    m_Loggers.push_back(std::move(logger));
  }
}

void ZarnLogger::AddFilter(ZarnLogFilter filter) {
  std::lock_guard lock(m_Lock);
  m_Filters.push_back(std::move(filter));
}

void ZarnLogger::SetChannelColor(const std::vector<ChannelColorConfig>& colors) {
  std::lock_guard lock(m_Lock);
  m_ChannelColors.clear();
  for (const ChannelColorConfig& entry : colors) m_ChannelColors[entry.Channel] = entry.LogColor;
}

void ZarnLogger::LogClear() {
  std::lock_guard lock(m_Lock);
  for (const auto& logger : m_Loggers) logger->Exit();
  m_RecentMessages.clear();
  m_Loggers.clear();
  m_Filters.clear();
}

double ZarnLogger::GetRelativeTime() const {
  return double(NanosecondsNow() - m_StartNanoseconds) / 1e9;
}

std::vector<ZarnLogInfo> ZarnLogger::RecentMessages() const {
  std::lock_guard lock(m_Lock);
  return {m_RecentMessages.begin(), m_RecentMessages.end()};
}

}  // namespace framework
