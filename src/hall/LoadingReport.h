#pragma once

#include <string>

namespace hall {

// Tells on the loading screen how far the hall has come: the bar, and a log of timed steps.
class LoadingReport {
 public:
  void Log(const char* step);
  static void SetFill(float ratio);

 private:
  std::string m_LogText;
};

}  // namespace hall
