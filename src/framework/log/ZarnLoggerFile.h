#pragma once

#include <cstdio>
#include <string>

#include "framework/log/ZarnLogger.h"

namespace framework {

// Writes one line per message to a file in the persistent folder, which is emptied at each start.
// If another process has that file open, the name gets this process's id.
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

// Passes the game's messages on to the console. The engine's messages are printed there already.
class ZarnLoggerEngineConsole : public ZarnILogger {
 public:
  void Log(const ZarnLogInfo& info) override;
};

}  // namespace framework
