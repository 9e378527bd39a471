#include "tutorial/steps/MatchStep.h"

#include <stdexcept>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "tutorial/offline/OfflineSession.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "engine/reflect/Describe.h"

namespace tutorial {

REGISTER_RECORD(ActorData);

battle::ActorRef ActorData::Find() const {
  if (ActorType == net::eActorType::Character && Uid == PlayerId) return battle::LocalCharacter();
  return battle::FindActor(Uid, ActorType);
}

engine::Routine MatchStep::DoStep(engine::Callback<> onComplete) {
  if (!Waits()) onComplete();
  co_await Play();
}

engine::Routine MatchStep::Play() {
  Do();
  co_return;
}

void MatchStep::Miss(const std::string& what) const {
  throw std::runtime_error(Place + ": there is no " + what);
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
