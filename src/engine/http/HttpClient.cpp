/*
 * Runs the transfers of one curl multi handle on a thread of its own. Send queues an order under
 * m_Lock and wakes the thread. Run then takes the queued orders, starts them, lets curl work and
 * collects what has ended. Answers go through Application::Post, so the transfer thread does not
 * touch the HttpRequest itself. It shares only the atomic flags and the progress with it.
 */
#include "engine/http/HttpClient.h"

#include <curl/curl.h>

#include <algorithm>

#include "engine/core/Application.h"
#include "engine/http/HttpTransfer.h"

namespace engine {
namespace {

// The interval for checking aborted transfers and for updating the progress.
constexpr int PollMilliseconds = 50;
constexpr int IdleMilliseconds = 60'000;
// The limit for each server: ten downloads of a patch, and one other request. Further ones wait,
// because too many answers at once starve each other on a slow line.
constexpr long MostConnections = 11;

using Clock = std::chrono::steady_clock;

void* OpenMulti() {
  // The static variable makes the global start of curl happen once, even if several clients are
  // created.
  static const CURLcode isReady = curl_global_init(CURL_GLOBAL_DEFAULT);
  CURLM* multi = isReady == CURLE_OK ? curl_multi_init() : nullptr;
  curl_multi_setopt(multi, CURLMOPT_MAX_HOST_CONNECTIONS, MostConnections);
  return multi;
}

}  // namespace

// m_Thread is the last member, so all others exist when Run starts.
HttpClient::HttpClient()
    : m_Application(Application::Current()), m_Multi(OpenMulti()), m_Thread([this] { Run(); }) {}

HttpClient::~HttpClient() {
  {
    std::lock_guard lock(m_Lock);
    m_IsEnding = true;
  }
  // Without this, the join could wait for a whole idle pause.
  curl_multi_wakeup(m_Multi);
  m_Thread.join();
  // The thread has ended, so m_Running may be used here. Each handle must leave the multi handle
  // before clear() destroys its transfer.
  for (const Order& order : m_Running) {
    curl_multi_remove_handle(m_Multi, order.Transfer->Handle());
  }
  m_Running.clear();
  curl_multi_cleanup(m_Multi);
}

void HttpClient::Send(HttpCall call, const std::shared_ptr<HttpRequest>& request) {
  // Counts before queueing, because the thread may answer at once and count down.
  ++m_Open;
  {
    std::lock_guard lock(m_Lock);
    m_New.push_back({std::move(call), request, request->m_Shared, nullptr});
  }
  curl_multi_wakeup(m_Multi);
}

void HttpClient::Run() {
  while (true) {
    std::vector<Order> orders;
    {
      std::lock_guard lock(m_Lock);
      if (m_IsEnding) return;
      orders.swap(m_New);
    }
    // This must come first, because a new download may use the file of an aborted one.
    DropAborted();
    for (Order& order : orders) Start(std::move(order));
    int running = 0;
    curl_multi_perform(m_Multi, &running);
    TakeEnded();
    EndSilent();
    // The idle pause can be long, because Send and the destructor wake the thread.
    const int pause = m_Running.empty() ? IdleMilliseconds : PollMilliseconds;
    const Clock::time_point start = Clock::now();
    int active = 0;
    curl_multi_poll(m_Multi, nullptr, 0, pause, &active);
    // A longer time means that the game itself was frozen.
    const auto waited =
        std::min<Clock::duration>(Clock::now() - start, std::chrono::milliseconds(pause));
    // One counter serves all transfers. If the process freezes for ten seconds during a 50 ms
    // pause, only 50 ms are added.
    m_Silence = active > 0 ? Clock::duration() : m_Silence + waited;
  }
}

// Posts no answer: Abort has already finished the request, and a released one has no receiver.
// Erasing the order also closes its file, so that Start can use it in the same round.
void HttpClient::DropAborted() {
  std::erase_if(m_Running, [this](const Order& order) {
    if (!order.Shared->IsAborted) return false;
    curl_multi_remove_handle(m_Multi, order.Transfer->Handle());
    --m_Open;
    return true;
  });
}

void HttpClient::Start(Order order) {
  const std::string& file = order.Call.File;
  // Two transfers with the same target would mix their bytes in one part file, so the second is
  // refused.
  const bool isTaken =
      !file.empty() && std::any_of(m_Running.begin(), m_Running.end(),
                                   [&](auto& o) { return o.Transfer->File() == file; });
  if (isTaken) {
    HttpAnswer refusal;
    refusal.Error = "another download writes " + file;
    return Answer(order, std::move(refusal));
  }
  order.Transfer = std::make_unique<HttpTransfer>(std::move(order.Call));
  curl_multi_add_handle(m_Multi, order.Transfer->Handle());
  m_Running.push_back(std::move(order));
  // A new transfer gets its full time, which restarts the count for the others as well.
  m_Silence = {};
}

void HttpClient::TakeEnded() {
  int left = 0;
  while (const CURLMsg* message = curl_multi_info_read(m_Multi, &left)) {
    if (message->msg != CURLMSG_DONE) continue;
    // The result is copied first, because removing the handle makes the message invalid.
    const int result = message->data.result;
    const auto ended = std::find_if(m_Running.begin(), m_Running.end(), [&](const Order& order) {
      return order.Transfer->Handle() == message->easy_handle;
    });
    if (ended == m_Running.end()) continue;
    curl_multi_remove_handle(m_Multi, ended->Transfer->Handle());
    Answer(*ended, ended->Transfer->Finish(result));
    m_Running.erase(ended);
  }
  for (const Order& order : m_Running) order.Shared->Progress = order.Transfer->Progress();
}

void HttpClient::EndSilent() {
  std::erase_if(m_Running, [&](const Order& order) {
    const int limit = order.Transfer->SilentSeconds();
    if (limit == 0 || m_Silence < std::chrono::seconds(limit)) return false;
    curl_multi_remove_handle(m_Multi, order.Transfer->Handle());
    Answer(order, order.Transfer->Finish(CURLE_OPERATION_TIMEDOUT));
    return true;
  });
}

void HttpClient::Answer(const Order& order, HttpAnswer answer) {
  // The answer is moved out only if the request still exists. Otherwise it is dropped with the
  // posted function.
  const auto shared = std::make_shared<HttpAnswer>(std::move(answer));
  m_Application.Post([request = order.Request, shared] {
    if (const auto receiver = request.lock()) receiver->Finish(std::move(*shared));
  });
  --m_Open;
}

}  // namespace engine
