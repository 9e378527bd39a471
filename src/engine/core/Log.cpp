/*
 * Passes log entries to the log of the current application, or to standard error if there is none.
 * Log::Write prints an entry, raises Written at once on the calling thread, and posts a call that
 * raises Arrived later.
 */
#include "engine/core/Log.h"

#include <cstdio>

#include "engine/core/Application.h"
#include "engine/core/Demangle.h"
#include "engine/core/Guard.h"

namespace engine {
namespace {

void Report(LogEntry entry) {
  if (Application::HasCurrent()) {
    Local<Log>().Write(std::move(entry));
  } else {
    std::fprintf(stderr, "%s\n", entry.Text.c_str());
  }
}

}  // namespace

void LogMessage(std::string text) {
  Report({LogKind::Message, std::move(text), {}});
}
void LogWarning(std::string text) {
  Report({LogKind::Warning, std::move(text), {}});
}
void LogError(std::string text) {
  Report({LogKind::Error, std::move(text), {}});
}

void Log::Write(LogEntry entry) {
  if (PrintsToConsole) {
    const char* mark = entry.Kind == LogKind::Error     ? "error: "
                       : entry.Kind == LogKind::Warning ? "warning: "
                                                        : "";
    std::fprintf(stderr, "%s%s\n", mark, entry.Text.c_str());
  }
  Written(entry);
  // Saves the post if nobody listens. A handler added after this test misses the entry.
  if (Arrived.IsEmpty()) return;
  Application::Current().Post([this, entry = std::move(entry)] { Arrived(entry); });
}

void LogCurrentException() {
  try {
    // Throws the handled exception again to learn its type. Outside of a catch block, this would
    // end the program.
    throw;
  } catch (const std::exception& error) {
    LogError(Demangle(typeid(error)) + ": " + error.what());
  } catch (...) {
    LogError("something that is no exception was thrown");
  }
}

}  // namespace engine
