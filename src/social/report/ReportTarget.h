#pragma once

#include <cstdint>
#include <string>

namespace social {

// Whom a report is about.
struct ReportTarget {
  std::string Name;
  int32_t UserId = 0;
  int32_t MatchId = 0;
  bool IsBot = false;
};

}  // namespace social
