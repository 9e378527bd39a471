#pragma once

#include "engine/core/Component.h"

namespace boot {

// Tells the player that a connection has ended for good, and leads back to the start.
class ConnectionErrors : public engine::Component {
 public:
  // Watches the client's connections for the rest of the process. The game's configuration must
  // have been loaded.
  static void Watch();

 private:
  void Show(int32_t code);

  bool m_IsTelling = false;  // Only one panel is shown, however many errors occur.
};

}  // namespace boot
