#include "framework/log/ZarnLogStackFrame.h"

#include <execinfo.h>

#include <cstdlib>
#include <regex>

#include "engine/core/FunctionName.h"
#include "engine/text/Strings.h"

namespace framework {
namespace {

constexpr int MaxFrames = 64;

bool IsLogging(const std::string& function) {
  // The address sanitizer puts a function of its own before backtrace.
  for (const char* part :
       {"backtrace", "ZarnLog", "engine::Log", "engine::Event<engine::LogEntry", "engine::Guard",
        "std::function", "std::_Function_handler", "std::__invoke"}) {
    if (function.find(part) != std::string::npos) return true;
  }
  return false;
}

}  // namespace

std::string ZarnLogStackFrame::GetFormattedFileName() const {
  return FileName + "," + std::to_string(LineNumber);
}

std::string ZarnLogStackFrame::GetFormattedMethodNameWithFileName() const {
  return FileName.empty() ? MethodName : MethodName + ", (at " + GetFormattedFileName() + ")";
}

std::vector<ZarnLogStackFrame> ZarnLogStackFrame::GetCallstack() {
  void* addresses[MaxFrames];
  const int count = backtrace(addresses, MaxFrames);
  std::vector<ZarnLogStackFrame> frames;
  for (int i = 0; i < count; ++i) {
    // The address is that of the instruction after the call, which may already be outside of the
    // function.
    std::string function = engine::FunctionNameAt(static_cast<const char*>(addresses[i]) - 1);
    if (!function.empty() && !IsLogging(function)) frames.push_back({std::move(function), "", 0});
  }
  return frames;
}

std::vector<ZarnLogStackFrame> ZarnLogStackFrame::FromText(std::string_view text) {
  static const std::regex form(R"((.*)\.(.*)\s*\(.*\(at (.*):(\d+).*)");
  std::vector<ZarnLogStackFrame> frames;
  for (std::string_view part : engine::Split(text, "\n")) {
    const std::string line(part);
    std::smatch found;
    if (line.size() < 1000 && std::regex_match(line, found, form)) {
      frames.push_back({found[1].str() + "," + std::string(engine::Trim(found[2].str())), found[3],
                        std::atoi(found[4].str().c_str())});
    } else if (!line.empty()) {
      frames.push_back({line, "", 0});
    }
  }
  return frames;
}

std::optional<ZarnLogStackFrame> ZarnLogStackFrame::FromMessage(const std::string& message) {
  const std::size_t open = message.find('(');
  if (open == std::string::npos || open == 0) return std::nullopt;
  char* end = nullptr;
  const long line = std::strtol(message.c_str() + open + 1, &end, 10);
  if (end == message.c_str() + open + 1 || message.find(')', open) == std::string::npos) {
    return std::nullopt;
  }
  return ZarnLogStackFrame{message, message.substr(0, open), int32_t(line)};
}

}  // namespace framework
