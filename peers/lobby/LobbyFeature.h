#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "LobbyPeer.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/VornUdpRakNetSystemId.h"

namespace peer {

using Systems = net::VornUdpRakNetSystemId;

// The base of the lobby's services. LOBBY_FEATURE(Class) in the .cpp file adds the class to every
// lobby:
//   class Waving : public LobbyFeature {
//    public:
//     explicit Waving(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::UserSystem) {
//       Serve(Ids::WaveRequest, &Waving::Wave);
//     }
//     WaveResponse Wave(Player& player, const WaveRequest& request);  // or throw a Refusal
//   };
// Message ids belong to the system that is passed to the constructor.
class LobbyFeature {
 public:
  using Maker = std::function<std::unique_ptr<LobbyFeature>(LobbyPeer&)>;
  static std::map<std::string, Maker>& Makers() {
    static std::map<std::string, Maker> makers;
    return makers;
  }

  virtual ~LobbyFeature() = default;
  // Called when all features exist. Use it to add handlers to the events of others.
  virtual void Start() {}
  virtual void Update() {}

 protected:
  using Id = net::ZarnUdpRakNetMessageId;

  LobbyFeature(LobbyPeer& lobby, net::ZarnUdpRakNetSystemId system)
      : m_Lobby(lobby), m_System(system) {}

  // Answers a request with what the operation returns. The id of the answer is one higher than that
  // of the request, unless another one is given.
  template <class Feature, class Request, class Response>
  void Serve(Id id, Response (Feature::*answer)(Player&, const Request&)) {
    Serve(id, id.ToInt() + 1, answer);
  }
  template <class Feature, class Request, class Response>
  void Serve(Id id, Id answerId, Response (Feature::*answer)(Player&, const Request&)) {
    m_Lobby.Hear<Request>({m_System, id}, [=, this](const Request& request, const auto& address) {
      m_Lobby.Answer({m_System, answerId}, address, [&] {
        return (static_cast<Feature*>(this)->*answer)(m_Lobby.PlayerAt(address), request);
      });
    });
  }
  // Registers a request that has no answer. If the call throws a Refusal, the request is ignored.
  template <class Feature, class Request>
  void Hear(Id id, void (Feature::*call)(Player&, const Request&)) {
    Hear({m_System, id}, call);
  }
  template <class Feature, class Request>
  void Hear(net::ZarnUdpRakNetId id, void (Feature::*call)(Player&, const Request&)) {
    m_Lobby.Hear<Request>(id, [=, this](const Request& request, const auto& address) {
      (static_cast<Feature*>(this)->*call)(m_Lobby.PlayerAt(address), request);
    });
  }
  // Sends an answer to a request that was registered with Hear. Use it if there are several kinds
  // of answer.
  template <class Call>
  void Answer(const Player& player, Id id, Call call) {
    m_Lobby.Answer({m_System, id}, player.Address, call);
  }
  void Tell(int32_t userId, Id id, const net::ZarnIUdpRakNetMessage& record) {
    m_Lobby.Tell(userId, {m_System, id}, record);
  }
  // Sends a message to everybody in the hall of the channel, except for one player.
  void TellHall(int32_t channel, Id id, const net::ZarnIUdpRakNetMessage& record,
                int32_t exceptId = 0) {
    for (const auto& [userId, player] : m_Lobby.Players()) {
      const bool isThere = player.IsInHall && player.Channel == channel;
      if (isThere && userId != exceptId) Tell(userId, id, record);
    }
  }

  LobbyPeer& m_Lobby;

 private:
  net::ZarnUdpRakNetSystemId m_System;
};

#define LOBBY_FEATURE(Feature)                                                                  \
  [[maybe_unused]] static const bool is##Feature##Registered =                                  \
      LobbyFeature::Makers()                                                                    \
          .emplace(#Feature, [](LobbyPeer& lobby) { return std::make_unique<Feature>(lobby); }) \
          .second

}  // namespace peer
