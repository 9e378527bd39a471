#include "framework/log/ZarnLogInfo.h"

#include "engine/text/Format.h"
#include "engine/text/Strings.h"

namespace framework {

std::string ZarnLogInfo::GetMessage(bool showTimes, bool showChannels) const {
  const bool hasChannel = showChannels && Channel != ZarnLogChannel::None;
  std::string line;
  if (hasChannel) line += "[" + engine::EnumText(Channel) + "]";
  if (hasChannel && showTimes) line += " ";
  if (showTimes) line += GetRelativeTimeStampAsString();
  if (hasChannel || showTimes) line += " : ";
  return line + engine::Replace(Message, "\n", " ");
}

std::string ZarnLogInfo::GetRelativeTimeStampAsString() const {
  return engine::Format("{0:0.0000}", RelativeTimeStamp);
}

std::string ZarnLogInfo::GetAbsoluteTimeStampAsString() const {
  return AbsoluteTimeStamp.ToText("yyyy-MM-dd HH:mm:ss.fff");
}

}  // namespace framework
