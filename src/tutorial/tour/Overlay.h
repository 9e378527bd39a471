#pragma once

#include <memory>

#include "framework/layers/RequestScreen.h"

namespace tutorial {

// Shows a screen in front of the game's own screens, as long as this object exists. The screen is
// hidden even if the routine that owns this object is stopped.
//   const Overlay<ui::VornLayerNPCDialog> teacher("NPCDialog/VornLayerNPCDialog");
//   co_await teacher.HasCome();
//   if (teacher) teacher->Init();
template <class Screen>
class Overlay {
 public:
  explicit Overlay(std::string_view path, unsigned options = framework::Shown)
      : m_Arrival(std::make_shared<Arrival>()) {
    framework::RequestScreen<Screen>(path, options,
                                     [arrival = m_Arrival](engine::Ref<Screen> screen) {
                                       arrival->Dialog = screen;
                                       arrival->HasCome = true;
                                       if (arrival->IsOver) Hide(screen);
                                     });
  }
  Overlay(const Overlay&) = delete;
  Overlay& operator=(const Overlay&) = delete;
  ~Overlay() {
    m_Arrival->IsOver = true;
    Hide(m_Arrival->Dialog);
  }

  engine::Wait HasCome() const {
    return engine::Until([arrival = m_Arrival] { return arrival->HasCome; });
  }
  // False before the screen exists, and if it could not be created or was deleted.
  explicit operator bool() const { return bool(m_Arrival->Dialog); }
  Screen* operator->() const { return m_Arrival->Dialog.Get(); }

 private:
  struct Arrival {
    engine::Ref<Screen> Dialog;
    bool HasCome = false;
    bool IsOver = false;
  };

  static void Hide(const engine::Ref<Screen>& screen) {
    if (screen && screen->IsVisible()) screen->DialogHide();
  }

  std::shared_ptr<Arrival> m_Arrival;
};

}  // namespace tutorial
