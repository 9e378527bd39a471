#pragma once

#include "engine/core/Tracked.h"

namespace framework {
class ScreenSet;
}
namespace ui {
class VornLayerExpressionBattleGround;
}

namespace battleground {

class ControlsHud;
class NoticesHud;

// Quick chat during a match: the list behind the action bar's button, and what the party sends.
class ExpressionsHud : public engine::Tracked {
 public:
  ExpressionsHud(ControlsHud& controls, NoticesHud& notices);

  // After the screens of the controls.
  void AddScreens(framework::ScreenSet& screens);
  // Takes the bubbles back, and hears no more.
  void Stop();

 private:
  void Bind(ui::VornLayerExpressionBattleGround& list);

  ControlsHud& m_Controls;
  NoticesHud& m_Notices;
};

}  // namespace battleground
