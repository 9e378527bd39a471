#pragma once

#include <string>

namespace tests {

// Records all datagrams that this process sends and receives. Only one can exist at a time.
class Wiretap {
 public:
  Wiretap();
  ~Wiretap();
  Wiretap(const Wiretap&) = delete;

  bool HasHeard(const std::string& text) const;
};

}  // namespace tests
