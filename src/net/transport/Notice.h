#pragma once

#include <cstdint>

namespace net {

// The events of the transport itself. Each is the first byte of a packet that contains no message.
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

// From this value on, the first byte is the system id of a message plus 134.
inline constexpr uint8_t FirstMessageByte = 134;

}  // namespace net
