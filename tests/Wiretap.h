#pragma once

#include <string>

namespace tests {

// Keeps the datagrams that this process sends and receives while it lives; there can be only one.
class Wiretap {
 public:
  Wiretap();
  ~Wiretap();
  Wiretap(const Wiretap&) = delete;

  bool HasHeard(const std::string& text) const;
};

}  // namespace tests
