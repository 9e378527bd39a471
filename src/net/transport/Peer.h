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
  std::string Password;                 // required from every client
  std::optional<tunnel::KeyPair> Keys;  // if set, all connections to this peer are encrypted
  bool IsForThisMachine = false;        // accept connections only from this machine
  // Packets are received only in BeginFrame and sent only in EndFrame, which costs a busy server
  // much less. The owner must call both in every frame.
  bool IsPacedByFrames = false;
};

// One end of real-time connections, either with RakNet or in memory.
class Peer {
 public:
  enum class Attempt {
    Started,           // a notice will report the result
    AlreadyConnected,  // the connection exists
    Closing,           // an earlier connection to the same address is still closing
    Refused,
  };
  static constexpr std::size_t MaxPassword = 255;

  // Does not inform the other peers; call Shutdown first.
  virtual ~Peer() = default;

  // Returns the error, or an empty text.
  virtual std::string Start(const PeerOptions& options) = 0;
  virtual uint16_t Port() const = 0;
  // With the server's public key, the connection is encrypted, or fails if that is impossible.
  virtual Attempt Connect(const SystemAddress& server, const std::string& password, int attempts,
                          int millisecondsBetween,
                          const std::optional<tunnel::Key>& serverKey = std::nullopt) = 0;
  // Copies the bytes. Ignored if there is no such connection.
  virtual void Send(std::span<const uint8_t> packet, Priority priority, Reliability reliability,
                    uint8_t orderingChannel, const SystemAddress& target) = 0;
  virtual void BeginFrame() {}
  virtual void EndFrame() {}
  // Tells a server's peer that the game knows who this client is. Until then, the client may hold
  // less memory, and gives way to others when all places are taken. It is disconnected if this
  // takes longer than half a minute. The address must come from Receive.
  virtual void Admit(const SystemAddress& client) = 0;
  // Reads the next packet; false if there is none.
  virtual bool Receive(BitStream& packet, SystemAddress& sender) = 0;
  // Closes a connection and informs the other side. This side also gets a notice when that is done.
  virtual void Close(const SystemAddress& other) = 0;
  virtual bool IsConnected(const SystemAddress& other) const = 0;
  virtual int Ping(const SystemAddress& other) const = 0;  // average in milliseconds
  // Closes all connections and informs the other peers. Waits at most this long for the delivery.
  virtual void Shutdown(int milliseconds) = 0;
};

// Creates a peer for the current application. It uses RakNet, unless UsePeers has set something
// else.
std::unique_ptr<Peer> NewPeer();
void UsePeers(std::function<std::unique_ptr<Peer>()> newPeer);
// A connection counts as lost if the other side has not answered for this time.
std::unique_ptr<Peer> NewRakNetPeer(int millisecondsUntilLost = 10000);

}  // namespace net
