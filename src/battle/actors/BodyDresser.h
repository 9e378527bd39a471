#pragma once

#include <functional>

#include "battle/actors/AppearanceEditor.h"
#include "battle/actors/BattleTypes.h"
#include "net/protocol/appearance/UserAppearance.h"

namespace battle {

// What is wanted of a body.
struct ActorLoad {
  // Becomes the actor's uid, and names its order: a later one with the same number replaces it.
  int32_t Group = 0;
  uint8_t GenderId = 1;
  Shared<net::UserAppearance> Appearance;
  bool IsHideWeapon = false;
  bool IsHideCart = false;
  ActorRef ReuseBase;                      // is dressed anew, instead of a body from the pool
  std::function<void(ActorRef)> OnLoaded;  // Runs at once, before any part is there.
  std::function<void(ActorRef)> OnBaked;   // Runs when its parts are merged; never on the server.
};

// Gives actors their look. VornActorSystem has one wherever there is a screen.
class BodyDresser {
 public:
  // An actor has left its pool and has its ids: it gets its sound source, its holders and whatever
  // listens to it, and a monster its whole body.
  virtual void Prepare(VornActorBase& actor, const Shared<data::VornActorBaseObject>& asset) = 0;
  // Takes off what a reused actor wears.
  virtual void Strip(VornActorBase& actor) = 0;
  // Dresses a character in the coming frames. The order has an appearance record of its own.
  virtual void Dress(VornActorBase& actor, const Shared<data::VornActorBaseObject>& asset,
                     ActorLoad order) = 0;
  // The actor is about to go back to its pool: its order is dropped and its parts are returned.
  virtual void Release(VornActorBase& actor) = 0;
  virtual AppearanceEditor& Editor() = 0;

  virtual bool IsLoading() const = 0;
  virtual void ResetActorLoadRoutine() = 0;
  virtual void UpdateQualityLevel() = 0;

 protected:
  ~BodyDresser() = default;
};

}  // namespace battle
