#pragma once

#include <cstdint>
#include <functional>

namespace social {

using onConnectStatusCallback_type = void (*)(int32_t status);

// The callbacks for the voice library, as a C structure.
struct ClientUIFunctions {
  onConnectStatusCallback_type onConnectStatusCallback_delegate = nullptr;
};

// Passes the voice library's callbacks on to any number of handlers. The callbacks have no context
// argument, so the list is global. All functions may be called from any thread.
class VoiceChatCallbacks {
 public:
  static void Add(const void* owner, std::function<void(int32_t)> handler);
  static void Remove(const void* owner);
  // Sets the callbacks in the table.
  static void Init(ClientUIFunctions& table);
  // Calls the handlers on the present thread. Exceptions are caught.
  static void onConnectStatusCallback_(int32_t status);
};

}  // namespace social
