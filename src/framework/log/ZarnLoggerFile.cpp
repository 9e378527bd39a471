/*
 * Writes log messages to a file held by this process alone, and to the standard error stream. Init
 * opens the file through OpenAlone, which locks it and first moves an earlier log aside; Log then
 * appends to it, and Exit closes it, which also gives up the lock. While m_File is null, before
 * Init or after Exit, the file logger drops its messages.
 */
#include "framework/log/ZarnLoggerFile.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <ctime>
#include <filesystem>
#include <map>

#include "engine/core/Application.h"
#include "engine/reflect/Describe.h"
#include "engine/text/DateTime.h"

namespace framework {

REGISTER_CLASS(ZarnLoggerFile, "Zarn.Core.Log.ZarnLoggerFile");
REGISTER_CLASS(ZarnLoggerEngineConsole, "Zarn.Core.Log.ZarnLoggerEngineConsole");

namespace {

using std::filesystem::path;

// Where the log of an earlier start is kept.
path KeptName(const path& file, std::time_t lastWritten) {
  const std::string time =
      engine::DateTime::FromUnixSeconds(lastWritten).ToText("yyyy-MM-dd-HHmmss");
  return file.parent_path() / (file.stem().string() + "-" + time + file.extension().string());
}

// Their names sort by time.
void DeleteOldest(const path& file) {
  std::error_code error;
  std::map<path, std::uintmax_t, std::greater<>> kept;
  const std::string start = file.stem().string() + "-";
  for (const auto& entry : std::filesystem::directory_iterator(file.parent_path(), error)) {
    const path& name = entry.path().filename();
    if (name.string().starts_with(start) && name.extension() == file.extension())
      kept[entry.path()] = entry.file_size(error);
  }
  if (kept.empty()) return;
  kept.erase(kept.begin());  // The latest log always stays, however large it is.
  std::uintmax_t bytes = 0;
  // Goes from the latest to the oldest. Once the sum passes the limit it stays above it, so that
  // file and all older ones go. With sizes of 12, 6 and 5 MiB here, the sums are 12, 18 and 23
  // MiB, and only the third file is removed.
  for (const auto& [old, size] : kept) {
    bytes += size;
    if (bytes > ZarnLoggerFile::MostKeptBytes) std::filesystem::remove(old, error);
  }
}

// None if another process is using the file.
std::FILE* OpenAlone(const path& name) {
  const int file = open(name.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0644);
  if (file < 0) return nullptr;
  // The lock lasts until the file is closed. LOCK_NB makes the call fail at once instead of
  // waiting for the other process.
  if (flock(file, LOCK_EX | LOCK_NB) != 0) {
    close(file);
    return nullptr;
  }
  struct stat earlier = {};
  // An empty file is used as it is. One with content is renamed, and the call at the end then
  // creates a new file under the old name.
  if (fstat(file, &earlier) != 0 || earlier.st_size == 0) return fdopen(file, "a");
  std::error_code error;
  std::filesystem::rename(name, KeptName(name, earlier.st_mtime), error);
  close(file);
  // Without this return, a rename that keeps failing would make the function call itself without
  // end.
  if (error) return nullptr;
  DeleteOldest(name);
  return OpenAlone(name);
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
  std::fprintf(m_File, "%s %s\n", info.GetAbsoluteTimeStampAsString().c_str(),
               info.GetMessage(true, true).c_str());
  if (m_IncludeCallStacks && !info.CallStack.empty()) {
    for (const ZarnLogStackFrame& frame : info.CallStack) {
      std::fprintf(m_File, "%s\n", frame.GetFormattedMethodNameWithFileName().c_str());
    }
    std::fputc('\n', m_File);
  }
  // Flushed after each message, so that the lines written so far survive a crash of the process.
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
