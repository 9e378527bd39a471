#pragma once

#include "../Services.h"

namespace framework {

// An application with services, whose content is that of these tests over the game's own.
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
};

}  // namespace framework
