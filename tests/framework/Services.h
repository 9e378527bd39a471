/*
 * Adds the framework component to an object that is switched off, so that the settings and the
 * list of names are in place before switching the object on lets the framework start with them.
 */
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/core/Object.h"
#include "framework/core/ZarnFramework.h"

namespace framework {

// Starts the framework with these services.
inline engine::Ref<ZarnFramework> StartServices(std::vector<std::string> names,
                                                const ZarnFrameConfig& settings = {}) {
  const engine::Ref<engine::Object> object = engine::Object::Create("Framework");
  object->SetActive(false);
  const engine::Ref<ZarnFramework> framework = object->AddComponent<ZarnFramework>();
  framework->FrameConfig = settings;
  framework->m_SystemNameList = std::move(names);
  object->SetActive(true);
  return framework;
}

}  // namespace framework
