#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

enum class HttpMethod { Get, Post };

// What is asked for, and how.
struct HttpCall {
  // "http://", "https://", or "file:///" followed by an absolute path as it is.
  std::string Address;
  HttpMethod Method = HttpMethod::Get;
  std::vector<std::pair<std::string, std::string>> Headers;  // sent in this order
  std::string Body;
  // Where the answer goes instead of into memory. The file appears when it is complete; what an
  // interrupted download has left is continued if the server still has the same content.
  std::string File;
  int64_t MaxBytes = 256 << 20;  // a larger answer is an error
  double TimeoutSeconds = 0;     // for all of it; 0 waits as long as it takes
};

struct HttpAnswer {
  int Status = 0;     // 0: there was no answer
  std::string Error;  // empty: all went well
  std::vector<std::pair<std::string, std::string>> Headers;
  std::string Bytes;

  // Empty where there is none. Names ignore letter case.
  std::string_view Header(std::string_view name) const;
};

// A request on its way, or its answer: wait with co_await or ask IsDone() each frame. Answers
// arrive between frames. Whoever lets go of the request aborts it.
class HttpRequest {
 public:
  static std::shared_ptr<HttpRequest> Get(std::string address);
  static std::shared_ptr<HttpRequest> Send(HttpCall call);
  ~HttpRequest() { m_Shared->IsAborted = true; }

  bool IsDone() const { return m_IsDone; }
  // How much of the answer is here, from 0 to 1.
  float Progress() const { return m_IsDone ? 1.0f : m_Shared->Progress.load(); }
  void Abort();

  bool HasFailed() const { return !m_Answer.Error.empty(); }
  // No complete answer came, as opposed to a status that tells of an error.
  bool HasNetworkError() const { return HasFailed() && m_Answer.Status == 0; }
  const std::string& Error() const { return m_Answer.Error; }
  int Status() const { return m_Answer.Status; }
  std::string_view Header(std::string_view name) const { return m_Answer.Header(name); }
  const std::string& Bytes() const { return m_Answer.Bytes; }
  // As UTF-8, without a byte order mark.
  std::string Text() const;

 private:
  friend class HttpClient;
  // What the thread that transfers sees of the request.
  struct Shared {
    std::atomic<float> Progress = 0;
    std::atomic<bool> IsAborted = false;
  };

  HttpRequest() = default;
  void Finish(HttpAnswer answer);

  std::shared_ptr<Shared> m_Shared = std::make_shared<Shared>();
  HttpAnswer m_Answer;
  bool m_IsDone = false;
};

}  // namespace engine
