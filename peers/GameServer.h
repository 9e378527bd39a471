#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "Books.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/transport/MessageHandlers.h"
#include "net/transport/Peer.h"

namespace peer {

// Turns a request down; the game has a text for each status.
struct Refusal {
  static constexpr int32_t Failed = 500;
  static constexpr int32_t CannotSave = 507;
  static constexpr int32_t BadAmount = 2030001;
  static constexpr int32_t NotEnough = 2030002;
  static constexpr int32_t WrongPassword = 1040001;
  static constexpr int32_t NotSignedIn = 1040002;
  static constexpr int32_t Full = 1040005;
  static constexpr int32_t LinkedToAnother = 1040006;
  static constexpr int32_t NameTaken = 1040007;
  static constexpr int32_t BadName = 1040008;
  static constexpr int32_t BadLook = 1040009;
  static constexpr int32_t Maintenance = 1040012;
  static constexpr int32_t PlayerIsBusy = 2010001;
  static constexpr int32_t PartyIsFull = 2010002;
  static constexpr int32_t InvitationIsOver = 2010003;
  static constexpr int32_t PartyIsNotReady = 2010004;
  static constexpr int32_t MatchFailed = 2010005;
  static constexpr int32_t MatchIsFound = 2010006;
  static constexpr int32_t NotClaimable = 2020101;
  static constexpr int32_t OfferIsOver = 2060001;
  static constexpr int32_t OwnedAlready = 2060002;
  static constexpr int32_t NoSuchPlayer = 2090001;
  static constexpr int32_t AlreadyFriends = 2090002;
  static constexpr int32_t TooManyFriends = 2090003;
  static constexpr int32_t FriendRequestIsGone = 2090004;
  static constexpr int32_t NoSuchChannel = 4020003;
  static constexpr int32_t NoMegaphone = 4050001;
  static constexpr int32_t NoParty = 4050002;
  static constexpr int32_t NobodyToTalkTo = 4050003;

  int32_t Status = 0;
};

// How a server goes wrong.
struct ServerTrouble {
  double Delay = 0;                  // seconds before each answer
  bool IsSilent = false;             // no answers at all
  bool IsGone = false;               // the next request breaks the server down, without a word
  int32_t Status = 0;                // refuses each request with it
  int Queue = 0;                     // so many wait for their login before each newcomer
  bool HandsOutWrongTokens = false;  // after a login, so that the lobby refuses
};

// Stands in for a server that speaks the game's own protocol. Lives in an application, whose frames
// are its clock, and shares nothing with the game but the layout of the records.
class GameServer {
 public:
  virtual ~GameServer() = default;

  uint16_t Port() const { return m_Port; }
  // In place of the trouble before; none ends it, and brings the server back.
  void Make(const ServerTrouble& trouble) { m_Trouble = trouble; }
  // Once a frame.
  virtual void Update();

  // Runs the call whole or not at all. What it has changed in the books is saved when it returns,
  // and only then goes out what it has sent and begins what it has planned with Later. Where it
  // throws or the disk refuses, all of that is undone. Returns the status of the refusal, or 0.
  // A call inside another one belongs to that.
  //
  // Every request, planned call and update of a feature runs so already.
  int32_t Do(const std::function<void()>& call);

 protected:
  using Address = net::SystemAddress;
  using MessageId = net::ZarnUdpRakNetId;

  // Throws where the port is taken; 0 takes any that is free. Without books, nothing is kept.
  GameServer(uint16_t port, std::string password, Books* books = nullptr);

  // Answers each request with what the operation returns. An answer's id follows its request's.
  template <class Request, class Response, class Server>
  void Serve(MessageId id, Response (Server::*answer)(const Request&, const Address&)) {
    Hear<Request>(id, [=, this](const Request& request, const Address& player) {
      Answer({id.SystemId, id.MessageId.ToInt() + 1}, player,
             [&] { return (static_cast<Server*>(this)->*answer)(request, player); });
    });
  }
  template <class Request>
  void Hear(MessageId id, std::function<void(const Request&, const Address&)> call) {
    m_Handlers[id.SystemId.ToInt()].Set<Request>(
        id.MessageId, [call = std::move(call)](const net::Shared<Request>& request,
                                               const Address& player) { call(*request, player); });
  }
  // Sends what the call returns. A refusal ends the whole request, and is sent in its place.
  template <class Call>
  void Answer(MessageId id, const Address& player, Call call) {
    using Response = decltype(call());
    m_Refuse = [=, this](int32_t status) {
      Response response;
      response.ErrorData = net::New<net::Error>();
      response.ErrorData->Status = status;
      Send(id, player, response);
    };
    if (m_Trouble.Status != 0) throw Refusal{m_Trouble.Status};
    Response response = call();
    response.Success = true;
    Send(id, player, response);
  }
  void Send(MessageId id, const Address& player, const net::ZarnIUdpRakNetMessage& record);
  void CloseConnection(const Address& player);
  void Later(double seconds, std::function<void()> call);
  virtual void OnLeft(const Address& /*player*/) {}
  const ServerTrouble& Trouble() const { return m_Trouble; }

 private:
  void Listen();
  void Receive(net::BitStream& packet, const Address& sender);

  uint16_t m_Port = 0;
  std::string m_Password;
  std::unique_ptr<net::Peer> m_Peer;
  std::map<int, net::MessageHandlers<const Address&>> m_Handlers;  // by system
  using Plan = std::multimap<double, std::function<void()>>;

  Plan m_Later;
  ServerTrouble m_Trouble;

  // Of the call that is running whole or not at all.
  Books* m_Books;
  bool m_IsDoing = false;
  Plan m_Planned;
  std::function<void(int32_t status)> m_Refuse;
};

}  // namespace peer
