#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>

#include "net/transport/Reliability.h"
#include "net/transport/SystemAddress.h"
#include "net/tunnel/Noise.h"

namespace net {

class BitStream;

struct PeerOptions {
  uint16_t Port = 0;  // 0: any free one
  int MaxConnections = 8;
  int MaxIncoming = 0;
  std::string Password;                 // that whoever connects must know
  std::optional<tunnel::KeyPair> Keys;  // With keys, all links to this peer are encrypted.
  bool IsForThisMachine = false;        // Nobody else can connect.
  // Packets arrive in BeginFrame and leave in EndFrame, all together, which costs a busy server
  // much less. Whoever starts such a peer calls both in every frame.
  bool IsPacedByFrames = false;
};

// One end of real-time links: RakNet's, or its twin in memory.
class Peer {
 public:
  enum class Attempt {
    Started,           // a notice will tell the outcome
    AlreadyConnected,  // the link stands
    Closing,           // an earlier link to the same place is still being closed
    Refused,
  };
  static constexpr std::size_t MaxPassword = 255;

  // Notifies nobody: call Shutdown first.
  virtual ~Peer() = default;

  // Why it cannot start; empty once it runs.
  virtual std::string Start(const PeerOptions& options) = 0;
  virtual uint16_t Port() const = 0;
  // With the server's public key, the link is encrypted or does not come about.
  virtual Attempt Connect(const SystemAddress& server, const std::string& password, int attempts,
                          int millisecondsBetween,
                          const std::optional<tunnel::Key>& serverKey = std::nullopt) = 0;
  // Copies the bytes; does nothing where no such link stands.
  virtual void Send(std::span<const uint8_t> packet, Priority priority, Reliability reliability,
                    uint8_t orderingChannel, const SystemAddress& target) = 0;
  virtual void BeginFrame() {}
  virtual void EndFrame() {}
  // The next packet that has arrived; false when there is none.
  virtual bool Receive(BitStream& packet, SystemAddress& sender) = 0;
  // Ends one link with a notice to the other side. This side gets a notice, too, when it is done.
  virtual void Close(const SystemAddress& other) = 0;
  virtual bool IsConnected(const SystemAddress& other) const = 0;
  virtual int Ping(const SystemAddress& other) const = 0;  // milliseconds, averaged
  // Ends all links with a notice; waits for their delivery, but no longer than this.
  virtual void Shutdown(int milliseconds) = 0;
};

// A peer of the current application's network: RakNet's, unless UsePeers has named another.
std::unique_ptr<Peer> NewPeer();
void UsePeers(std::function<std::unique_ptr<Peer>()> newPeer);
// A connection whose other end has not answered for so long counts as lost.
std::unique_ptr<Peer> NewRakNetPeer(int millisecondsUntilLost = 10000);

}  // namespace net
