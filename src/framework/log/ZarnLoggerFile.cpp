#include "framework/log/ZarnLoggerFile.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include "engine/core/Application.h"
#include "engine/reflect/Describe.h"

namespace framework {

REGISTER_CLASS(ZarnLoggerFile, "Zarn.Core.Log.ZarnLoggerFile");
REGISTER_CLASS(ZarnLoggerEngineConsole, "Zarn.Core.Log.ZarnLoggerEngineConsole");

namespace {

// The file is truncated only after it has been locked, because another process may be using it.
std::FILE* OpenAlone(const std::string& path) {
  const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0644);
  if (file < 0) return nullptr;
  if (flock(file, LOCK_EX | LOCK_NB) != 0 || ftruncate(file, 0) != 0) {
    close(file);
    return nullptr;
  }
  return fdopen(file, "w");
}

}  // namespace

void ZarnLoggerFile::Init(const ZarnLogConfig& config) {
  m_IncludeCallStacks = config.IsIncludeCallStack;
  const std::string path =
      engine::Application::Current().PersistentFolder() + "/" + config.FileName;
  m_File = OpenAlone(path);
  if (m_File == nullptr) m_File = OpenAlone(path + "." + std::to_string(getpid()));
  if (m_File == nullptr) engine::LogError("cannot write the log file " + path);
}

void ZarnLoggerFile::Log(const ZarnLogInfo& info) {
  if (m_File == nullptr) return;
  std::fprintf(m_File, "%s\n", info.GetMessage(true, true).c_str());
  if (m_IncludeCallStacks && !info.CallStack.empty()) {
    for (const ZarnLogStackFrame& frame : info.CallStack) {
      std::fprintf(m_File, "%s\n", frame.GetFormattedMethodNameWithFileName().c_str());
    }
    std::fputc('\n', m_File);
  }
  std::fflush(m_File);
}

void ZarnLoggerFile::Exit() {
  if (m_File != nullptr) std::fclose(std::exchange(m_File, nullptr));
}

void ZarnLoggerEngineConsole::Log(const ZarnLogInfo& info) {
  if (info.Channel == ZarnLogChannel::Engine || info.Source) return;
  const char* mark = info.Severity == ZarnLogSeverity::Error     ? "error: "
                     : info.Severity == ZarnLogSeverity::Warning ? "warning: "
                                                                 : "";
  std::fprintf(stderr, "%s%s\n", mark, info.Message.c_str());
}

}  // namespace framework
