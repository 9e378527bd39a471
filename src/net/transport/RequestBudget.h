#pragma once

#include "net/transport/ZarnUdpRakNetId.h"

namespace net {

// What one connection may ask of the server. It refills faster than any player acts, and holds what
// a phone sends at once after a stall of ten seconds; requests that many are told of, or that have
// long answers, take more. Whoever overdraws it is ignored until it has refilled, and whoever goes
// on all the same is to lose the connection.
class RequestBudget {
 public:
  enum class Verdict { Serve, Drop, Close };

  explicit RequestBudget(double now) : m_SpentAt(now) {}
  // Close comes once; from then on everything is dropped.
  Verdict Spend(const ZarnUdpRakNetId& id, double now);

 private:
  static constexpr double Most = 2000;
  static constexpr double PerSecond = 250;

  // A newcomer has less, so that connecting again and again gains nothing.
  double m_Left = Most / 4;
  double m_SpentAt;
  bool m_IsClosed = false;
};

}  // namespace net
