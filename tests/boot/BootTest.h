#pragma once

#include <chrono>
#include <string>
#include <thread>

#include "../engine/content/ContentTest.h"
#include "boot/localize/LocalizeSystem.h"
#include "framework/core/ZarnFramework.h"

namespace boot {

// An application with the services of master data and texts, whose tables tests write themselves.
class BootTest : public engine::ContentTest {
 protected:
  BootTest() {
    engine::Ref<engine::Object> object = engine::Object::Create("Framework");
    object->SetActive(false);
    object->AddComponent<framework::ZarnFramework>()->m_SystemNameList = {
        "Zarn.Core.Resource.ZarnResourceSystem", "Zarn.Core.Database.DatabaseSystem",
        "Zarn.Vorn.Localize.LocalizeSystem"};
    object->SetActive(true);
  }
  template <class T>
  void Load(const std::string& json) {
    const auto database = framework::ZarnFramework::GetSystem<DatabaseSystem>();
    const auto reading = database->StartRoutine(database->ReadMasterDataFromString<T>(json));
    for (int i = 0; i < 10'000 && reading.IsRunning(); ++i) {
      m_Application.Step(0.001);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
  }
};

}  // namespace boot
