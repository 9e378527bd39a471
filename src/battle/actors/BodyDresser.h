#pragma once

#include <functional>

#include "battle/actors/AppearanceEditor.h"
#include "battle/actors/BattleTypes.h"
#include "net/protocol/appearance/UserAppearance.h"

namespace battle {

// How an actor is to be created and dressed.
struct ActorLoad {
  // Becomes the actor's uid. A later request with the same number replaces this one.
  int32_t Group = 0;
  uint8_t GenderId = 1;
  Shared<net::UserAppearance> Appearance;
  bool IsHideWeapon = false;
  bool IsHideCart = false;
  ActorRef ReuseBase;  // this body is dressed again, instead of taking one from the pool
  std::function<void(ActorRef)> OnLoaded;  // runs at once, before the body has any parts
  // Runs when the body's parts are merged; never on the server.
  std::function<void(ActorRef)> OnBaked;
};

// Gives actors their look. VornActorSystem has a dresser in every program that draws.
class BodyDresser {
 public:
  // Call it when an actor has left its pool and has its ids. The actor gets its sound source, its
  // holders and the handlers of the presentation. A monster also gets its whole body.
  virtual void Prepare(VornActorBase& actor, const Shared<data::VornActorBaseObject>& asset) = 0;
  // Removes everything that a reused actor wears.
  virtual void Strip(VornActorBase& actor) = 0;
  // Dresses a character over the coming frames. The order must have its own appearance record.
  virtual void Dress(VornActorBase& actor, const Shared<data::VornActorBaseObject>& asset,
                     ActorLoad order) = 0;
  // Call it before the actor returns to its pool. Cancels unfinished dressing and returns the
  // parts.
  virtual void Release(VornActorBase& actor) = 0;
  virtual AppearanceEditor& Editor() = 0;

  virtual bool IsLoading() const = 0;
  virtual void ResetActorLoadRoutine() = 0;
  virtual void UpdateQualityLevel() = 0;

 protected:
  ~BodyDresser() = default;
};

}  // namespace battle
