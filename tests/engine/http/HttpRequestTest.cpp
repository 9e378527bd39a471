/*
 * Sends requests to a local HTTP server that runs on its own thread, and checks what they report
 * about status, text, headers and errors. The tests register handlers, send a call, and step the
 * application until the request is done. Handlers run on the server's threads, so counters and
 * flags shared with them while they run are atomic. A handler that must not answer waits in Hold
 * until the fixture is destroyed.
 */
#include "engine/http/HttpRequest.h"

#include <gtest/gtest.h>
#include <httplib.h>
#include <sys/stat.h>

#include <atomic>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/core/Application.h"
#include "engine/device/Files.h"
#include "engine/text/Format.h"

namespace engine {
namespace {

using namespace std::chrono_literals;
using RequestPointer = std::shared_ptr<HttpRequest>;

class HttpRequestTest : public testing::Test {
 protected:
  HttpRequestTest() {
    // A held request occupies its thread until the end, so the pool must be larger than the 20
    // requests that one test holds at once.
    m_Server.new_task_queue = [] { return new httplib::ThreadPool(24); };
    // The server closes a connection after one answer, so an idle connection does not keep a
    // thread from the pool.
    m_Server.set_keep_alive_max_count(1);
    // The system picks a free port. Binding happens before the thread starts, so m_Port is known
    // before a test builds an address.
    m_Port = m_Server.bind_to_any_port("127.0.0.1");
    m_Thread = std::thread([this] { m_Server.listen_after_bind(); });
    while (!m_Server.is_running()) std::this_thread::sleep_for(1ms);
  }
  ~HttpRequestTest() override {
    // This must come before stop and join. The server's thread ends only after its handlers have
    // returned, and those in Hold return only once this flag is set.
    m_IsOver = true;
    m_Server.stop();
    m_Thread.join();
  }

  std::string Address(const std::string& path) {
    return Format("http://127.0.0.1:{0}{1}", m_Port, path);
  }
  // Waits in real time, because the network does not follow the simulated clock.
  bool Wait(const std::function<bool()>& condition) {
    // Gives up after 10,000 rounds of at least 1 ms, so a condition that never comes true fails
    // the test after ten seconds or more instead of hanging it.
    for (int i = 0; i < 10'000 && !condition(); ++i) {
      m_Application.Step(0.001);
      std::this_thread::sleep_for(1ms);
    }
    return condition();
  }
  RequestPointer Run(HttpCall call) {
    RequestPointer request = HttpRequest::Send(std::move(call));
    // A request that does not finish is recorded as a failure but still returned, so the caller's
    // own checks run as well.
    EXPECT_TRUE(Wait([&] { return request->IsDone(); }));
    return request;
  }
  RequestPointer Get(const std::string& path) { return Run({.Address = Address(path)}); }
  // Keeps a request waiting until the end of the test.
  void Hold() {
    // Counted before the wait, so a test can see how many requests are held at the same time.
    ++m_Held;
    while (!m_IsOver) std::this_thread::sleep_for(1ms);
  }

