#pragma once

#include <cstdint>
#include <string>

namespace social {

// The player in a report.
struct ReportTarget {
  std::string Name;
  int32_t UserId = 0;
  int32_t MatchId = 0;
  bool IsBot = false;
};

}  // namespace social
