/*
 * Sends web requests one at a time and gives each answer to the receiver stored under the
 * request's system id. SendPost and SendGet pack their arguments and start Queue, which completes
 * the address, waits for the delay and appends the packet. SendQueued takes packets from the
 * front, waits for each answer and calls HandOver. Init must come first, because it creates the
 * receivers and builds the server URL that Queue reads.
 */
#include "net/transport/ZarnHttpWebNetModule.h"

#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/http/HttpRequest.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Base64.h"
#include "engine/text/Format.h"
#include "engine/text/Url.h"
#include "framework/core/ZarnReflectionHelpers.h"
#include "net/transport/ZarnNetworkConfig.h"

namespace net {
namespace {

// A server that does not answer must not block the queue for ever.
constexpr double MostSeconds = 30;

}  // namespace

REGISTER_CLASS(ZarnHttpWebNetModule, "Zarn.Core.Network.ZarnHttpWebNetModule");

engine::HttpCall ZarnHttpWebNetRequestPacket::CreateWebRequest() const {
  const bool isJson = DataType == HttpWebDataType::Json;
  // The string serves as a byte buffer here. It is built from a range, so zero bytes in the data
  // do not cut it short.
  const std::string body =
      isJson ? JsonData : std::string(ProtobufData.begin(), ProtobufData.end());
  engine::HttpCall call;
  call.Address = ApiUrl;
  call.Headers = {{"Content-Type", isJson ? "application/json" : "application/protobuf"}};
  call.TimeoutSeconds = MostSeconds;
  if (RequestType == HttpWebRequestType::Post) {
    call.Method = engine::HttpMethod::Post;
    call.Body = body;
  } else {
    // A GET carries its data in the address: the path "/a" with the JSON text 5 ends in "/a/?d=5".
    // Protobuf data is not text, so it becomes Base64 first, which turns 300 bytes into 400
    // characters before escaping.
    call.Address += "/?d=" + engine::EscapeUrl(isJson ? body : engine::EncodeBase64(body));
  }
  return call;
}

void ZarnHttpWebNetModule::Init(const Shared<ZarnNetworkConfig>& config) {
  m_Config = config;
  UpdateConfigData();
  // Senders and receivers are paired by their position in the lists.
  const auto senders =
      framework::ZarnReflectionHelpers::GetAllDerivedTypes(typeid(ZarnBaseSystemSender));
  const auto receivers =
      framework::ZarnReflectionHelpers::GetAllDerivedTypes(typeid(ZarnBaseSystemReceiver));
  // Ends with the shorter list: of three senders and two receivers, the third sender is not
  // created.
  for (std::size_t i = 0; i < senders.size() && i < receivers.size(); ++i) {
    System system{senders[i]->Create<ZarnBaseSystemSender>(),
                  receivers[i]->Create<ZarnBaseSystemReceiver>()};
    system.Sender->Init(this);
    system.Receiver->Init(this);
    // The id is read after Init, so a sender may still set it there. If two senders have the same
    // id, the later pair replaces the earlier one.
    m_Systems[system.Sender->SystemId] = std::move(system);
  }
}

// Needs m_Config. If several entries name this class, the last one counts; if none does, the URL
// is built from the values that are already there.
void ZarnHttpWebNetModule::UpdateConfigData() {
  ZarnHttpWebNetDefine& define = ZarnHttpWebNetDefine::Current();
  for (const ZarnNetworkInformation& entry : m_Config->NetworkList()) {
    if (entry.Name != GetClass()->FullName()) continue;
    define.FixedFrontServerIP = entry.Ip;
    define.FixedFrontServerPort = entry.Port;
    define.FixedAppSecret = entry.AppSecret;
  }
  define.FixedFrontServerURL =
      "http://" + define.FixedFrontServerIP + ":" + std::to_string(define.FixedFrontServerPort);
}

// Does not wait for the answer, which goes to the receiver of systemId. The byte field stays
// empty, because a Json packet is sent from its text alone.
void ZarnHttpWebNetModule::SendPost(int32_t systemId, uint8_t messageId, const std::string& api,
                                    std::string json, float delaySeconds) {
  StartRoutine(Queue({systemId,
                      messageId,
                      api,
                      {},
                      std::move(json),
                      HttpWebRequestType::Post,
                      HttpWebDataType::Json},
                     delaySeconds));
}

void ZarnHttpWebNetModule::SendPost(int32_t systemId, uint8_t messageId, const std::string& api,
                                    std::vector<uint8_t> bytes, float delaySeconds) {
  StartRoutine(Queue({systemId, messageId, api, std::move(bytes), "", HttpWebRequestType::Post,
                      HttpWebDataType::Protobuf},
                     delaySeconds));
}

void ZarnHttpWebNetModule::SendGet(int32_t systemId, uint8_t messageId, const std::string& api,
                                   std::string json, float delaySeconds) {
  StartRoutine(Queue({systemId,
                      messageId,
                      api,
                      {},
                      std::move(json),
                      HttpWebRequestType::Get,
                      HttpWebDataType::Json},
                     delaySeconds));
}

void ZarnHttpWebNetModule::SendGet(int32_t systemId, uint8_t messageId, const std::string& api,
                                   std::vector<uint8_t> bytes, float delaySeconds) {
  StartRoutine(Queue({systemId, messageId, api, std::move(bytes), "", HttpWebRequestType::Get,
                      HttpWebDataType::Protobuf},
                     delaySeconds));
}

// Null if Init has created no such system. The module remains the owner of the sender.
engine::Ref<ZarnBaseSystemSender> ZarnHttpWebNetModule::GetSenderSystem(int32_t systemId) const {
  const auto found = m_Systems.find(systemId);
  return found == m_Systems.end() ? nullptr : found->second.Sender.get();
}

engine::Ref<ZarnBaseSystemReceiver> ZarnHttpWebNetModule::GetReceiverSystem(
    int32_t systemId) const {
  const auto found = m_Systems.find(systemId);
  return found == m_Systems.end() ? nullptr : found->second.Receiver.get();
}

// The packet is taken by value, because the routine may outlive the caller's arguments during the
// delay.
engine::Routine ZarnHttpWebNetModule::Queue(ZarnHttpWebNetRequestPacket packet,
                                            float delaySeconds) {
  // Completed before the delay, so a later change of the configuration does not redirect a waiting
  // packet.
  packet.ApiUrl = ZarnHttpWebNetDefine::Current().FixedFrontServerURL + packet.ApiUrl;
  if (delaySeconds > 0) co_await engine::Seconds(delaySeconds);
  // Appended only after the delay, so a delayed packet does not hold up those sent in the
  // meantime.
  m_WebPackets.push_back(std::move(packet));
  // Only one SendQueued may run, or requests would overlap. A running one finds the new packet
  // when it checks the queue again.
  if (!m_Sending.IsRunning()) m_Sending = StartRoutine(SendQueued());
}

engine::Routine ZarnHttpWebNetModule::SendQueued() {
  while (!m_WebPackets.empty()) {
    // Moved out before the wait, so that the packet is still at hand for HandOver when the answer
    // arrives.
    const ZarnHttpWebNetRequestPacket packet = std::move(m_WebPackets.front());
    m_WebPackets.pop_front();
    const auto request = engine::HttpRequest::Send(packet.CreateWebRequest());
    co_await request;
    engine::Guard([&] { HandOver(packet, *request); });
  }
}

void ZarnHttpWebNetModule::HandOver(const ZarnHttpWebNetRequestPacket& packet,
                                    const engine::HttpRequest& request) {
  const engine::Ref<ZarnBaseSystemReceiver> receiver = GetReceiverSystem(packet.SystemId);
  if (request.HasFailed()) {
    // For example, message 7 gives 1 + 100 * 7 = 701.
    const int32_t code = ZarnHttpWebNetDefine::GetErrorCode(packet.MessageId, SendResult::Error);
    engine::LogError(engine::Format("A web request of system {0} failed with code {1}: {2}",
                                    packet.SystemId, code, request.Error()));
    if (receiver) receiver->OnError(packet.MessageId, SendResult::Error);
    return;
  }
  // A failure is logged even without a receiver, but an answer that nobody receives is dropped
  // silently.
  if (!receiver) return;
  const std::string_view type = request.Header("Content-Type");
  // Searches within the header, because a charset may follow the type. The type of the answer
  // selects the overload, not that of the request; an answer of another type is dropped.
  if (type.find("application/json") != std::string_view::npos) {
    receiver->OnReceive(packet.MessageId, request.Text());
  } else if (type.find("application/protobuf") != std::string_view::npos) {
    receiver->OnReceive(packet.MessageId,
                        std::vector<uint8_t>(request.Bytes().begin(), request.Bytes().end()));
  }
}

}  // namespace net
