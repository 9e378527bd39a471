#include "framework/log/ZarnLogSystem.h"

#include <stdexcept>

#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnReflectionHelpers.h"

namespace framework {

REGISTER_CLASS(ZarnLogSystem, "Zarn.Core.Log.ZarnLogSystem");

void ZarnLogSystem::Init(engine::Shared<ZarnBaseConfig> config) {
  ZarnBaseSystem::Init(config);
  m_SystemName = "ZarnLogSystem";
  const engine::Shared<ZarnLogConfig> settings = config.As<ZarnLogConfig>();
  if (!settings) return;
  ZarnLogger& hub = ZarnLogger::Current();
  hub.SetRecordsCallStacks(settings->IsIncludeCallStack);
  for (const std::string& name : settings->LogModeList) {
    const engine::Class* type = ZarnReflectionHelpers::GetTypeFromAssembly(name, "");
    if (type == nullptr || type->IsA<engine::Asset>()) continue;
    if (type->IsA<engine::Component>()) {
      GetObject().AddComponent(*type);
      continue;
    }
    std::shared_ptr<ZarnILogger> logger = type->Create<ZarnILogger>();
    if (!logger) throw std::runtime_error(name + " is not a logger");
    logger->Init(*settings);
    hub.AddLogger(std::move(logger), false);
  }
  hub.SetChannelColor(settings->ChannelColorConfigList);
}

void ZarnLogSystem::Shutdown() {
  ZarnLogger::Current().LogClear();
  m_IsInit = false;
}

}  // namespace framework
