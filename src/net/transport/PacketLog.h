#pragma once

namespace net {

// Limits the log lines about invalid packets, because anybody can send them. It allows a few lines
// per second, and then logs only their number.
class PacketLog {
 public:
  // Whether another line may be logged now.
  bool Allows();

 private:
  double m_SecondStart = -1;
  int m_Lines = 0;
};

}  // namespace net
