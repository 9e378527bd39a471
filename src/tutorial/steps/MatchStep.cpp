/*
 * Runs a tutorial step and gives it its lookups in the match. DoStep drives Play, whose default
 * just calls Do, so a derived step overrides one of the two. The lookups for screens, elements,
 * characters and the session throw through Miss when they find nothing, which ends Play.
 * FindOrReport instead logs a missing character and returns an empty reference.
 */
#include "tutorial/steps/MatchStep.h"

#include <stdexcept>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "tutorial/offline/OfflineSession.h"

namespace tutorial {

REGISTER_RECORD(ActorData);

namespace {

// Bodies and loot take several frames to appear. If they take longer than this, they are missing.
constexpr double SecondsToAppear = 10;

}  // namespace

battle::ActorRef ActorData::Find() const {
  // PlayerId is special for characters only; a monster with Uid 1 is looked up like any other
  // actor.
  if (ActorType == net::eActorType::Character && Uid == PlayerId) return battle::LocalCharacter();
  return battle::FindActor(Uid, ActorType);
}

engine::Routine MatchStep::DoStep(engine::Callback<> onComplete) {
  // Runs before Play, so the next step is released even if this one fails later.
  if (!Waits()) onComplete();
  co_await Play();
}

engine::Routine MatchStep::Play() {
  Do();
  co_return;
}

void MatchStep::Miss(const std::string& what) const {
  throw std::runtime_error(Complaint(what));
}

void MatchStep::Report(const std::string& what) const {
  engine::LogError(Complaint(what));
}

bool MatchStep::IsOverdue(bool isThere) {
  const double now = engine::Time::Now();
  // The first call also starts the clock, so it returns false. A thing last seen at second 20 is
  // overdue once the time passes 30.
  if (isThere || !m_AbsentSince) m_AbsentSince = now;
  return now - *m_AbsentSince > SecondsToAppear;
}

battle::ActorRef MatchStep::FindOrReport(const ActorData& actor) const {
  const battle::ActorRef found = actor.Find();
  if (!found && actor.ActorType == net::eActorType::Character) {
    Report("character " + std::to_string(actor.Uid));
  }
  return found;
}

framework::ZarnBaseDialog& MatchStep::AnyScreen(const std::string& path) const {
  const auto screen =
      framework::ZarnFramework::GetSystem<framework::ZarnDialogSystem>()->FindTypeFirst(
          "Prefab/Layer/" + path);
  if (!screen) Miss("screen " + path);
  return *screen;
}

engine::Object& MatchStep::Element(const std::string& screen, const std::string& path) const {
  const auto element = AnyScreen(screen).GetObject().Find(path);
  if (!element) Miss("element " + path + " in " + screen);
  return *element;
}

battle::VornActorCharacter& MatchStep::Character(int32_t userId) const {
  // ActorType keeps its default, Character.
  const battle::ActorRef actor = ActorData{.Uid = userId}.Find();
  if (!actor) Miss("character " + std::to_string(userId));
  return *actor->AsCharacter();
}

OfflineSession& MatchStep::Session() const {
  const auto session = engine::Local<TutorialMatch>().Session;
  if (!session) Miss("match");
  return *session;
}

}  // namespace tutorial
