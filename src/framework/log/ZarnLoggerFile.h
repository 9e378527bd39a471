#pragma once

#include <cstdint>
#include <cstdio>
#include <string>

#include "framework/log/ZarnLogger.h"

namespace framework {

// Writes one line per message to a file in the persistent folder. If another process has that file
// open, the name gets this process's id. At the next start, the file is kept under the time of its
// last line, such as "royale-2026-12-27-180305.log". The oldest ones are deleted when all together
// exceed MostKeptBytes.
class ZarnLoggerFile : public ZarnILogger {
 public:
  static constexpr std::uintmax_t MostKeptBytes = 20 << 20;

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
