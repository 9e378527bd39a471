#pragma once

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <list>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/http/HttpRequest.h"

namespace engine {

class Application;
class HttpTransfer;

// Transfers all HTTP requests of an application on one thread, in parallel.
class HttpClient {
 public:
  HttpClient();
  ~HttpClient();

  void Send(HttpCall call, const std::shared_ptr<HttpRequest>& request);
  // Whether a request has no answer yet.
  bool IsBusy() const { return m_Open > 0; }

 private:
  struct Order {
    HttpCall Call;
    std::weak_ptr<HttpRequest> Request;
    std::shared_ptr<HttpRequest::Shared> Shared;
    std::unique_ptr<HttpTransfer> Transfer;
  };

  void Run();
  void DropAborted();
  void Start(Order order);
  // Completes the transfers that have ended.
  void TakeEnded();
  void EndSilent();
  void Answer(const Order& order, HttpAnswer answer);

  Application& m_Application;
  void* m_Multi;
  std::mutex m_Lock;
  std::vector<Order> m_New;
  std::atomic<int> m_Open = 0;  // requests
  bool m_IsEnding = false;
  // Used only by the transfer thread.
  std::list<Order> m_Running;
  std::chrono::steady_clock::duration m_Silence{};  // how long nothing has come for any request
  std::thread m_Thread;
};

}  // namespace engine
