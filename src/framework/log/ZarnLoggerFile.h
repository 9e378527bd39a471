#pragma once

#include <cstdio>
#include <string>

#include "framework/log/ZarnLogger.h"

namespace framework {

// A line for each message, in a file of the persistent folder that starts afresh with the program.
// Where another process writes that file, this one takes a file with its own number in the name.
class ZarnLoggerFile : public ZarnILogger {
 public:
  ZarnLoggerFile() = default;
  ~ZarnLoggerFile() override { Exit(); }

  void Init(const ZarnLogConfig& config) override;
  void Log(const ZarnLogInfo& info) override;
  void Exit() override;

 private:
  std::FILE* m_File = nullptr;
  bool m_IncludeCallStacks = false;
};

// Passes messages of the game on to the platform's console. The engine's own stand there already.
class ZarnLoggerEngineConsole : public ZarnILogger {
 public:
  void Log(const ZarnLogInfo& info) override;
};

}  // namespace framework
