#pragma once

#include "engine/core/Component.h"

namespace ui {
class VornLayerErrorPanel;
}

namespace boot {

// Tells the player that a connection has ended for good, and leads back to the start.
class ConnectionErrors : public engine::Component {
 public:
  // Watches the client's connections for the rest of the process. The game's configuration must
  // have been loaded.
  static void Watch();

 private:
  void Show(int32_t code);
  void ReturnToStart();

  engine::Ref<ui::VornLayerErrorPanel> m_Panel;
};

}  // namespace boot
