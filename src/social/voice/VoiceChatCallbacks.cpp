/*
 * Keeps one global list of handlers for the voice library's connection status. Init puts a plain
 * function into the library's table, and that function passes each status on to the handlers.
 */
#include "social/voice/VoiceChatCallbacks.h"

#include <exception>
#include <mutex>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Log.h"

namespace social {
namespace {

std::mutex handlersLock;
std::vector<std::pair<const void*, std::function<void(int32_t)>>> onConnectStatusCallback;

}  // namespace

void VoiceChatCallbacks::Add(const void* owner, std::function<void(int32_t)> handler) {
  const std::lock_guard guard(handlersLock);
  onConnectStatusCallback.emplace_back(owner, std::move(handler));
}

// Removes all entries of this owner; an unknown owner changes nothing.
void VoiceChatCallbacks::Remove(const void* owner) {
  const std::lock_guard guard(handlersLock);
  std::erase_if(onConnectStatusCallback,
                [owner](const auto& entry) { return entry.first == owner; });
}

void VoiceChatCallbacks::Init(ClientUIFunctions& table) {
  table.onConnectStatusCallback_delegate = &onConnectStatusCallback_;
}

void VoiceChatCallbacks::onConnectStatusCallback_(int32_t status) {
  std::unique_lock lock(handlersLock);
  // The handlers run from a copy without the lock, so a handler may itself call Add or Remove
  // without a deadlock. One that is removed meanwhile can still get this status.
  const auto handlers = onConnectStatusCallback;
  lock.unlock();
  try {
    for (const auto& [owner, handler] : handlers) handler(status);
  } catch (const std::exception& error) {
    engine::LogError(std::string("error: ") + error.what());
  } catch (...) {
    engine::LogError("error: a handler of the voice status has failed");
  }
}

}  // namespace social
