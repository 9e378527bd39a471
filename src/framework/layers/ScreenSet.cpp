/*
 * Requests screens, keeps those that arrive, and watches which are open. Create counts each
 * request at once and its answer later, and the set is ready when both counts agree. TellFollowers
 * must run regularly, since it alone updates the opening order that Latest reads. DeleteAll starts
 * a new generation, by which late answers are recognised.
 */
#include "framework/layers/ScreenSet.h"

#include <algorithm>
#include <utility>

#include "engine/core/Guard.h"
#include "engine/core/Log.h"

namespace framework {

namespace {

bool IsOpen(const engine::Ref<ZarnBaseDialog>& dialog) {
  return dialog && dialog->ID() != 0 && dialog->IsVisible();
}

void Delete(const engine::Ref<ZarnBaseDialog>& dialog, unsigned options) {
  if (dialog && dialog->ID() != 0 && !(options & Stays)) dialog->DialogDelete();
}

}  // namespace

void ScreenSet::Create(std::string_view path, unsigned options,
                       std::function<void(ZarnBaseDialog&)> bind) {
  ++m_Count;
  const std::string name(path);
  const auto take = [=, self = engine::Ref(this),
                     generation = m_Generation](engine::Ref<ZarnBaseDialog> dialog) {
    if (!self || self->m_Generation != generation) return Delete(dialog, options);
    if (dialog) {
      // The screen is stored before the binding runs, so a DeleteAll inside the binding covers it
      // too.
      self->m_Screens.push_back({dialog, options});
      engine::Guard([&] { bind(*dialog); });
    } else {
      engine::LogError("The screen " + name + " cannot be created.");
    }
    // The binding may have ended the set.
    if (!self || self->m_Generation != generation) return;
    // If the binding of a single screen adds another, the counts are now 1 of 2, and the set is
    // not ready yet.
    ++self->m_CreatedCount;
    self->OnProgress();
  };
  RequestAnyScreen(path, options, take);
}

engine::Wait ScreenSet::UntilReady() const {
  return engine::Until(
      [self = engine::Ref(const_cast<ScreenSet*>(this))] { return !self || self->IsReady(); });
}

bool ScreenSet::IsAnyOpen(unsigned options) const {
  return std::ranges::any_of(m_Screens, [options](const Entry& screen) {
    // All the bits must match: a Covering screen (2) does not count as Blocking (18), but a
    // Blocking one counts as Covering.
    return (screen.Options & options) == options && IsOpen(screen.Dialog);
  });
}

engine::Ref<ZarnBaseDialog> ScreenSet::Latest() const {
  const auto latest = std::ranges::max_element(m_Screens, {}, &Entry::OpenedAt);
  // With every screen closed, the maximum is 0 and means none.
  return latest != m_Screens.end() && latest->OpenedAt > 0 ? latest->Dialog : nullptr;
}

void ScreenSet::HideCovering(const ZarnBaseDialog* exception) {
  // The loop uses a copy because hiding a screen may run code that changes the set.
  for (const Entry& screen : std::vector(m_Screens)) {
    if (!(screen.Options & Covering) || screen.Dialog == exception) continue;
    if (IsOpen(screen.Dialog)) screen.Dialog->DialogHide();
  }
}

void ScreenSet::Follow(ZarnBaseDialog& screen, engine::Callback<bool> onOpen) {
  m_Followers.push_back({&screen, std::move(onOpen)});
}

void ScreenSet::TellFollowers() {
  for (Entry& screen : m_Screens) {
    if (!(screen.Options & Covering) || !IsOpen(screen.Dialog)) {
      screen.OpenedAt = 0;
    } else if (screen.OpenedAt == 0) {
      // An open screen keeps its number. One that was seen closed gets a higher number when it
      // reopens, so it becomes the latest again.
      screen.OpenedAt = ++m_OpenedCount;
    }
  }
  // The handlers are copied first, as one of them may call Follow or DeleteAll and change
  // m_Followers.
  std::vector<engine::Callback<bool>> opened;
  std::vector<engine::Callback<bool>> closed;
  for (Follower& follower : m_Followers) {
    const bool isOpen = IsOpen(follower.Dialog);
    if (std::exchange(follower.IsOpen, isOpen) == isOpen) continue;
    (isOpen ? opened : closed).push_back(follower.OnOpen);
  }
  for (const auto& tell : opened) engine::Guard([&] { tell(true); });
  for (const auto& tell : closed) engine::Guard([&] { tell(false); });
}

void ScreenSet::DeleteAll() {
  ++m_Generation;
  m_Count = m_CreatedCount = 0;
  m_Followers.clear();
  // The list is emptied before the first deletion, so code that runs during it finds no old
  // screens. Screens that stay leave the set as well.
  for (const Entry& screen : std::exchange(m_Screens, {})) Delete(screen.Dialog, screen.Options);
}

}  // namespace framework
