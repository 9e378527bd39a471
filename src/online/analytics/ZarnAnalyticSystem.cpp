/*
 * Creates the analytics modules that the configuration names and picks the tracker settings of the
 * current build mode. Init creates, initialises and stores each module in list order before the
 * base system starts.
 */
#include "online/analytics/ZarnAnalyticSystem.h"

#include <array>
#include <stdexcept>
#include <utility>

#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/core/ZarnReflectionHelpers.h"

namespace online {

REGISTER_CLASS(ZarnAnalyticConfig, "Zarn.Core.Analytic.ZarnAnalyticConfig");
REGISTER_CLASS(ZarnAnalyticSystem, "Zarn.Core.Analytic.ZarnAnalyticSystem");

namespace {

// Selects the value for the current build mode. The values are in the order of ZarnBuildMode.
template <class T>
T& OfBuildMode(const std::array<T*, 6>& values) {
  // A mode outside 0 to 5 makes at() throw instead of reading past the array.
  return *values.at(std::size_t(framework::ZarnFrameWorkStatic::Current().ModeBuild));
}

}  // namespace

int32_t& ZarnAnalyticConfig::TrackerAppId() {
  // The order must follow ZarnBuildMode and not the declarations in the class: index 0 is
  // production, index 1 staging.
  return OfBuildMode<int32_t>({&TrackerAppIdProduction, &TrackerAppIdStaging, &TrackerAppIdDev,
                               &TrackerAppIdDesign, &TrackerAppIdQa, &TrackerAppIdOfficialDev});
}

std::string& ZarnAnalyticConfig::TrackerUrl() {
  return OfBuildMode<std::string>({&TrackerUrlProduction, &TrackerUrlStaging, &TrackerUrlDev,
                                   &TrackerUrlDesign, &TrackerUrlQa, &TrackerUrlOfficialDev});
}

void ZarnAnalyticSystem::Init(engine::Shared<framework::ZarnBaseConfig> config) {
  m_SystemName = "ZarnAnalyticSystem";
  // With a configuration of another class no module is created, but the base Init still runs.
  if (const auto known = config.As<ZarnAnalyticConfig>()) {
    for (const std::string& name : known->ConfigAnalyticModuleList) {
      const auto* type = framework::ZarnReflectionHelpers::GetTypeFromAssembly(name, "");
      auto module = type ? type->Create<ZarnBaseAnalyticModule>() : nullptr;
      // One unknown name ends Init, although the modules listed before it are already initialised.
      if (!module) throw std::runtime_error("there is no analytics module " + name);
      module->Initialise(known);
      m_AnalyticModule.push_back(std::move(module));
    }
  }
  ZarnBaseSystem::Init(config);
}

}  // namespace online
