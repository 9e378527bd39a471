#pragma once

#include <map>
#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/core/Tracked.h"
#include "net/transport/Channels.h"
#include "net/transport/ZarnUdpRakNetId.h"

namespace online {

// Returns whether the client is connected to the server of this channel.
bool IsConnected(int channel);

// Adds a time limit to the requests of one manager. Without it, a server that does not answer would
// leave the player behind the busy screen. The manager still handles late answers.
// If the connection ends, its requests will never be answered. They time out at once.
//   m_Guard.Begin(Ids::UserListRequest);  // when sending
//   m_Guard.End(Ids::UserListRequest);    // in the handler of the answer
class RequestGuard : public engine::Tracked {
 public:
  using Request = net::ZarnUdpRakNetMessageId;
  static constexpr float Seconds = 10;

  // Gets the events of the manager: it raises `onBusy` while any request is pending, and `onError`
  // with the message of a time-out.
  RequestGuard(const engine::Event<bool>& onBusy, const engine::Event<const std::string&>& onError,
               float seconds = Seconds, int channel = net::LobbyChannel)
      : m_OnBusy(onBusy), m_OnError(onError), m_Seconds(seconds), m_Channel(channel) {}
  // Raises nothing, because the events may be gone.
  ~RequestGuard() override { StopTimers(); }

  // Repeating a request restarts its timer. On a time-out, the callback runs before the error
  // event.
  void Begin(Request request, engine::Callback<> onTimeOut = nullptr);
  // Does the same without raising the busy event.
  void BeginQuietly(Request request, engine::Callback<> onTimeOut = nullptr);
  // Returns false if the request was not pending, for example after its time-out.
  bool End(Request request);
  bool IsWaiting(Request request) const { return m_Waiting.contains(request.ToInt()); }
  bool IsBusy() const;
  // Forgets all requests, for example because the scene ends. Only the busy event is raised.
  void Reset();

 private:
  struct Wait {
    engine::RoutineHandle Timer;
    bool IsBusy = false;
  };

  void Watch(Request request, bool isBusy, engine::Callback<> onTimeOut);
  void StopTimers();

  const engine::Event<bool>& m_OnBusy;
  const engine::Event<const std::string&>& m_OnError;
  float m_Seconds;
  int m_Channel;
  std::map<int, Wait> m_Waiting;
};

}  // namespace online
