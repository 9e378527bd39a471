#pragma once

#include <string>

#include "engine/core/Component.h"

namespace online {

// Forwards the push service's events for this device to analytics.
class VornPushMessagingManager : public engine::Component {
 public:
  void OnStart() override;

 private:
  void OnChecked(bool isAvailable);
  void OnTokenReceived(const std::string& token);
  void OnMessageReceived(bool hasOpenedProgram);
};

}  // namespace online
