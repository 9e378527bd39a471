/*
 * Builds the modules that the configuration names and passes frame, focus and shutdown calls on to
 * them. Init adds one component for each module class, publishes the addresses and then
 * initializes the modules. From then on the calls go through ForEachModule, until Shutdown empties
 * the list.
 */
#include "net/transport/ZarnNetworkSystem.h"

#include <algorithm>

#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnReflectionHelpers.h"
#include "net/transport/ZarnUdpRakNetConstant.h"

namespace net {

REGISTER_CLASS(ZarnNetworkSystem, "Zarn.Core.Network.ZarnNetworkSystem");

void ZarnNetworkSystem::Init(engine::Shared<framework::ZarnBaseConfig> baseConfig) {
  Shared<ZarnNetworkConfig> config = baseConfig.As<ZarnNetworkConfig>();
  if (!config) {
    engine::LogError("There is no network configuration");
    // The lists of a new configuration are empty, so the service then runs without modules.
    config = engine::New<ZarnNetworkConfig>();
  }
  for (const ZarnNetworkInformation& entry : config->NetworkList()) {
    const engine::Class* type =
        framework::ZarnReflectionHelpers::GetTypeFromAssembly(entry.Name, "Zarn.Vorn");
    if (type == nullptr || !type->IsA<ZarnBaseNetModule>()) {
      engine::LogError("There is no network module \"" + entry.Name + "\"; the channel \"" +
                       entry.Description + "\" is not served");
      // The entry stays in the configuration's list, so the channel numbers of the others do not
      // shift.
      continue;
    }
    // One module serves all of its channels.
    const bool isThere = std::any_of(m_Modules.begin(), m_Modules.end(), [&](const auto& module) {
      return module->GetClass() == type;
    });
    if (!isThere) m_Modules.push_back(GetObject().AddComponent(*type).As<ZarnBaseNetModule>());
  }
  // Set before the modules are initialized, so that they can already read it.
  ZarnUdpRakNetConstant::NetworkAddress() = config->NetworkList().Clone();
  for (const auto& module : m_Modules) module->Init(config);
  m_IsInit = true;
}

void ZarnNetworkSystem::Shutdown() {
  m_IsInit = false;
  ForEachModule([](ZarnBaseNetModule& module) { module.Shutdown(); });
  m_Modules.clear();
}

void ZarnNetworkSystem::OnUpdate() {
  ForEachModule([](ZarnBaseNetModule& module) { module.UpdateModule(); });
}

void ZarnNetworkSystem::OnFocus(bool hasFocus) {
  ForEachModule([=](ZarnBaseNetModule& module) { module.ApplicationFocus(hasFocus); });
}

template <class Step>
void ZarnNetworkSystem::ForEachModule(Step step) {
  // A message's handler may shut this service down, so the loop uses an index.
  for (std::size_t i = 0; i < m_Modules.size(); ++i) {
    // A copy of the reference, because the step may clear m_Modules while it runs.
    const engine::Ref<ZarnBaseNetModule> module = m_Modules[i];
    if (module) engine::Guard([&] { step(*module); });
  }
}

}  // namespace net
