#pragma once

#include "engine/core/Tracked.h"
#include "hall/Hall.h"

namespace hall {

// Joins a manager to its screens. Every class below this one that is registered with
// REGISTER_CLASS is part of the hall, so a new feature is one file under features/. Handlers that
// name the feature as their owner end with it and need not be removed.
class HallFeature : public engine::Tracked {
 public:
  // The hooks, in the order in which they first run. One that fails is logged and stops no other.

  // Before the lobby is joined: the place to start managers and to bind messages.
  virtual void Start() {}
  // The lobby has answered, so the account is in the user cache.
  virtual void AddScreens(framework::ScreenSet& /*screens*/) {}
  // The screens of all features exist.
  virtual void Connect() {}
  // Avatars and inventory are loaded. It comes again after each reconnect.
  virtual void OnLoaded(bool /*isReconnect*/) {}
  // The loading screen has gone.
  virtual void OnEnter() {}
  // The player may do as he likes: at once, or once the tour for newcomers is over.
  virtual void OnFree(bool /*hasSkippedTour*/) {}
  virtual void OnUpdate() {}
  // The hall is being left; the screens still exist.
  virtual void Stop() {}

 protected:
  Hall& GetHall() const { return *m_Hall; }

 private:
  friend struct Hall;
  Hall* m_Hall = nullptr;
};

}  // namespace hall
