#pragma once

#include <cstdint>

namespace net {

// What the transport itself reports: the first byte of every packet that is no message.
enum class Notice : uint8_t {
  ConnectedPing = 0,
  UnconnectedPing = 1,
  RemoteSystemRequiresPublicKey = 10,
  OurSystemRequiresSecurity = 11,
  PublicKeyMismatch = 12,
  ConnectionRequestAccepted = 16,
  ConnectionAttemptFailed = 17,
  AlreadyConnected = 18,
  NewIncomingConnection = 19,
  NoFreeIncomingConnections = 20,
  DisconnectionNotification = 21,
  ConnectionLost = 22,
  ConnectionBanned = 23,
  InvalidPassword = 24,
  IncompatibleProtocolVersion = 25,
  IpRecentlyConnected = 26,
  Timestamp = 27,
  RemoteDisconnectionNotification = 31,
  RemoteConnectionLost = 32,
};

// From here on the first byte names the system of a message: 134 plus its id.
inline constexpr uint8_t FirstMessageByte = 134;

}  // namespace net
