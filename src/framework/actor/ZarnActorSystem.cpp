/*
 * Sets up and clears the map of actors by kind, along with the scene object that is created for
 * the system.
 */
#include "framework/actor/ZarnActorSystem.h"

#include "engine/reflect/Describe.h"

namespace framework {

REGISTER_CLASS(ZarnActorSystem, "Zarn.Core.Actor.ZarnActorSystem");

void ZarnActorSystem::Init(engine::Shared<ZarnBaseConfig>) {
  m_SystemName = "ZarnActorSystem";
  m_SystemObject = engine::Object::Create("ZarnActorSystem", &GetObject());
  m_IsInit = true;
}

void ZarnActorSystem::Shutdown() {
  m_IsInit = false;
  m_ActorDict.clear();
  // The reference is null if Init has not run.
  if (m_SystemObject) m_SystemObject->Destroy();
}

void ZarnActorSystem::ClearDict() {
  for (auto& [index, actors] : m_ActorDict) actors.clear();
}

}  // namespace framework
