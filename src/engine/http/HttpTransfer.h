#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/http/DownloadFile.h"
#include "engine/http/HttpRequest.h"

struct curl_slist;

namespace engine {

// One request on the transfer thread.
class HttpTransfer {
 public:
  explicit HttpTransfer(HttpCall call);
  ~HttpTransfer();
  HttpTransfer(const HttpTransfer&) = delete;

  void* Handle() const { return m_Handle; }
  const std::string& File() const { return m_Call.File; }
  int SilentSeconds() const { return m_Call.SilentSeconds; }
  // From 0 to 1.
  float Progress() const;
  // Returns the answer of a transfer that has ended with this result code of the library.
  HttpAnswer Finish(int result);

 private:
  static std::size_t OnHeader(char* line, std::size_t size, std::size_t count, void* transfer);
  static std::size_t OnBody(char* bytes, std::size_t size, std::size_t count, void* transfer);
  void AddHeader(const std::string& line);
  void ReadHeader(std::string_view line);
  bool Take(std::string_view bytes);
  // Called before the first byte. Decides whether the answer continues what the file already has.
  bool OpenFile();
  bool GoesIntoFile() const { return m_File && m_Answer.Status / 100 == 2; }
  // Ends the transfer with an error of our own.
  bool Fail(std::string error);

  HttpCall m_Call;
  void* m_Handle = nullptr;
  curl_slist* m_Headers = nullptr;
  std::optional<DownloadFile> m_File;
  HttpAnswer m_Answer;
  int64_t m_Received = 0;  // bytes, including those that the file already had
  int64_t m_Resumed = 0;   // bytes that the file already had
  bool m_HasBegun = false;
  char m_ErrorText[256] = {};
};

}  // namespace engine
