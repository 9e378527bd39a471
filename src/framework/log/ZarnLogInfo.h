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

// One message as the hub keeps it and the loggers get it.
struct ZarnLogInfo {
  engine::Ref<engine::Object> Source;  // what it is about, if anything
  ZarnLogChannel Channel = ZarnLogChannel::None;
  ZarnLogSeverity Severity = ZarnLogSeverity::Message;
  std::string Message;
  std::vector<ZarnLogStackFrame> CallStack;  // innermost first
  double RelativeTimeStamp = 0;              // seconds since the hub started
  engine::DateTime AbsoluteTimeStamp;        // UTC

  // On one line: "[Engine] 12.5000 : text".
  std::string GetMessage(bool showTimes, bool showChannels) const;
  std::string GetRelativeTimeStampAsString() const;
  std::string GetAbsoluteTimeStampAsString() const;
};

}  // namespace framework
