#include "framework/layers/ScreenSet.h"

#include <algorithm>
#include <utility>

#include "engine/core/Guard.h"
#include "engine/core/Log.h"

namespace framework {

namespace {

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
      self->m_Screens.push_back({dialog, options});
      engine::Guard([&] { bind(*dialog); });
    } else {
      engine::LogError("The screen " + name + " cannot be created.");
    }
    // The binding may have ended the set.
    if (!self || self->m_Generation != generation) return;
    ++self->m_CreatedCount;
    self->OnProgress();
  };
  RequestAnyScreen(path, options, take);
}

engine::Wait ScreenSet::UntilReady() const {
  return engine::Until(
      [self = engine::Ref(const_cast<ScreenSet*>(this))] { return !self || self->IsReady(); });
}

bool ScreenSet::IsBlocked() const {
  return std::ranges::any_of(m_Screens, [](const Entry& screen) {
    return screen.Options & Blocking && screen.Dialog && screen.Dialog->IsVisible();
  });
}

void ScreenSet::HideBlocking() {
  for (const Entry& screen : std::vector(m_Screens)) {
    const bool isOpen = screen.Dialog && screen.Dialog->IsVisible();
    if (isOpen && (screen.Options & Blocking)) screen.Dialog->DialogHide();
  }
}

void ScreenSet::DeleteAll() {
  ++m_Generation;
  m_Count = m_CreatedCount = 0;
  for (const Entry& screen : std::exchange(m_Screens, {})) Delete(screen.Dialog, screen.Options);
}

}  // namespace framework
