#pragma once

#include <set>

#include "engine/core/Event.h"
#include "engine/core/Tracked.h"

namespace framework {
class ScreenSet;
class ZarnBaseDialog;
}  // namespace framework

namespace hall {

// Shows the busy screen while any manager waits for an answer of the lobby.
class BusyIndicator : public engine::Tracked {
 public:
  void AddScreens(framework::ScreenSet& screens);

  // Follows a manager's busy signal.
  void Watch(engine::Event<bool>& onBusy);
  // Each source counts separately, so the screen stays until all of them are done.
  void Set(const void* source, bool isBusy);

 private:
  void Show() const;

  engine::Ref<framework::ZarnBaseDialog> m_LayerLoadingInGame;
  std::set<const void*> m_Sources;
};

}  // namespace hall
