#pragma once

#include <deque>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "net/transport/ZarnBaseNetModule.h"
#include "net/transport/ZarnHttpWebNetDefine.h"

namespace engine {
class HttpRequest;
struct HttpCall;
}  // namespace engine

namespace net {

class ZarnHttpWebNetModule;

// Base of the classes that send the requests of one system.
class ZarnBaseSystemSender : public engine::Tracked {
 public:
  virtual void SetDataType(HttpWebDataType type) { dataType = type; }
  virtual void Init(engine::Ref<ZarnHttpWebNetModule> owner) { module = owner; }

  engine::Ref<ZarnHttpWebNetModule> module;
  std::string systemUrl;
  HttpWebDataType dataType = HttpWebDataType::Json;
  int32_t SystemId = 0;
};

// Base of the classes that receive the answers of one system. An answer has the message id of its
// request.
class ZarnBaseSystemReceiver : public engine::Tracked {
 public:
  virtual void OnReceive(uint8_t messageId, const std::string& json) = 0;
  virtual void OnReceive(uint8_t messageId, const std::vector<uint8_t>& bytes) = 0;
  virtual void OnError(uint8_t messageId, SendResult result) = 0;
  virtual void Init(engine::Ref<ZarnHttpWebNetModule> /*module*/) {}
};

struct ZarnHttpWebNetRequestPacket {
  int32_t SystemId = 0;
  uint8_t MessageId = 0;
  std::string ApiUrl;
  std::vector<uint8_t> ProtobufData;
  std::string JsonData;
  HttpWebRequestType RequestType = HttpWebRequestType::Get;
  HttpWebDataType DataType = HttpWebDataType::Json;

  engine::HttpCall CreateWebRequest() const;
};

// Sends requests to the web server one after another, and passes each answer to the receiver of its
// system.
class ZarnHttpWebNetModule : public ZarnBaseNetModule {
 public:
  void SendPost(int32_t systemId, uint8_t messageId, const std::string& api, std::string json,
                float delaySeconds = 0);
  void SendPost(int32_t systemId, uint8_t messageId, const std::string& api,
                std::vector<uint8_t> bytes, float delaySeconds = 0);
  void SendGet(int32_t systemId, uint8_t messageId, const std::string& api, std::string json,
               float delaySeconds = 0);
  void SendGet(int32_t systemId, uint8_t messageId, const std::string& api,
               std::vector<uint8_t> bytes, float delaySeconds = 0);
  engine::Ref<ZarnBaseSystemSender> GetSenderSystem(int32_t systemId) const;
  engine::Ref<ZarnBaseSystemReceiver> GetReceiverSystem(int32_t systemId) const;

  void Init(const Shared<ZarnNetworkConfig>& config) override;
  bool IsConnected(int /*channel*/) override { return true; }
  // Reads host, port and secret from the configuration.
  void UpdateConfigData();

 private:
  struct System {
    std::unique_ptr<ZarnBaseSystemSender> Sender;
    std::unique_ptr<ZarnBaseSystemReceiver> Receiver;
  };

  engine::Routine Queue(ZarnHttpWebNetRequestPacket packet, float delaySeconds);
  engine::Routine SendQueued();
  void HandOver(const ZarnHttpWebNetRequestPacket& packet, const engine::HttpRequest& request);

  std::deque<ZarnHttpWebNetRequestPacket> m_WebPackets;
  engine::RoutineHandle m_Sending;
  std::map<int32_t, System> m_Systems;
  Shared<ZarnNetworkConfig> m_Config;
};

}  // namespace net
