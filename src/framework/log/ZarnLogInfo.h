#pragma once

#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/reflect/Enum.h"
#include "engine/text/DateTime.h"
#include "framework/log/ZarnLogStackFrame.h"

namespace framework {

ENUM(ZarnLogChannel, int32_t, None, System, Engine, Dialog, Network, RakNetClientModule);
ENUM(ZarnLogSeverity, int32_t, Message, Warning, Error);

// One log message, as ZarnLogger stores it and passes it to the loggers.
struct ZarnLogInfo {
  engine::Ref<engine::Object> Source;  // The object that it is about, if any.
  ZarnLogChannel Channel = ZarnLogChannel::None;
  ZarnLogSeverity Severity = ZarnLogSeverity::Message;
  std::string Message;
  std::vector<ZarnLogStackFrame> CallStack;  // innermost first
  double RelativeTimeStamp = 0;              // Seconds since ZarnLogger started.
  engine::DateTime AbsoluteTimeStamp;        // UTC

  // Formats the message on one line: "[Engine] 12.5000 : text".
  std::string GetMessage(bool showTimes, bool showChannels) const;
  std::string GetRelativeTimeStampAsString() const;
  std::string GetAbsoluteTimeStampAsString() const;
};

}  // namespace framework
