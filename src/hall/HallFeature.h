#pragma once

#include "engine/core/Tracked.h"
#include "hall/Hall.h"

namespace hall {

// Connects a manager to its screens. Every class that derives from this one and is registered with
// REGISTER_CLASS becomes part of the hall, so a new feature is one file in features/. Handlers
// whose owner is the feature end with it and need not be removed.
class HallFeature : public engine::Tracked {
 public:
  // The hooks, in the order in which they are first called. An exception in one is logged, and the
  // others still run.

  // Called before the lobby is joined. Start managers and bind messages here.
  virtual void Start() {}
  // Called after the lobby's answer, so the account is in the user cache.
  virtual void AddScreens(framework::ScreenSet& /*screens*/) {}
  // Called when the screens of all features exist.
  virtual void Connect() {}
  // Called when avatars and inventory are loaded, and again after each reconnect.
  virtual void OnLoaded(bool /*isReconnect*/) {}
  // Called when the loading screen has closed.
  virtual void OnEnter() {}
  // Called when the player can move freely: at once, or after the tour for new players.
  virtual void OnFree(bool /*hasSkippedTour*/) {}
  virtual void OnUpdate() {}
  // Called when the player leaves the hall. The screens still exist.
  virtual void Stop() {}

 protected:
  Hall& GetHall() const { return *m_Hall; }

 private:
  friend struct Hall;
  Hall* m_Hall = nullptr;
};

}  // namespace hall
