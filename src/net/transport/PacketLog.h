#pragma once

namespace net {

// Keeps what strangers send from filling the log: a few lines a second, then only their number.
class PacketLog {
 public:
  // Whether one more line may be written now.
  bool Allows();

 private:
  double m_SecondStart = -1;
  int m_Lines = 0;
};

}  // namespace net
