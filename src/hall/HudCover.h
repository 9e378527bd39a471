#pragma once

namespace hall {

class HallHud;

// Hides the display for a screen that may also open over another full screen. Closing it then leads
// back to that one, and leaves the display hidden.
class HudCover {
 public:
  // Follows the screen's visibility.
  void Set(HallHud& hud, bool isOpen);

 private:
  bool m_IsCovering = false;
};

}  // namespace hall