  Application m_Application;
  Application::Scope m_Scope{m_Application};
  std::atomic<bool> m_IsOver = false;
  std::atomic<int> m_Held = 0;
  httplib::Server m_Server;
  int m_Port = 0;
  std::thread m_Thread;
};

TEST_F(HttpRequestTest, PostsABodyAndReadsTheAnswer) {
  // The length is given because the text contains a zero byte, which would otherwise end it after
  // the first letter.
  const std::string body("a\0b\r\n", 5);
  std::string received, kind, key;
  m_Server.Post("/result", [&](const httplib::Request& request, httplib::Response& response) {
    received = request.body;
    kind = request.get_header_value("Content-Type");
    key = request.get_header_value("X-Key") + "|" + request.get_header_value("Hidden");
    response.set_header("X-Answer", "yes");
    // The answer starts with the UTF-8 byte order mark, which Text() leaves out.
    response.set_content("\xEF\xBB\xBF{\"ok\":1}", "application/json");
  });
  const RequestPointer request = Run({.Address = Address("/result"),
                                      .Method = HttpMethod::Post,
                                      .Headers = {{"Content-Type", "application/protobuf"},
                                                  {"X-Empty", ""},
                                                  {"X-Key", "1\r\nHidden: 2"}},
                                      .Body = body});
  EXPECT_EQ(received, body);
  EXPECT_EQ(kind, "application/protobuf");
  // The two line break characters in the value arrive as two spaces. Nothing follows the bar,
  // because the rest of the value did not become a header of its own.
  EXPECT_EQ(key, "1  Hidden: 2|");
  EXPECT_FALSE(request->HasFailed()) << request->Error();
  EXPECT_EQ(request->Status(), 200);
  EXPECT_EQ(request->Header("x-answer"), "yes");
  EXPECT_EQ(request->Text(), "{\"ok\":1}");
  EXPECT_EQ(request->Progress(), 1);
}

TEST_F(HttpRequestTest, TellsStatusErrorsFromNetworkErrors) {
  m_Server.Get("/broken", [](const auto&, httplib::Response& response) {
    response.status = 500;
    response.set_content("sorry", "text/plain");
  });
  m_Server.Get("/cut", [](const auto&, httplib::Response& response) {
    // Promises 100 bytes, sends 4 and then breaks off. The request must report status 0, although
    // the server had begun a normal answer.
    response.set_content_provider(100, "text/plain", [](size_t, size_t, httplib::DataSink& sink) {
      sink.write("half", 4);
      return false;
    });
  });
  m_Server.Get("/large", [](const auto&, httplib::Response& response) {
    response.set_chunked_content_provider("text/plain", [](size_t, httplib::DataSink& sink) {
      const std::string many(10'000, 'x');
      return sink.write(many.data(), many.size());  // never ends
    });
  });
  m_Server.Get("/slow", [this](const auto&, auto&) { Hold(); });
  m_Server.Get("/to-file", [](const auto&, httplib::Response& response) {
    // A redirect from the network must not lead to a local file, so this has to end as a network
    // error.
    response.set_redirect("file:///etc/passwd");
  });
  m_Server.Get("/moved",
               [](const auto&, httplib::Response& response) { response.set_redirect("/there"); });
  m_Server.Get("/there", [](const auto&, httplib::Response& response) {
    response.set_content("here", "text/plain");
  });

  // A status of 0 means that no complete, acceptable answer came. Statuses such as 404 and 500 are
  // failures too, but not network errors, and their text can still be read.
  const struct {
    std::string Address;
    int Status;
    bool IsNetworkError;
    std::string Text;
  } cases[] = {
      {Address("/moved"), 200, false, "here"},
      {Address("/broken"), 500, false, "sorry"},
      {Address("/nowhere"), 404, false, ""},
      {Address("/cut"), 0, true, "half"},
      {Address("/large"), 0, true, std::string(30'000, 'x')},
      {Address("/slow"), 0, true, ""},
      {Address("/to-file"), 0, true, ""},
      {"http://127.0.0.1:1/", 0, true, ""},
      {"gopher://127.0.0.1/", 0, true, ""},
      {"", 0, true, ""},
  };
  for (const auto& expected : cases) {
    SCOPED_TRACE(expected.Address);
    // Only the held request gets a time limit. The value 0 does not end the other calls at once.
    const double timeout = expected.Address.ends_with("/slow") ? 0.2 : 0;
    const RequestPointer request =
        Run({.Address = expected.Address, .MaxBytes = 30'000, .TimeoutSeconds = timeout});
    EXPECT_EQ(request->Status(), expected.Status);
    EXPECT_EQ(request->HasFailed(), expected.Status != 200) << request->Error();
    EXPECT_EQ(request->HasNetworkError(), expected.IsNetworkError) << request->Error();
    if (!expected.IsNetworkError) EXPECT_EQ(request->Text(), expected.Text);
  }
}

TEST_F(HttpRequestTest, ASlowAnswerMayTakeItsTimeButASilentOneEnds) {
  std::atomic<bool> isEnough = false;
  m_Server.Get("/slow", [&](const auto&, httplib::Response& response) {
    response.set_chunked_content_provider("image/png", [&](size_t, httplib::DataSink& sink) {
      // One byte every 10 ms keeps this answer far from 2 s of silence, however long it takes in
      // total.
      std::this_thread::sleep_for(10ms);
      if (isEnough) sink.done();
      return isEnough || sink.write("x", 1);
    });
  });
  m_Server.Get("/silent", [this](const auto&, auto&) { Hold(); });
  const RequestPointer slow = HttpRequest::Send({.Address = Address("/slow"), .SilentSeconds = 2});
  const RequestPointer silent =
      HttpRequest::Send({.Address = Address("/silent"), .SilentSeconds = 2});
  // Three seconds are longer than the permitted silence of 2 s, so a limit on the total time would
  // already have ended both requests.
  const auto end = std::chrono::steady_clock::now() + 3s;
  EXPECT_TRUE(Wait([&] { return std::chrono::steady_clock::now() > end; }));
  EXPECT_FALSE(slow->IsDone()) << slow->Error();
  EXPECT_FALSE(silent->IsDone()) << "the line still carries the other answer";
  // Lets the slow answer end properly. From then on nothing arrives at all, so the silent request
  // runs into its limit.
  isEnough = true;
  EXPECT_TRUE(Wait([&] { return slow->IsDone() && silent->IsDone(); }));
  EXPECT_FALSE(slow->HasFailed()) << slow->Error();
  EXPECT_TRUE(silent->HasNetworkError());
}

TEST_F(HttpRequestTest, AFrozenGameHasNotWaitedInVain) {
  m_Server.Get("/late", [](const auto&, httplib::Response& response) {
    std::this_thread::sleep_for(200ms);
    response.set_content("here", "text/plain");
  });
  // The answer is ready after 200 ms, well within the permitted second of silence.
  const RequestPointer late = HttpRequest::Send({.Address = Address("/late"), .SilentSeconds = 1});
  // This holds up all transfers until somebody writes into the pipe.
  const std::string pipe = m_Application.PersistentFolder() + "/pipe";
  ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
  // Opening a pipe for reading blocks until another side opens it for writing.
  const RequestPointer frozen = HttpRequest::Get("file:///" + pipe);
  // The pause is longer than the permitted silence of 1 s. Time in which the transfers themselves
  // stood still must not count against the waiting request.
  std::this_thread::sleep_for(1500ms);
  // The temporary stream closes at the end of the statement, so the reader gets its two bytes and
  // then the end of the file.
  std::ofstream(pipe) << "on";
  EXPECT_TRUE(Wait([&] { return late->IsDone(); }));
  EXPECT_EQ(late->Text(), "here") << late->Error();
}

TEST_F(HttpRequestTest, TakesCompressedAnswers) {
  const std::string table(100'000, '7');
  m_Server.Get("/table", [&](const auto&, httplib::Response& response) {
    response.set_content(table, "application/json");
  });
  const RequestPointer request = Get("/table");
  // The header still names the compression, while Text() returns the unpacked 100,000 characters.
  EXPECT_EQ(request->Header("Content-Encoding"), "gzip");
  EXPECT_EQ(request->Text(), table);
}

TEST_F(HttpRequestTest, ReadsFilesByTheirPlainPath) {
  const std::string path = m_Application.PersistentFolder() + "/50% of #1?.txt";
  ASSERT_TRUE(ReplaceFile(path, "mine"));
  EXPECT_EQ(Run({.Address = "file:///" + path})->Text(), "mine");
  EXPECT_TRUE(Run({.Address = "file:///" + path + "x"})->HasNetworkError());
}

TEST_F(HttpRequestTest, RunsMoreThanTenAtOnceAndEndsWithoutWaitingForAny) {
  m_Server.Get("/held", [this](const auto&, auto&) { Hold(); });
  const auto start = std::chrono::steady_clock::now();
  {
    // An application of its own, so that leaving the block destroys it while its requests are
    // still held. The handlers are released only by the fixture's destructor, so an end that
    // waited for answers would never come.
    Application application;
    Application::Scope scope(application);
    std::vector<RequestPointer> requests;
    for (int i = 0; i < 20; ++i) requests.push_back(HttpRequest::Get(Address("/held")));
    EXPECT_TRUE(Wait([&] { return m_Held > 10; }));
  }
  EXPECT_LT(std::chrono::steady_clock::now() - start, 5s);
}

TEST_F(HttpRequestTest, StopsWhenItIsLetGo) {
  std::atomic<int> streams = 0, closed = 0;
  m_Server.Get("/endless", [&](const auto&, httplib::Response& response) {
    ++streams;
    response.set_chunked_content_provider(
        "image/png",  // is not compressed, so every byte is sent at once
        [this](size_t, httplib::DataSink& sink) {
          std::this_thread::sleep_for(1ms);
          return !m_IsOver && sink.write("x", 1);
        },
        [&](bool) { ++closed; });
  });
  RequestPointer called = HttpRequest::Get(Address("/endless"));
  RequestPointer released = HttpRequest::Get(Address("/endless"));
  EXPECT_TRUE(Wait([&] { return streams == 2; }));
  // The two requests stop in different ways, one by an explicit call and the other because its
  // last owner lets go of it.
  called->Abort();
  released.reset();
  // Abort takes effect at once, without a step of the application in between.
  EXPECT_TRUE(called->IsDone() && called->HasNetworkError());
  EXPECT_TRUE(Wait([&] { return closed == 2; }));
}

TEST_F(HttpRequestTest, ContinuesADownloadOfTheSameContent) {
  std::string content(1000, 'a'), tag = "\"one\"", range;
  // The server breaks off after this many bytes while it still promises the full length, so a
  // smaller value than the content's size makes the download fail.
  std::size_t cutAt = 0;
  m_Server.Get("/patch", [&](const httplib::Request& request, httplib::Response& response) {
    range = request.get_header_value("Range");
    // This server supports ranges, but ignores the tag that they depend on.
    if (request.get_header_value("If-Range") != tag) {
      const_cast<httplib::Request&>(request).ranges.clear();
    }
    response.set_header("ETag", tag);
    response.set_content_provider(content.size(), "application/octet-stream",
                                  [&](size_t offset, size_t, httplib::DataSink& sink) {
                                    if (offset >= cutAt) return false;
                                    return sink.write(&content[offset], cutAt - offset);
                                  });
  });
  // The test does not create these folders, so the download has to.
  const std::string file = m_Application.PersistentFolder() + "/Download/deep/patch";
  const auto download = [&](std::size_t bytes) {
    cutAt = bytes;
    const RequestPointer request = Run({.Address = Address("/patch"), .File = file});
    return !request->HasFailed() && ReadWholeFile(file) == content;
  };

  EXPECT_FALSE(download(600));
  // The partial content is kept apart, and the target does not exist until the download is
  // complete.
  EXPECT_FALSE(ReadWholeFile(file));
  EXPECT_FALSE(download(800));
  // After 600 bytes the next call asks again for the last one it has, at offset 599. The range
  // therefore names an existing byte even if the whole content had already arrived.
  EXPECT_EQ(range, "bytes=599-");
  EXPECT_TRUE(download(1000));
  EXPECT_EQ(range, "bytes=799-");

  content = std::string(1000, 'b');
  tag = "\"two\"";
  EXPECT_FALSE(download(500));
  EXPECT_EQ(ReadWholeFile(file), std::string(1000, 'a')) << "it stays until the new one is here";
  content = std::string(700, 'c');
  // The 500 bytes kept from the second content carry another tag. They must be dropped, or the
  // result would mix two contents.
  tag = "\"three\"";
  EXPECT_TRUE(download(700));
}

}  // namespace
}  // namespace engine
