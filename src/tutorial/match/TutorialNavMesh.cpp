/*
 * Opens and closes ways on the tutorial's map. While TutorialNavMesh is enabled, it receives
 * events with lists of ids and switches the obstacles below it to match.
 */
#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "framework/events/ZarnDomainEventSystem.h"
#include "tutorial/flow/TutorialEvents.h"

namespace tutorial {
namespace {

using framework::ZarnDomainEventSystem;

// Blocks the way while its object is active.
class TutorialObstacle : public engine::Component {
 public:
  // Obstacles with the same id are switched together.
  int32_t Id = 0;
  FIELDS(Id)
};
REGISTER_CLASS(TutorialObstacle, "Zarn.Vorn.Tutorial.TutorialObstacle");

// Activates exactly those obstacles below it that a tutorial step names.
class TutorialNavMesh : public engine::Component,
                        public framework::ZarnIDomainEventHandler<EnableObstacleEvent> {
 public:
  using DomainEvents = framework::DomainEventList<EnableObstacleEvent>;

  // The registration follows the enabled state, so an event raised while the component is disabled
  // has no effect on the obstacles.
  void OnEnable() override { ZarnDomainEventSystem::RegisterDomainEventHandler(this); }
  void OnDisable() override { ZarnDomainEventSystem::UnregisterDomainEventHandler(this); }
  void Handle(const EnableObstacleEvent& event) override {
    // The argument includes inactive objects. Without it, an obstacle that was switched off could
    // not be found and switched on again.
    for (const auto& obstacle : GetObject().GetComponentsInChildren<TutorialObstacle>(true)) {
      // The ids 2 and 3 activate those two obstacles and switch off obstacle 1. An empty list
      // switches off all of them.
      obstacle->GetObject().SetActive(std::ranges::count(event.ObstacleIdArray, obstacle->Id) > 0);
    }
  }
};
REGISTER_CLASS(TutorialNavMesh, "Zarn.Vorn.Tutorial.TutorialNavMesh");

}  // namespace
}  // namespace tutorial
