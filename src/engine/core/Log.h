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

// An event for entries of any thread, one at a time. Whoever has removed his handlers can be
// deleted, because none of them is still running on another thread.
class LogEvent {
 public:
  template <class Owner, class Handler>
  void Add(Owner* owner, Handler handler) {
    std::lock_guard lock(m_Lock);
    m_Event.Add(owner, std::move(handler));
  }
  void RemoveAll(const void* owner) {
    std::lock_guard lock(m_Lock);
    m_Event.RemoveAll(owner);
  }
  bool IsEmpty() const {
    std::lock_guard lock(m_Lock);
    return m_Event.IsEmpty();
  }
  void operator()(const LogEntry& entry) const {
    std::lock_guard lock(m_Lock);
    m_Event(entry);
  }

 private:
  mutable std::recursive_mutex m_Lock;
  Event<const LogEntry&> m_Event;
};

// The log of the current application.
class Log {
 public:
  LogEvent Written;  // raised on the thread that logs
  LogEvent Arrived;  // raised on the main thread, in the next frame
  bool PrintsToConsole = true;

  void Write(LogEntry entry);
};

}  // namespace engine
