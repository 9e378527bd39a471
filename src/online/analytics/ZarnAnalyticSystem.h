#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Tracked.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "framework/core/ZarnBaseSystem.h"

namespace online {

// Each build mode has a tracker of its own.
class ZarnAnalyticConfig : public framework::ZarnBaseConfig {
 public:
  int32_t TrackerAppIdDev = 0;
  int32_t TrackerAppIdOfficialDev = 0;
  int32_t TrackerAppIdQa = 0;
  int32_t TrackerAppIdDesign = 0;
  int32_t TrackerAppIdStaging = 0;
  int32_t TrackerAppIdProduction = 0;
  std::string TrackerUrlDev;
  std::string TrackerUrlOfficialDev;
  std::string TrackerUrlQa;
  std::string TrackerUrlDesign;
  std::string TrackerUrlStaging;
  std::string TrackerUrlProduction;
  int32_t AttributionAppId = 0;
  std::string AttributionDevKey;                      // never shown or logged
  std::vector<std::string> ConfigAnalyticModuleList;  // full class names, in order of creation
  FIELDS(BASE(ZarnBaseConfig), TrackerAppIdDev, TrackerAppIdOfficialDev, TrackerAppIdQa,
         TrackerAppIdDesign, TrackerAppIdStaging, TrackerAppIdProduction, TrackerUrlDev,
         TrackerUrlOfficialDev, TrackerUrlQa, TrackerUrlDesign, TrackerUrlStaging,
         TrackerUrlProduction, AttributionAppId, AttributionDevKey, ConfigAnalyticModuleList)

  // These return the settings of the current build mode.
  int32_t& TrackerAppId();
  std::string& TrackerUrl();
};

class ZarnBaseAnalyticModule : public engine::Tracked {
 public:
  virtual void Initialise(engine::Shared<ZarnAnalyticConfig> config) = 0;
};

// Starts the modules that its configuration lists. The game's own events do not pass through here:
// see VornGameAnalytics.
class ZarnAnalyticSystem : public framework::ZarnBaseSystem {
 public:
  // Returns the module of exactly this class, or none if it is not configured.
  template <class T>
  T* GetAnalyticModule() const {
    return static_cast<T*>(framework::FindOfClass(m_AnalyticModule, typeid(T)));
  }
  void Init(engine::Shared<framework::ZarnBaseConfig> config) override;

 private:
  std::vector<std::unique_ptr<ZarnBaseAnalyticModule>> m_AnalyticModule;
};

}  // namespace online
