#pragma once

#include "net/transport/ZarnUdpRakNetId.h"

namespace net {

// Limits the requests of one connection. The budget refills faster than any player acts. It is
// large enough for everything that a phone sends at once after a delay of ten seconds. Requests
// that are sent on to many players, or have long answers, cost more. Requests beyond the budget are
// ignored. A client that continues anyway is disconnected.
class RequestBudget {
 public:
  enum class Verdict { Serve, Drop, Close };

  explicit RequestBudget(double now) : m_SpentAt(now) {}
  // Returns Close only once. After that, all requests are dropped.
  Verdict Spend(const ZarnUdpRakNetId& id, double now);

 private:
  static constexpr double Most = 2000;
  static constexpr double PerSecond = 250;

  // New connections start with less, so reconnecting gains nothing.
  double m_Left = Most / 4;
  double m_SpentAt;
  bool m_IsClosed = false;
};

}  // namespace net
