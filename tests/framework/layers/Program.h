#pragma once

#include "framework/core/ZarnFramework.h"

namespace framework {

// An application with services, whose content is that of these tests over the game's own.
struct Program {
  engine::Application Game{{.ContentFolders = {"tests/framework/layers/content", "content"}}};
  engine::Application::Scope Scope{Game};

  engine::Ref<ZarnFramework> Start(std::vector<std::string> services,
                                   ZarnFrameConfig settings = {}) {
    const engine::Ref<engine::Object> object = engine::Object::Create("Framework");
    object->SetActive(false);
    const engine::Ref<ZarnFramework> framework = object->AddComponent<ZarnFramework>();
    framework->FrameConfig = settings;
    framework->m_SystemNameList = std::move(services);
    object->SetActive(true);
    return framework;
  }
  void Step(int frames) {
    while (frames-- > 0) Game.Step(0.02);
  }
};

}  // namespace framework
