#pragma once

#include <string>

#include "../engine/content/ContentTest.h"
#include "../framework/Services.h"
#include "data/localize/LocalizeSystem.h"

namespace boot {

// An application with the services for tables and texts. The tests write the tables themselves.
class BootTest : public engine::ContentTest {
 protected:
  BootTest() {
    framework::StartServices({"Zarn.Core.Resource.ZarnResourceSystem",
                              "Zarn.Core.Database.DatabaseSystem",
                              "Zarn.Vorn.Localize.LocalizeSystem"});
  }
  template <class T>
  void Load(const std::string& json) {
    const auto database = framework::ZarnFramework::GetSystem<data::DatabaseSystem>();
    const auto reading = database->StartRoutine(database->ReadMasterDataFromString<T>(json));
    WaitFor([&] { return !reading.IsRunning(); });
  }
};

}  // namespace boot
