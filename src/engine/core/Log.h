#pragma once

#include <mutex>
#include <string>

#include "engine/core/Event.h"

namespace engine {

enum class LogKind { Message, Warning, Error };

struct LogEntry {
  LogKind Kind = LogKind::Message;
  std::string Text;
  std::string Stack;  // where it was logged, if known
};

// These log from any thread. Without an application they write to standard error.
void LogMessage(std::string text);
void LogWarning(std::string text);
void LogError(std::string text);

// The log of the current application.
class Log {
 public:
  // Raised on the thread that logs, for one entry at a time.
  Event<const LogEntry&> Written;
  // Raised on the main thread, in the next frame.
  Event<const LogEntry&> Arrived;
  bool PrintsToConsole = true;

  void Write(LogEntry entry);

 private:
  std::recursive_mutex m_Lock;
};

}  // namespace engine
