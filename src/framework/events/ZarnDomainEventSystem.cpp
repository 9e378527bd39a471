/*
 * Clears the handlers of all event types through functions that each type adds on first use.
 */
#include "framework/events/ZarnDomainEventSystem.h"

namespace framework {

std::vector<std::function<void()>>& ZarnDomainEventSystem::Emptied() {
  return engine::Local<std::vector<std::function<void()>>>();
}

void ZarnDomainEventSystem::RemoveAllHandlers() {
  for (const auto& empty : Emptied()) empty();
}

}  // namespace framework
