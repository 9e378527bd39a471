#pragma once

#include <string>

#include "engine/core/Component.h"

namespace online {

// Tells the evaluations what the service for push messages hears of this device.
class VornPushMessagingManager : public engine::Component {
 public:
  void OnStart() override;

 private:
  void OnChecked(bool isAvailable);
  void OnTokenReceived(const std::string& token);
  void OnMessageReceived(bool hasOpenedProgram);
};

}  // namespace online
