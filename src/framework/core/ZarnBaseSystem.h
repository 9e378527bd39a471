#pragma once

#include <string>

#include "engine/content/Asset.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace framework {

// The configuration of a service: a data asset below "Config/".
class ZarnBaseConfig : public engine::Asset {
 public:
  std::string SystemFullName;
  bool IsNull = false;
  FIELDS(SystemFullName, IsNull)
};

// A service: one component of the application object that lives as long as the program.
class ZarnBaseSystem : public engine::Component {
 public:
  // Gets the configuration of the service, or none. All services exist at this time.
  virtual void Init(engine::Shared<ZarnBaseConfig> config) { m_IsInit = true; }
  virtual void Shutdown() { m_IsInit = false; }
  // Completes before the program quits.
  virtual engine::Routine PrevShutdown();
  virtual engine::Routine SysRestore();
  virtual void SysRelease() { m_IsAvailable = false; }

  bool IsInit() const { return m_IsInit; }
  bool IsAvailable() const { return m_IsAvailable; }

 protected:
  std::string m_SystemName = "BaseSystem";
  bool m_IsInit = false;
  bool m_IsAvailable = false;
};

}  // namespace framework
