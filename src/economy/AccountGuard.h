#pragma once

#include <functional>
#include <map>
#include <optional>

#include "engine/core/Application.h"
#include "online/requests/RequestGuard.h"
#include "online/requests/Requests.h"

namespace economy {

// How certain the game is of what the player owns. All managers share this: while the result of one
// payment is open, nothing else is paid.
class Certainty {
 public:
  // A payment has got no answer. Ask the lobby what the player owns, and call SetupPlayerInventory.
  // The argument is true if the player waits for that.
  engine::Event<bool> OnUnclear;

  static Certainty& Current() { return engine::Local<Certainty>(); }

  // Call the first when the lobby is asked for everything that the player owns, and the second when
  // that has arrived.
  void OnAsked() { m_IsAsked = true; }
  bool IsAsked() const { return m_IsAsked; }
  void OnInventory();
  // Whether a payment has no result yet, and whether that should have arrived by now.
  bool HasOpenPayment() const { return m_Payment.has_value(); }
  bool IsUnclear() const;
  // Calls a function that asks for a payment, and returns whether the request was really sent. Only
  // then may a question close or a sound of success be played.
  bool Pays(const std::function<void()>& ask);
  // True while an answer is handled that is older than the inventory. Its goods are shown, but not
  // counted, because the inventory already contains them.
  bool IsOutdated() const { return m_IsOutdated; }

 private:
  friend class AccountGuard;

  struct Payment {
    const void* Payer = nullptr;
    int Request = 0;
    int Edition = 0;
    double Time = 0;
  };

  // The edition of the inventory that a request changes if it is sent now.
  int NextEdition() const { return m_Edition + int(m_IsAsked); }

  std::optional<Payment> m_Payment;
  int m_Payments = 0;  // how many there have been
  int m_Edition = 0;   // how often the lobby has sent everything that the player owns
  bool m_IsAsked = false;
  bool m_IsOutdated = false;
};

// Sends the requests of one manager that change what the player owns, and receives the answers. The
// handler of an answer should keep everything that it needs to know about its request:
//   m_Guard.Spend<net::User::Manager, net::UseBoosterResponse>(
//       Ids::UseBoosterRequest, request,
//       [this, booster](const auto& response) { OnBoosterUsed(*response, booster); });
class AccountGuard : public online::RequestGuard {
 public:
  using RequestGuard::RequestGuard;
  template <class Response>
  using Handler = engine::Callback<const engine::Shared<Response>&>;

  // For requests that can cost something. False if nothing was sent, because the result of any
  // manager's last payment is still open. After ten seconds, the lobby is then asked what the
  // player owns.
  template <class Manager, class Response>
  bool Spend(Request id, const net::ZarnIUdpRakNetMessage& request, Handler<Response> onAnswer,
             engine::Callback<> onTimeOut = nullptr) {
    if (!BeginSpending(id)) return false;
    Begin(id, Late(id, std::move(onTimeOut)));
    Send<Manager, Response>(id, request, std::move(onAnswer));
    return true;
  }
  // For requests that cost nothing.
  template <class Manager, class Response>
  void Change(Request id, const net::ZarnIUdpRakNetMessage& request, Handler<Response> onAnswer,
              engine::Callback<> onTimeOut = nullptr) {
    Expect(id);
    Begin(id, Late(id, std::move(onTimeOut)));
    Send<Manager, Response>(id, request, std::move(onAnswer));
  }
  // The same without the busy screen.
  template <class Manager, class Response>
  void ChangeQuietly(Request id, const net::ZarnIUdpRakNetMessage& request,
                     Handler<Response> onAnswer, engine::Callback<> onTimeOut = nullptr) {
    Expect(id);
    BeginQuietly(id, Late(id, std::move(onTimeOut)));
    Send<Manager, Response>(id, request, std::move(onAnswer));
  }

  // For requests with answers of another form. Send the request only if the first is true, and let
  // the second call the handler of its answer.
  bool BeginSpending(Request id);
  void Answer(Request id, const std::function<void()>& handle);
  bool IsSpending(Request id) const;

 private:
  // The requests of one kind since the last inventory.
  struct Sent {
    int Edition = 0;
    int Open = 0;
    bool IsLate = false;
  };

  template <class Manager, class Response>
  void Send(Request id, const net::ZarnIUdpRakNetMessage& request, Handler<Response> onAnswer) {
    const auto lobby = online::ManagerOf<Manager>();
    lobby->template SetCallBack<Response>(
        id.ToInt() + 1, Handler<Response>([self = engine::Ref(this), id,
                                           onAnswer = std::move(onAnswer)](const auto& response) {
          if (self) self->Answer(id, [&] { onAnswer(response); });
        }));
    lobby->SendData(id, request, net::LobbyChannel);
  }
  void Expect(Request id);
  engine::Callback<> Late(Request id, engine::Callback<> onTimeOut);

  std::map<int, Sent> m_Sent;
};

}  // namespace economy
