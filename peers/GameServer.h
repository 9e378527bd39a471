#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <unordered_map>

#include "Books.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/transport/MessageHandlers.h"
#include "net/transport/Notice.h"
#include "net/transport/Peer.h"
#include "net/transport/RequestBudget.h"

namespace peer {

// Throw this to refuse a request. The game has a message for each status.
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
  static constexpr int32_t LastSignIn = 1040010;
  static constexpr int32_t Maintenance = 1040012;
  static constexpr int32_t PlayerIsBusy = 2010001;
  static constexpr int32_t PartyIsFull = 2010002;
  static constexpr int32_t InvitationIsOver = 2010003;
  static constexpr int32_t PartyIsNotReady = 2010004;
  static constexpr int32_t MatchFailed = 2010005;
  static constexpr int32_t MatchIsFound = 2010006;
  static constexpr int32_t NotClaimable = 2020101;
  static constexpr int32_t PeriodIsOver = 2020102;  // what was earned has been sent by mail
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

// The errors that a server can simulate.
struct ServerTrouble {
  double Delay = 0;       // seconds before each answer
  bool IsSilent = false;  // requests get no answer
  bool IsGone = false;    // the next request makes the server stop without a notice
  int32_t Status = 0;     // if not 0, every request is refused with this status
  int Queue = 0;          // the number of players who wait in front of each newcomer at the login
  bool HandsOutWrongTokens = false;  // the login returns a token that the lobby rejects
};

// The base of the stand-ins for servers that speak the game's own protocol. It runs in an
// engine::Application and uses that application's time. The only code that it shares with the game
// is the layout of the messages.
class GameServer {
 public:
  virtual ~GameServer() = default;

  uint16_t Port() const { return m_Port; }
  // Replaces the simulated errors. An empty ServerTrouble ends them all and restarts the server.
  void Make(const ServerTrouble& trouble) { m_Trouble = trouble; }
  // Call it every frame.
  virtual void Update();

  // Runs the call as a transaction. When it returns, its changes to the books are saved. Only then
  // are its messages sent, and the calls that it has planned with Later begin to count down. If it
  // throws, or if saving fails, all of that is undone. Returns the status of the refusal, or 0. A
  // nested call becomes part of the outer one. A planned call that cannot be saved runs again.
  // Requests, planned calls and updates of features already run like this.
  int32_t Do(const std::function<void()>& call);

 protected:
  using Address = net::SystemAddress;
  using MessageId = net::ZarnUdpRakNetId;

  // Throws if the port is in use. Port 0 takes any free one. Without books, nothing is saved. The
  // connection password and the encryption are those of the network configuration in the
  // application's content.
  explicit GameServer(uint16_t port, Books* books = nullptr);

  // Answers each request with what the operation returns. The message id of the answer is one
  // higher than that of the request.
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
  // Sends what the call returns. If it throws a Refusal, that is sent instead.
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
  void OnNotice(net::Notice notice, const Address& sender);

  uint16_t m_Port = 0;
  std::unique_ptr<net::Peer> m_Peer;
  std::unordered_map<Address, net::RequestBudget> m_Budgets;       // of all connections
  std::map<int, net::MessageHandlers<const Address&>> m_Handlers;  // by system
  using Plan = std::multimap<double, std::function<void()>>;

  Plan m_Later;
  ServerTrouble m_Trouble;

  // The transaction that is running.
  Books* m_Books;
  bool m_IsDoing = false;
  Plan m_Planned;
  std::function<void(int32_t status)> m_Refuse;
};

}  // namespace peer
