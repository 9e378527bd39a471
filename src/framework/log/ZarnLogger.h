#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "engine/core/Log.h"
#include "engine/math/Color.h"
#include "framework/core/ZarnBaseSystem.h"
#include "framework/log/ZarnLogInfo.h"

namespace framework {

struct ChannelColorConfig {
  ZarnLogChannel Channel = ZarnLogChannel::None;
  engine::Color LogColor;
  FIELDS(Channel, LogColor)
};

class ZarnLogConfig : public ZarnBaseConfig {
 public:
  std::vector<std::string> LogModeList;  // full class names of the loggers, in order
  std::string FileName;
  bool IsIncludeCallStack = false;
  std::vector<ChannelColorConfig> ChannelColorConfigList;
  FIELDS(BASE(ZarnBaseConfig), LogModeList, FileName, IsIncludeCallStack, ChannelColorConfigList)
};

// A destination for log messages. It is called on any thread, one message at a time.
class ZarnILogger : public engine::Tracked {
 public:
  virtual void Init(const ZarnLogConfig& config) {}
  virtual void Log(const ZarnLogInfo& info) = 0;
  virtual void Exit() {}
};

// Decides whether a message is kept at all.
using ZarnLogFilter = std::function<bool(const ZarnLogInfo& info)>;

// Receives all messages of the engine and the game, stores the last ones and passes each one to the
// loggers. Messages that are logged by the loggers themselves are dropped.
class ZarnLogger {
 public:
  static constexpr std::size_t MaxMessagesToKeep = 1000;

  ZarnLogger();
  ~ZarnLogger();
  static ZarnLogger& Current();

  void Log(ZarnLogChannel channel, engine::Ref<engine::Object> source, ZarnLogSeverity severity,
           std::string message);
  // Adds a logger and, if asked, replays the stored messages to it.
  void AddLogger(std::shared_ptr<ZarnILogger> logger, bool populateWithExistingMessages);
  // Returns the first logger of this class. None if there is none.
  template <class T>
  std::shared_ptr<T> GetLogger() const {
    std::lock_guard lock(m_Lock);
    for (const auto& logger : m_Loggers) {
      if (auto found = std::dynamic_pointer_cast<T>(logger)) return found;
    }
    return nullptr;
  }
  void AddFilter(ZarnLogFilter filter);
  void SetChannelColor(const std::vector<ChannelColorConfig>& colors);
  void SetRecordsCallStacks(bool records) { m_RecordsCallStacks = records; }
  void LogClear();
  double GetRelativeTime() const;
  std::vector<ZarnLogInfo> RecentMessages() const;

  // While an instance exists, this thread's messages go only to the engine's console.
  class EngineOnly {
   public:
    EngineOnly();
    ~EngineOnly();
    EngineOnly(const EngineOnly&) = delete;
  };

 private:
  void OnEngineReport(const engine::LogEntry& entry);
  void Keep(ZarnLogInfo info);

  mutable std::recursive_mutex m_Lock;
  std::vector<std::shared_ptr<ZarnILogger>> m_Loggers;
  std::vector<ZarnLogFilter> m_Filters;
  std::deque<ZarnLogInfo> m_RecentMessages;
  std::map<ZarnLogChannel, engine::Color> m_ChannelColors;
  int64_t m_StartNanoseconds = 0;
  bool m_AlreadyLogging = false;
  bool m_RecordsCallStacks = false;
};

}  // namespace framework
