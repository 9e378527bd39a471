#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace framework {

// One call on the way to a message.
struct ZarnLogStackFrame {
  std::string MethodName;  // with its class and parameters
  std::string FileName;
  int32_t LineNumber = 0;

  std::string GetFormattedMethodName() const { return MethodName; }
  std::string GetFormattedFileName() const;
  std::string GetFormattedMethodNameWithFileName() const;

  // The calls that are running now on this thread, innermost first, the logging itself left out.
  static std::vector<ZarnLogStackFrame> GetCallstack();
  // From text, a call a line; "class.method (...) (at file:12)" is taken apart.
  static std::vector<ZarnLogStackFrame> FromText(std::string_view text);
  // From a message in the form of compilers: "file(12,5): what is wrong".
  static std::optional<ZarnLogStackFrame> FromMessage(const std::string& message);
};

}  // namespace framework
