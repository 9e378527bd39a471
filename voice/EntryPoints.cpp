// The library's C interface. Each function returns 0, or -1 if the library is not initialised.
// tq7client_updateClient may run at the same time as the others, except for initClientLib and
// destroyClientLib. No other functions may overlap.

#include <chrono>
#include <exception>

#include "Client.h"

#define ENTRY_POINT extern "C" __attribute__((visibility("default"))) int32_t

namespace {

std::unique_ptr<voice::Client> client;

template <class Operation, class... Arguments>
int32_t Call(Operation operation, Arguments... arguments) {
  if (!client) return -1;
  (*client.*operation)(arguments...);
  return 0;
}

}  // namespace

// The argument is a table with a callback for the state of the connection. It is not used, because
// UDP has no connection.
ENTRY_POINT tq7client_initClientLib(void* /*callbacks*/) {
  try {
    client = std::make_unique<voice::Client>(voice::Headset::OpenDefault());
    return 0;
  } catch (const std::exception&) {
    return -1;
  }
}

ENTRY_POINT tq7client_destroyClientLib() {
  client.reset();
  return 0;
}

ENTRY_POINT tq7client_updateClient() {
  const std::chrono::duration<double> now = std::chrono::steady_clock::now().time_since_epoch();
  return Call(&voice::Client::Update, now.count());
}

ENTRY_POINT tq7client_startConnection(const char* address, unsigned port, int32_t userId) {
  return Call(&voice::Client::Connect, address, uint16_t(port), userId);
}

ENTRY_POINT tq7client_stopConnection() {
  return Call(&voice::Client::Disconnect);
}

ENTRY_POINT tq7client_setMute(int32_t isMute) {
  return Call(&voice::Client::SetMute, isMute != 0);
}

ENTRY_POINT tq7client_setSpeaker(int32_t isOn) {
  return Call(&voice::Client::SetSpeaker, isOn != 0);
}

// This function is optional: the game also works with a library that lacks it.
ENTRY_POINT tq7client_setVolume(float gain) {
  return Call(&voice::Client::SetVolume, gain);
}
