#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>

#include "online/OutsideService.h"

namespace online {

enum class ProgressionStatus { Start = 1, Complete = 2, Fail = 3 };

// Wraps the third-party SDKs for game analytics and attribution. This base class is the fallback
// for builds without them and reports nothing.
class AnalyticPlatform : public OutsideService<AnalyticPlatform> {
 public:
  virtual void Initialize() {}
  virtual void SetUserId(const std::string& userId) {}
  virtual void SetDimension(int32_t number, const std::string& value) {}
  virtual void SendDesign(const std::string& name, std::optional<float> value) {}
  virtual void SendProgression(ProgressionStatus status, const std::string& area,
                               const std::string& part, const std::string& step,
                               std::optional<int32_t> score) {}

  virtual void SendAttribution(const std::string& name,
                               const std::map<std::string, std::string>& parameters) {}
  virtual void SetUninstallToken(const std::string& token) {}
};

}  // namespace online
