#pragma once

#include <cstdint>
#include <functional>

namespace social {

using onConnectStatusCallback_type = void (*)(int32_t status);

// The table that the voice library is given, laid out as a C structure.
struct ClientUIFunctions {
  onConnectStatusCallback_type onConnectStatusCallback_delegate = nullptr;
};

// Passes the library's reports on to any number of handlers. A C callback carries no context, so
// the list belongs to the process. All of it may be called from any thread.
class VoiceChatCallbacks {
 public:
  static void Add(const void* owner, std::function<void(int32_t)> handler);
  static void Remove(const void* owner);
  // Puts the relay into the table.
  static void Init(ClientUIFunctions& table);
  // Runs the handlers on the calling thread. No exception gets out.
  static void onConnectStatusCallback_(int32_t status);
};

}  // namespace social
