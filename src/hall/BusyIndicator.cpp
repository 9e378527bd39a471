/*
 * Keeps the set of busy sources and shows the screen while it is not empty.
 */
#include "hall/BusyIndicator.h"

#include "framework/layers/ScreenSet.h"

namespace hall {

void BusyIndicator::AddScreens(framework::ScreenSet& screens) {
  // The callback runs Show to catch up with sources that became busy before the screen was there.
  screens.Add("Common/VornLayerLoadingInGame", framework::Hidden, m_LayerLoadingInGame,
              [this](framework::ZarnBaseDialog&) { Show(); });
}

void BusyIndicator::Watch(engine::Event<bool>& onBusy) {
  onBusy.Add(this, [this, source = &onBusy](bool isBusy) { Set(source, isBusy); });
}

void BusyIndicator::Set(const void* source, bool isBusy) {
  if (isBusy) {
    m_Sources.insert(source);
  } else {
    // A source that reports busy twice is held once, so one false removes it.
    m_Sources.erase(source);
  }
  Show();
}

void BusyIndicator::Show() const {
  if (!m_LayerLoadingInGame) return;
  m_Sources.empty() ? m_LayerLoadingInGame->DialogHide() : m_LayerLoadingInGame->DialogShow();
}

}  // namespace hall
