/*
 * Sets up a curl handle for one call and builds an HttpAnswer from what curl reports. OnHeader and
 * OnBody pass the data on to ReadHeader and Take. The status decides where the body goes: with a
 * 2xx status it goes to the file, if the call names one, and otherwise to memory. OpenFile runs at
 * the first byte for the file, or in Finish if none has come. An error from Fail stops the
 * transfer and takes precedence over curl's own message.
 */
#include "engine/http/HttpTransfer.h"

#include <curl/curl.h>

#include <algorithm>

#include "engine/text/Format.h"
#include "engine/text/Strings.h"

namespace engine {
namespace {

constexpr std::string_view FileScheme = "file:";
constexpr long ConnectSeconds = 20;
constexpr long MaxRedirects = 10;

bool IsControl(char c) {
  // Where char is signed, the bytes of UTF-8 letters are negative and would count as control
  // characters without the cast.
  return static_cast<unsigned char>(c) < 0x20 || c == 0x7f;
}

// Escapes characters that are not allowed in addresses. A file path is escaped completely. In other
// addresses, existing escapes are kept.
std::string EscapeAddress(std::string_view address) {
  // For a file, "a b%" becomes "a%20b%25". In other addresses, "a b%20c" becomes "a%20b%20c".
  const std::string_view special = StartsWithIgnoreCase(address, FileScheme) ? " %?#" : " ";
  std::string escaped;
  for (const char c : address) {
    if (IsControl(c) || special.find(c) != std::string_view::npos) {
      escaped += Format("%{0:X2}", int(static_cast<unsigned char>(c)));
    } else {
      escaped += c;
    }
  }
  return escaped;
}

// The identifier of the content in the server's answer. Weak tags are ignored, because they do not
// guarantee identical bytes.
std::string MarkOf(const HttpAnswer& answer) {
  // A weak tag leads to the date instead. If that is missing too, the mark is empty, and the
  // download cannot be continued later.
  const std::string_view tag = answer.Header("ETag");
  if (!tag.empty() && !tag.starts_with("W/")) return std::string(tag);
  return std::string(answer.Header("Last-Modified"));
}

}  // namespace

HttpTransfer::HttpTransfer(HttpCall call) : m_Call(std::move(call)), m_Handle(curl_easy_init()) {
  const bool isPost = m_Call.Method == HttpMethod::Post;
  const std::string address = EscapeAddress(m_Call.Address);
  curl_easy_setopt(m_Handle, CURLOPT_URL, address.c_str());
  curl_easy_setopt(m_Handle, CURLOPT_PROTOCOLS_STR, "http,https,file");
  // Only requests without a body may follow redirects, so that our data are not sent elsewhere.
  curl_easy_setopt(m_Handle, CURLOPT_FOLLOWLOCATION, isPost ? 0L : 1L);
  // A redirect must not lead to a local file.
  curl_easy_setopt(m_Handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(m_Handle, CURLOPT_MAXREDIRS, MaxRedirects);
  curl_easy_setopt(m_Handle, CURLOPT_CONNECTTIMEOUT, ConnectSeconds);
  // 1.5 seconds become 1500. Less than a millisecond becomes 0, which means no limit.
  curl_easy_setopt(m_Handle, CURLOPT_TIMEOUT_MS, long(m_Call.TimeoutSeconds * 1000));
  // Files continue where they were interrupted, which needs the bytes as they are.
  if (m_Call.File.empty()) curl_easy_setopt(m_Handle, CURLOPT_ACCEPT_ENCODING, "gzip");
  // Curl must not use signals for its timeouts, because they would affect the other threads of the
  // process.
  curl_easy_setopt(m_Handle, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(m_Handle, CURLOPT_QUICK_EXIT, 1L);  // do not wait for a name look-up at the end
  curl_easy_setopt(m_Handle, CURLOPT_ERRORBUFFER, m_ErrorText);
  curl_easy_setopt(m_Handle, CURLOPT_HEADERFUNCTION, &OnHeader);
  // Curl keeps this pointer and the one to m_ErrorText, so the object must stay at its address.
  curl_easy_setopt(m_Handle, CURLOPT_HEADERDATA, this);
  curl_easy_setopt(m_Handle, CURLOPT_WRITEFUNCTION, &OnBody);
  curl_easy_setopt(m_Handle, CURLOPT_WRITEDATA, this);

  for (const auto& [name, value] : m_Call.Headers) {
    std::string line = name + (value.empty() ? ";" : ": " + value);  // ";" sends an empty header
    // A value must not contain further headers.
    std::replace_if(line.begin(), line.end(), IsControl, ' ');
    AddHeader(line);
  }
  if (isPost) {
    curl_easy_setopt(m_Handle, CURLOPT_POST, 1L);
    // Curl does not copy the body, so m_Call.Body must stay unchanged until the end. The explicit
    // size allows zero bytes in it.
    curl_easy_setopt(m_Handle, CURLOPT_POSTFIELDS, m_Call.Body.data());
    curl_easy_setopt(m_Handle, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(m_Call.Body.size()));
    AddHeader("Expect:");  // send the body at once, whatever its size is
  }
  if (!m_Call.File.empty()) {
    m_File.emplace(m_Call.File);
    if (m_File->Size() > 0) {
      // With 999 bytes on disk, this asks for "bytes=999-". Through If-Range, the server sends
      // everything with status 200 if its content no longer matches the mark.
      AddHeader(Format("Range: bytes={0}-", m_File->Size()));
      AddHeader("If-Range: " + m_File->Mark());
    }
  }
  curl_easy_setopt(m_Handle, CURLOPT_HTTPHEADER, m_Headers);
  // Files have no status line. With 200, GoesIntoFile and Finish treat them like a successful
  // answer.
  if (StartsWithIgnoreCase(address, FileScheme)) m_Answer.Status = 200;
}

HttpTransfer::~HttpTransfer() {
  // The handle still refers to the header list, so it goes first.
  curl_easy_cleanup(m_Handle);
  curl_slist_free_all(m_Headers);
}

void HttpTransfer::AddHeader(const std::string& line) {
  m_Headers = curl_slist_append(m_Headers, line.c_str());
}

float HttpTransfer::Progress() const {
  curl_off_t rest = 0;
  curl_easy_getinfo(m_Handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &rest);
  curl_off_t received = 0;
  curl_easy_getinfo(m_Handle, CURLINFO_SIZE_DOWNLOAD_T, &received);
  if (rest <= 0) return 0;
  // The length that curl knows covers only this answer. With 600 bytes from before and 100 of 400
  // received, the result is 700 / 1000 = 0.7. An unknown length gives 0 above.
  return float(double(m_Resumed + received) / double(m_Resumed + rest));
}

std::size_t HttpTransfer::OnHeader(char* line, std::size_t size, std::size_t count,
                                   void* transfer) {
  static_cast<HttpTransfer*>(transfer)->ReadHeader({line, size * count});
  return size * count;
}

void HttpTransfer::ReadHeader(std::string_view line) {
  if (line.starts_with("HTTP/")) {
    // A new answer starts. The previous one was a redirect or "continue".
    const std::size_t blank = line.find(' ');
    m_Answer = {};
    // Of "HTTP/1.1 206 Partial Content", this takes the blank and the three digits.
    if (blank != line.npos) m_Answer.Status = TryParseInt(line.substr(blank, 4)).value_or(0);
    return;
  }
  // Only the first colon separates, so a value such as a time may contain more.
  const std::size_t colon = line.find(':');
  if (colon == line.npos) return;
  m_Answer.Headers.emplace_back(Trim(line.substr(0, colon)), Trim(line.substr(colon + 1)));
}

std::size_t HttpTransfer::OnBody(char* bytes, std::size_t size, std::size_t count, void* transfer) {
  const bool isTaken = static_cast<HttpTransfer*>(transfer)->Take({bytes, size * count});
  // Any other number than the one received makes curl end the transfer.
  return isTaken ? size * count : 0;
}

bool HttpTransfer::Take(std::string_view bytes) {
  // Must come before counting, because OpenFile sets m_Received to the size of the old part.
  // MaxBytes thus limits the whole file, not only the new bytes.
  if (GoesIntoFile() && !m_HasBegun && !OpenFile()) return false;
  m_Received += int64_t(bytes.size());
  if (m_Received > m_Call.MaxBytes) {
    return Fail(Format("the answer has more than {0} bytes", m_Call.MaxBytes));
  }
  // The body of an error status also ends up here, so it does not get into the file.
  if (!GoesIntoFile()) {
    m_Answer.Bytes += bytes;
    return true;
  }
  return m_File->Write(bytes) || Fail("cannot write " + m_File->Path());
}

bool HttpTransfer::OpenFile() {
  m_HasBegun = true;
  if (m_Answer.Status == 206) {
    const std::string start = Format("bytes {0}-", m_File->Size());
    // The new bytes fit only if they start exactly where the file ends, for example "bytes 999-"
    // after 999 bytes. Otherwise the part is deleted, and a later attempt starts from nothing.
    if (!m_Answer.Header("Content-Range").starts_with(start)) {
      m_File->Discard();
      return Fail("the server went on from another place than it was asked to");
    }
    m_Received = m_Resumed = m_File->Size();
    return m_File->Continue() || Fail("cannot write " + m_File->Path());
  }
  return m_File->StartOver(MarkOf(m_Answer)) || Fail("cannot write " + m_File->Path());
}

bool HttpTransfer::Fail(std::string error) {
  m_Answer.Error = std::move(error);
  return false;
}

HttpAnswer HttpTransfer::Finish(int result) {
  // An answer without a body has not opened the file yet, so it is done here. If the transfer
  // failed, the part and its mark stay for a later attempt.
  if (result == CURLE_OK && GoesIntoFile() && (m_HasBegun || OpenFile()) && !m_File->Finish()) {
    Fail("cannot write " + m_File->Path());
  }
  if (result != CURLE_OK && m_Answer.Error.empty()) {
    m_Answer.Error = m_ErrorText[0] ? m_ErrorText : curl_easy_strerror(CURLcode(result));
  }
  if (!m_Answer.Error.empty()) {
    // Status 0 marks a network error for HttpRequest. A bad HTTP status, in contrast, is kept next
    // to its error text.
    m_Answer.Status = 0;
  } else if (m_Answer.Status / 100 != 2) {
    // The server's file is shorter than ours.
    if (m_File && m_Answer.Status == 416) m_File->Discard();
    m_Answer.Error = Format("HTTP status {0}", m_Answer.Status);
  }
  return std::move(m_Answer);
}

}  // namespace engine
