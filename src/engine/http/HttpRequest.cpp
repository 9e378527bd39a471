/*
 * Passes calls to the application's HttpClient and keeps one answer for each request. Abort and
 * the client both end in Finish, where the first one wins and later ones are ignored.
 */
#include "engine/http/HttpRequest.h"

#include "engine/core/Application.h"
#include "engine/http/HttpClient.h"
#include "engine/text/Strings.h"

namespace engine {

std::string_view HttpAnswer::Header(std::string_view name) const {
  for (const auto& [key, value] : Headers) {
    // If a header occurs several times, the first one counts. The view points into this answer.
    if (EqualsIgnoreCase(key, name)) return value;
  }
  return {};
}

std::shared_ptr<HttpRequest> HttpRequest::Get(std::string address) {
  HttpCall call;
  call.Address = std::move(address);
  return Send(std::move(call));
}

std::shared_ptr<HttpRequest> HttpRequest::Send(HttpCall call) {
  const std::shared_ptr<HttpRequest> request(new HttpRequest());
  Local<HttpClient>().Send(std::move(call), request);
  return request;
}

void HttpRequest::Abort() {
  if (m_IsDone) return;
  // The transfer thread removes the transfer in a later round, while the caller sees the request
  // as done at once.
  m_Shared->IsAborted = true;
  HttpAnswer nothing;
  nothing.Error = "aborted";
  Finish(std::move(nothing));
}

void HttpRequest::Finish(HttpAnswer answer) {
  if (m_IsDone) return;
  m_Answer = std::move(answer);
  m_IsDone = true;
}

std::string HttpRequest::Text() const {
  std::string_view text = m_Answer.Bytes;
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
  return RepairUtf8(text);
}

}  // namespace engine
