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

// An HTTP request and its options.
struct HttpCall {
  // Starts with "http://", "https://" or "file:///". The latter is followed by an absolute path
  // without escapes.
  std::string Address;
  HttpMethod Method = HttpMethod::Get;
  std::vector<std::pair<std::string, std::string>> Headers;  // sent in this order
  std::string Body;
  // If set, the answer is written to this file instead of to memory. The file appears when it is
  // complete. An interrupted download is continued if the server still has the same content.
  std::string File;
  int64_t MaxBytes = 256 << 20;  // a larger answer is an error
  double TimeoutSeconds = 0;     // for the whole request; 0: no limit
  // Ends the request when nothing has come for so long, not even for another request. 0: never.
  int SilentSeconds = 0;
};

struct HttpAnswer {
  int Status = 0;     // 0: no answer
  std::string Error;  // empty if there was no error
  std::vector<std::pair<std::string, std::string>> Headers;
  std::string Bytes;

  // Empty if there is none. Names ignore letter case.
  std::string_view Header(std::string_view name) const;
};

// A running request and its answer. Wait with co_await, or check IsDone() in each frame. Answers
// arrive between frames. Releasing the request aborts it.
class HttpRequest {
 public:
  static std::shared_ptr<HttpRequest> Get(std::string address);
  static std::shared_ptr<HttpRequest> Send(HttpCall call);
  ~HttpRequest() { m_Shared->IsAborted = true; }

  bool IsDone() const { return m_IsDone; }
  // The received share of the answer, from 0 to 1.
  float Progress() const { return m_IsDone ? 1.0f : m_Shared->Progress.load(); }
  void Abort();

  bool HasFailed() const { return !m_Answer.Error.empty(); }
  // True if no complete answer has arrived. A status that reports an error is an answer.
  bool HasNetworkError() const { return HasFailed() && m_Answer.Status == 0; }
  const std::string& Error() const { return m_Answer.Error; }
  int Status() const { return m_Answer.Status; }
  std::string_view Header(std::string_view name) const { return m_Answer.Header(name); }
  const std::string& Bytes() const { return m_Answer.Bytes; }
  // The answer as UTF-8, without a byte order mark.
  std::string Text() const;

 private:
  friend class HttpClient;
  // The part of the request that the transfer thread uses too.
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
