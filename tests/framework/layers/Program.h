#pragma once

#include "../Services.h"
#include "framework/layers/ZarnDialogSystem.h"

namespace framework {

// An application with services. The content of these tests overrides the game's own.
struct Program {
  engine::Application Game{{.ContentFolders = {"tests/framework/layers/content", "content"}}};
  engine::Application::Scope Scope{Game};

  engine::Ref<ZarnFramework> Start(std::vector<std::string> services,
                                   const ZarnFrameConfig& settings = {}) {
    return StartServices(std::move(services), settings);
  }
  void Step(int frames) {
    while (frames-- > 0) Game.Step(0.02);
  }
  // Creates a screen by its path, which is relative to Prefab/Layer. None if it does not exist.
  template <class Screen>
  engine::Ref<Screen> CreateScreen(const std::string& path, bool isShown = true) {
    const auto dialogs = ZarnFramework::GetSystem<ZarnDialogSystem>();
    engine::Ref<Screen> screen;
    dialogs->CommandCreate("Prefab/Layer/" + path, false, isShown,
                           [&](auto dialog) { screen = dialog.template As<Screen>(); });
    for (int i = 0; i < 100 && !dialogs->IsFinishedAllLoading(); ++i) Step(1);
    return screen;
  }
};

}  // namespace framework
