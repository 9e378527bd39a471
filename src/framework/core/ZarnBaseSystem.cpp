/*
 * Registers the configuration class of the services and gives them default routines that each wait
 * for one frame.
 */
#include "framework/core/ZarnBaseSystem.h"

#include "engine/reflect/Describe.h"

namespace framework {

REGISTER_CLASS(ZarnBaseConfig, "Zarn.Core.ZarnBaseConfig");

engine::Routine ZarnBaseSystem::PrevShutdown() {
  co_await engine::NextFrame();
}

engine::Routine ZarnBaseSystem::SysRestore() {
  m_IsAvailable = true;
  co_await engine::NextFrame();
}

}  // namespace framework
