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

// Makes a class of step known to the files of the states, by its own name. Needs Describe.h.
#define REGISTER_STEP(Step) REGISTER_CLASS(Step, "Zarn.Vorn.Tutorial.Step." #Step)

// In the files of the states the player goes by this id, whatever the account's is.
inline constexpr int32_t PlayerId = 1;

struct ActorData {
  net::eActorType ActorType = net::eActorType::Character;
  int32_t Uid = PlayerId;
  FIELDS(ActorType, Uid)

  // None for one who is not there.
  engine::Ref<battle::VornActorBase> Find() const;
};

// The match that the steps play in. The controller sets it for the time of the tutorial.
struct TutorialMatch {
  engine::Ref<OfflineSession> Session;
};

// A step of the tutorial's match. Where it asks for something that is not there, it ends with one
// line in the log, and the next step starts.
class MatchStep : public VornBaseTutorialStep {
 public:
  engine::Routine DoStep(engine::Callback<> onComplete) final;

 protected:
  // A step that takes no time overrides the first, any other the second.
  virtual void Do() {}
  virtual engine::Routine Play();
  // False lets the next step start at once, beside this one.
  virtual bool Waits() const { return true; }

  // Logs the line and ends the step.
  [[noreturn]] void Miss(const std::string& what) const;
  // Logs the line alone, for a step that has other entries to go on with.
  void Report(const std::string& what) const;
  // For what may be on its way, asked every frame: true once it has been absent for too long.
  bool IsOverdue(bool isThere);
  // A character that is not there is reported; a monster may have fallen and gone.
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
