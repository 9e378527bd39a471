/*
 * Runs a real HTTP server on a second thread and lets ZarnHttpWebNetModule send it six requests
 * that are queued at once. The server notes what it was asked and answers in the content type of
 * the request. The main thread steps the machine until the receiver has heard five results, then
 * stops the server and compares both records.
 */
#include <gmock/gmock.h>
#include <httplib.h>

#include <chrono>
#include <mutex>
#include <thread>

#include "Machine.h"
#include "engine/reflect/Describe.h"
#include "net/transport/ZarnHttpWebNetModule.h"

namespace net {
namespace {

using testing::ElementsAre;

class QuizSender : public ZarnBaseSystemSender {
 public:
  // The test creates neither class itself. QuizReceiver states no id, yet the module returns it
  // for the 7 that is set here.
  QuizSender() { SystemId = 7; }
};
class QuizReceiver : public ZarnBaseSystemReceiver {
 public:
  void OnReceive(uint8_t messageId, const std::string& json) override {
    Heard.push_back(std::to_string(messageId) + " text " + json);
  }
  void OnReceive(uint8_t messageId, const std::vector<uint8_t>& bytes) override {
    Heard.push_back(std::to_string(messageId) + " bytes " + std::to_string(bytes.size()));
  }
  void OnError(uint8_t messageId, SendResult) override {
    Heard.push_back(std::to_string(messageId) + " error");
  }
  std::vector<std::string> Heard;
};
REGISTER_CLASS(QuizSender, "Test.QuizSender");
REGISTER_CLASS(QuizReceiver, "Test.QuizReceiver");

TEST(HttpQueueTest, SendsOneAfterAnotherAndHandsOverByType) {
  httplib::Server server;
  server.set_keep_alive_max_count(1);
  std::vector<std::string> asked;
  int open = 0;
  std::mutex lock;
  auto answer = [&](const httplib::Request& request, httplib::Response& response) {
    {
      // The lock is released before the pause below, so a second request that overlapped this one
      // could get in and raise the count to 2.
      const std::lock_guard guard(lock);
      asked.push_back(request.path + " " + request.get_param_value("d") + request.body);
      EXPECT_EQ(++open, 1);
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    if (request.path == "/broken") response.status = 500;
    // The type of the answer decides which OnReceive is called: "[1]" arrives as text for JSON and
    // as 3 bytes otherwise.
    const bool isText = request.get_header_value("Content-Type") == "application/json";
    response.set_content("[1]",
                         isText ? "application/json; charset=utf-8" : "application/protobuf");
    const std::lock_guard guard(lock);
    --open;
  };
  server.Get(".*", answer);
  server.Post(".*", answer);
  const int port = server.bind_to_any_port("127.0.0.1");
  std::thread thread([&] { server.listen_after_bind(); });

  Machine machine(false);
  machine.Config->NetworkListClient.Add(
      Endpoint("ZarnHttpWebNetModule", "web", "127.0.0.1", uint16_t(port)));
  machine.Start();
  const auto web = machine.System->GetModule<ZarnHttpWebNetModule>();
  const auto receiver = web->GetReceiverSystem(7).As<QuizReceiver>();
  machine.Run([&] {
    // Queued first but delayed, so it must arrive last without holding up the others.
    web->SendPost(7, 1, "/late", std::string("{}"), 0.05f);
    web->SendGet(7, 2, "/ask", std::string("{\"n\": \"é+&\"}"));
    web->SendPost(7, 3, "/tell", std::string("ไทย"));
    web->SendPost(7, 4, "/broken", std::string("x"));
    // These bytes are FB EF FF, in Base64 "++//". Both characters have to be escaped in the query,
    // since a bare plus would be read as a space.
    web->SendGet(7, 5, "/raw", std::vector<uint8_t>{0xFB, 0xEF, 0xFF});
    // No receiver exists for 8. The request is still sent, but its answer is heard by nobody, so
    // the loop below waits for five results and not six.
    web->SendPost(8, 6, "/nobody", std::vector<uint8_t>{'y'});
  });
  for (int i = 0; i < 2000 && receiver->Heard.size() < 5; ++i) {
    machine.Step(0.001);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  // After the join no other thread touches the list of requests, so it can be read without the
  // lock.
  server.stop();
  thread.join();
  EXPECT_THAT(asked, ElementsAre("/ask/ {\"n\": \"é+&\"}", "/tell ไทย", "/broken x", "/raw/ ++//",
                                 "/nobody y", "/late {}"));
  EXPECT_THAT(receiver->Heard,
              ElementsAre("2 text [1]", "3 text [1]", "4 error", "5 bytes 3", "1 text [1]"));
}

}  // namespace
}  // namespace net
