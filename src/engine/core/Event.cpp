/*
 * Keeps handlers in a shared vector that Edit copies before a change if someone else holds it too.
 * Raise holds it while it runs, so handlers can add or remove others without disturbing the loop.
 */
#include "engine/core/Event.h"

#include <algorithm>

namespace engine {

void HandlerList::Append(Handler handler) {
  std::vector<Handler>& handlers = Edit();
  // Removes handlers without an owner, which nobody else would remove.
  if (handlers.size() == handlers.capacity()) {
    // Done only when the next push would reallocate, so that the search is not paid for on every
    // call.
    std::erase_if(handlers, [](const Handler& known) { return known.IsDead(); });
  }
  handlers.push_back(std::move(handler));
}

void HandlerList::RemoveOne(const Handler& wanted) {
  if (!m_Handlers) return;
  // The address is not enough, because another owner may have had the same one before.
  const auto found = std::ranges::find_if(*m_Handlers, [&](const Handler& handler) {
    return handler.Owner == wanted.Owner && handler.Alive == wanted.Alive &&
           std::memcmp(handler.Operation, wanted.Operation, sizeof(wanted.Operation)) == 0;
  });
  if (found == m_Handlers->end()) return;
  // Edit may switch to a copy, for which the iterator would be invalid, but the index still fits.
  const auto index = found - m_Handlers->begin();
  std::vector<Handler>& handlers = Edit();
  handlers.erase(handlers.begin() + index);
}

void HandlerList::RemoveAll(const void* owner) {
  if (m_Handlers)
    std::erase_if(Edit(), [&](const Handler& handler) { return handler.Owner == owner; });
}

void HandlerList::Raise(void* const* arguments) const {
  const auto snapshot = m_Handlers;
  // A handler added meanwhile waits for the next Raise, and one removed meanwhile is still called
  // unless it is dead.
  for (const Handler& handler : *snapshot) {
    if (!handler.IsDead()) Guard([&] { handler.Call(arguments); });
  }
}

std::vector<HandlerList::Handler>& HandlerList::Edit() {
  if (!m_Handlers) {
    m_Handlers = std::make_shared<std::vector<Handler>>();
  } else if (m_Handlers.use_count() > 1) {
    m_Handlers = std::make_shared<std::vector<Handler>>(*m_Handlers);
  }
  return *m_Handlers;
}

}  // namespace engine
