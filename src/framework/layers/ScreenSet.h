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

// The screens of one controller. It creates them in the order of adding, counts them for the
// loading bar and deletes them at the end. Paths start below "Prefab/Layer/", and a screen that
// exists already is reused.
//
//   screens.Add("Common/VornLayerPopup", Hidden, m_Popup);
//   screens.Add("Minimap/VornLayerMinimap", Shown, m_Map, &MapHud::BindMinimap);
//   co_await screens.UntilReady();
//
// A screen that cannot be created costs a log line: its slot stays none and its binding is not
// called. Slots and owners must live as long as the set, or until DeleteAll.
class ScreenSet : public engine::Tracked {
 public:
  // Raised after each screen, also after one that could not be created.
  engine::Event<> OnProgress;

  // Keeps the screen in a slot, then calls the binding, if any, with it as Screen&.
  template <class Screen>
  void Add(std::string_view path, unsigned options, engine::Ref<Screen>& slot,
           std::type_identity_t<std::function<void(Screen&)>> bind = {}) {
    Create(path, options, [&slot, bind = std::move(bind)](ZarnBaseDialog& dialog) {
      slot = &dynamic_cast<Screen&>(dialog);
      if (bind) bind(*slot);
    });
  }
  // Hands the screen to an operation of its owner.
  template <class Owner, class Screen>
  void Add(std::string_view path, unsigned options, std::type_identity_t<Owner>& owner,
           void (Owner::*bind)(Screen&)) {
    Create(path, options, [&owner, bind](ZarnBaseDialog& dialog) {
      (owner.*bind)(dynamic_cast<Screen&>(dialog));
    });
  }

  int Count() const { return m_Count; }
  int CreatedCount() const { return m_CreatedCount; }
  // Returns 0 to 1; 1 for an empty set.
  float Progress() const { return m_Count ? float(m_CreatedCount) / float(m_Count) : 1; }
  bool IsReady() const { return m_CreatedCount == m_Count; }
  // Also waits for the screens that bindings add.
  engine::Wait UntilReady() const;

  bool IsBlocked() const { return IsAnyOpen(Blocking); }
  // Whether a full screen is open, a blocking one or another.
  bool IsCovered() const { return IsAnyOpen(Blocking | Covering); }
  // The full screen that has opened last; none where none is open.
  engine::Ref<ZarnBaseDialog> Latest() const;
  // Hides the blocking screens that are visible.
  void HideBlocking();

  // From now on, TellFollowers calls the handler with true once the screen has opened, and with
  // false once it has been closed, hidden from outside or deleted.
  void Follow(ZarnBaseDialog& screen, engine::Callback<bool> onOpen);
  // Call it once per frame. It tells of screens that have opened before those that have closed, so
  // what one of them takes over from the other goes on without a break.
  void TellFollowers();
  // Deletes the screens that do not stay, including those that are still on their way.
  void DeleteAll();

 private:
  struct Entry {
    engine::Ref<ZarnBaseDialog> Dialog;
    unsigned Options;
    int OpenedAt = 0;  // When it has opened, as a place in the order; 0 while it is closed.
  };
  struct Follower {
    engine::Ref<ZarnBaseDialog> Dialog;
    engine::Callback<bool> OnOpen;
    bool IsOpen = false;
  };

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
