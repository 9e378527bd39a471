#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Tracked.h"
#include "framework/layers/RequestScreen.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace framework {

// The screens of one controller. It creates them in the order in which they were added, reports the
// progress, and deletes them at the end. Paths start below "Prefab/Layer/". A screen that exists
// already is reused.
//   screens.Add("Common/VornLayerPopup", Hidden, m_Popup);
//   screens.Add("Minimap/VornLayerMinimap", Shown, m_Map, &MapHud::BindMinimap);
//   co_await screens.UntilReady();
// If a screen cannot be created, that is logged, its slot stays none and its binding is not called.
// Slots and owners must live as long as the set, or until DeleteAll.
class ScreenSet : public engine::Tracked {
 public:
  // Raised after each screen, even if it could not be created.
  engine::Event<> OnProgress;

  // Stores the screen in a slot, and then calls the optional binding with it.
  template <class Screen>
  void Add(std::string_view path, unsigned options, engine::Ref<Screen>& slot,
           std::type_identity_t<std::function<void(Screen&)>> bind = {}) {
    Create(path, options, [&slot, bind = std::move(bind)](ZarnBaseDialog& dialog) {
      slot = &dynamic_cast<Screen&>(dialog);
      if (bind) bind(*slot);
    });
  }
  // Passes the screen to a function of its owner.
  template <class Owner, class Screen>
  void Add(std::string_view path, unsigned options, std::type_identity_t<Owner>& owner,
           void (Owner::*bind)(Screen&)) {
    Create(path, options, [&owner, bind](ZarnBaseDialog& dialog) {
      (owner.*bind)(dynamic_cast<Screen&>(dialog));
    });
  }

  int Count() const { return m_Count; }
  // Returns 0 to 1; 1 for an empty set.
  float Progress() const { return m_Count ? float(m_CreatedCount) / float(m_Count) : 1; }
  bool IsReady() const { return m_CreatedCount == m_Count; }
  // Also waits for the screens that bindings add.
  engine::Wait UntilReady() const;

  // Whether a screen is open that was added as Covering or Blocking.
  bool IsCovered() const { return IsAnyOpen(Covering); }
  bool IsBlocked() const { return IsAnyOpen(Blocking); }
  // The covering screen that was opened last; none if none is open.
  engine::Ref<ZarnBaseDialog> Latest() const;
  // Hides all covering screens that are visible, except this one.
  void HideCovering(const ZarnBaseDialog* exception = nullptr);

  // From now on, TellFollowers calls the handler with true once the screen has opened, and with
  // false once it has been closed, hidden from outside or deleted.
  void Follow(ZarnBaseDialog& screen, engine::Callback<bool> onOpen);
  // Call it once per frame. It reports opened screens before closed ones, so that a new screen can
  // take over something from the old one without a gap.
  void TellFollowers();
  // Deletes all screens that do not stay, including those that are still being created.
  void DeleteAll();

 private:
  struct Entry {
    engine::Ref<ZarnBaseDialog> Dialog;
    unsigned Options;
    int OpenedAt = 0;  // increases with each screen that opens; 0 while it is closed
  };
  struct Follower {
    engine::Ref<ZarnBaseDialog> Dialog;
    engine::Callback<bool> OnOpen;
    bool IsOpen = false;
  };

  // Whether a screen with all these options is open.
  bool IsAnyOpen(unsigned options) const;
  void Create(std::string_view path, unsigned options, std::function<void(ZarnBaseDialog&)> bind);

  std::vector<Entry> m_Screens;
  std::vector<Follower> m_Followers;
  int m_OpenedCount = 0;
  int m_Count = 0;
  int m_CreatedCount = 0;
  int m_Generation = 0;  // Counts the calls of DeleteAll, to recognise screens that come too late.
};

}  // namespace framework
