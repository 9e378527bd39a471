#pragma once

#include <mutex>
#include <string>

#include "engine/core/Event.h"

namespace engine {

enum class LogKind { Message, Warning, Error };

struct LogEntry {
  LogKind Kind = LogKind::Message;
  std::string Text;
  std::string Stack;  // where it came from, if anything is known
};

// What the program reports, from any thread. Without an application it goes to standard error.
void LogMessage(std::string text);
void LogWarning(std::string text);
void LogError(std::string text);

// Where the current application's reports go.
class Log {
 public:
  // On the thread that reports, one entry at a time.
  Event<const LogEntry&> Written;
  // On the main thread, in the next frame.
  Event<const LogEntry&> Arrived;
  bool PrintsToConsole = true;

  void Write(LogEntry entry);

 private:
  std::recursive_mutex m_Lock;
};

}  // namespace engine
