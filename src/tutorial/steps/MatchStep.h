#pragma once

#include <optional>

#include "framework/events/ZarnDomainEventSystem.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "tutorial/flow/TutorialEvents.h"
#include "tutorial/flow/VornBaseTutorialStep.h"

namespace battle {
class VornActorBase;
class VornActorCharacter;
}  // namespace battle

namespace tutorial {

class OfflineSession;

// Makes a class of step available to the state files by its name. Needs Describe.h.
#define REGISTER_STEP(Step) REGISTER_CLASS(Step, "Zarn.Vorn.Tutorial.Step." #Step)

// The id of the player in the state files, whatever the account's id is.
inline constexpr int32_t PlayerId = 1;

struct ActorData {
  net::eActorType ActorType = net::eActorType::Character;
  int32_t Uid = PlayerId;
  FIELDS(ActorType, Uid)

  // None if there is no such actor.
  engine::Ref<battle::VornActorBase> Find() const;
};

// The match that the steps control. The controller sets it during the tutorial.
struct TutorialMatch {
  engine::Ref<OfflineSession> Session;
};

// Base of the steps in the tutorial's match. If a step refers to something that does not exist, it
// logs one line and ends, and the next step starts.
class MatchStep : public VornBaseTutorialStep {
 public:
  engine::Routine DoStep(engine::Callback<> onComplete) final;

 protected:
  // Override Do for a step that takes no time, and Play for all others.
  virtual void Do() {}
  virtual engine::Routine Play();
  // Return false to start the next step at once, in parallel to this one.
  virtual bool Waits() const { return true; }

  // Logs the message and ends the step.
  [[noreturn]] void Miss(const std::string& what) const;
  // Only logs the message, for a step that can continue with its other entries.
  void Report(const std::string& what) const;
  // For something that may appear later. Call it in every frame; it is true when the thing has been
  // missing for too long.
  bool IsOverdue(bool isThere);
  // A missing character is logged. A missing monster is not, because it may have been defeated.
  engine::Ref<battle::VornActorBase> FindOrReport(const ActorData& actor) const;
  // Paths start below "Prefab/Layer/".
  framework::ZarnBaseDialog& AnyScreen(const std::string& path) const;
  template <class Wanted>
  Wanted& Screen(const std::string& path) const {
    return dynamic_cast<Wanted&>(AnyScreen(path));
  }
  engine::Object& Element(const std::string& screen, const std::string& path) const;
  battle::VornActorCharacter& Character(int32_t userId) const;
  OfflineSession& Session() const;
  template <class Event>
  static void Raise(const Event& event) {
    framework::ZarnDomainEventSystem::Raise(event);
  }

 private:
  std::string Complaint(const std::string& what) const { return Place + ": there is no " + what; }

  std::optional<double> m_AbsentSince;
};

}  // namespace tutorial
