#pragma once

#include <string>

namespace hall {

// Shows the hall's progress on the loading screen: the bar, and a log of timed steps.
class LoadingReport {
 public:
  void Log(const char* step);
  static void SetFill(float ratio);

 private:
  std::string m_LogText;
};

}  // namespace hall
