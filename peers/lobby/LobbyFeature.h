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

// One service of the lobby. A file that says LOBBY_FEATURE(Class) adds it to every lobby:
//
//   class Waving : public LobbyFeature {
//    public:
//     explicit Waving(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::UserSystem) {
//       Serve(Ids::WaveRequest, &Waving::Wave);
//     }
//     WaveResponse Wave(Player& player, const WaveRequest& request);  // or throw a Refusal
//   };
//
// Message ids are those of the feature's own system.
class LobbyFeature {
 public:
  using Maker = std::function<std::unique_ptr<LobbyFeature>(LobbyPeer&)>;
  static std::map<std::string, Maker>& Makers() {
    static std::map<std::string, Maker> makers;
    return makers;
  }

  virtual ~LobbyFeature() = default;
  // All features exist: the place to listen to others.
  virtual void Start() {}
  virtual void Update() {}

 protected:
  using Id = net::ZarnUdpRakNetMessageId;

  LobbyFeature(LobbyPeer& lobby, net::ZarnUdpRakNetSystemId system)
      : m_Lobby(lobby), m_System(system) {}

  // Answers with what the operation returns, under the id after the request's unless told
  // otherwise.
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
  // For requests without an answer. One that is refused is dropped.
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
  // For a request that was heard and has several kinds of answer.
  template <class Call>
  void Answer(const Player& player, Id id, Call call) {
    m_Lobby.Answer({m_System, id}, player.Address, call);
  }
  void Tell(int32_t userId, Id id, const net::ZarnIUdpRakNetMessage& record) {
    m_Lobby.Tell(userId, {m_System, id}, record);
  }
  // To everybody who stands in the hall of that channel, but for one.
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
