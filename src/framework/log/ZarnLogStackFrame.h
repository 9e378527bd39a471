#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace framework {

// One frame of a log message's call stack.
struct ZarnLogStackFrame {
  std::string MethodName;  // with its class and parameters
  std::string FileName;
  int32_t LineNumber = 0;

  std::string GetFormattedMethodName() const { return MethodName; }
  std::string GetFormattedFileName() const;
  std::string GetFormattedMethodNameWithFileName() const;

  // Returns this thread's call stack, innermost first, without the frames of the logging code.
  static std::vector<ZarnLogStackFrame> GetCallstack();
  // Parses a stack trace with one frame per line, such as "class.method (...) (at file:12)".
  static std::vector<ZarnLogStackFrame> FromText(std::string_view text);
  // Parses a compiler-style message: "file(12,5): what is wrong".
  static std::optional<ZarnLogStackFrame> FromMessage(const std::string& message);
};

}  // namespace framework
