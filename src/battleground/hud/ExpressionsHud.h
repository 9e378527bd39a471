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

// Quick chat during a match: the list that the action bar opens, and the messages of the party.
class ExpressionsHud : public engine::Tracked {
 public:
  ExpressionsHud(ControlsHud& controls, NoticesHud& notices);

  // Call it after adding the screens of the controls.
  void AddScreens(framework::ScreenSet& screens);
  // Removes the bubbles, and shows no more messages.
  void Stop();

 private:
  void Bind(ui::VornLayerExpressionBattleGround& list);

  ControlsHud& m_Controls;
  NoticesHud& m_Notices;
};

}  // namespace battleground
