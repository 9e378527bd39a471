/*
 * Gives a test a complete program in one object: an application, a network configuration and the
 * client and server modules made from it. The test fills the channel lists of Config, calls Start,
 * and then alternates between Run, for calls into the program, and Step, which lets time pass.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "net/transport/MemoryNetwork.h"
#include "net/transport/ZarnNetworkSystem.h"
#include "net/transport/ZarnUdpRakNetClientModule.h"
#include "net/transport/ZarnUdpRakNetServerModule.h"

namespace net {

// The module is given by its short name: "ZarnHttpWebNetModule" becomes
// "Zarn.Core.Network.ZarnHttpWebNetModule".
inline ZarnNetworkInformation Endpoint(const std::string& module, const std::string& description,
                                       const std::string& ip, uint16_t port) {
  ZarnNetworkInformation entry;
  entry.Name = "Zarn.Core.Network." + module;
  entry.Description = description;
  entry.Ip = ip;
  entry.Port = port;
  return entry;
}

// A program with a network service. A test can have several and advances them in turn.
class Machine {
 public:
  explicit Machine(bool isServer, std::vector<std::string> arguments = {},
                   std::vector<std::string> contentFolders = {})
      : Application(
            {.ContentFolders = std::move(contentFolders), .Arguments = std::move(arguments)}) {
    Run([&] {
      framework::ZarnFrameWorkStatic::Current().IsServer = isServer;
      engine::Local<engine::Log>().PrintsToConsole = false;
      // Keeps the log of this machine apart from those of others, so that a test can search it for
      // a message.
      engine::Local<engine::Log>().Written.Add(
          this, [this](const engine::LogEntry& entry) { Log += entry.Text + "\n"; });
    });
    // Machines share this password and can therefore connect, unless a test changes it.
    Config->ConnectionPassword = "open sesame";
  }

  void Start() {
    Run([&] {
      System = engine::Object::Create("Network")->AddComponent<ZarnNetworkSystem>();
      System->Init(Config);
      // Either reference stays empty if Config names no such module for the role.
      Client = System->GetModule<ZarnUdpRakNetClientModule>();
      Server = System->GetModule<ZarnUdpRakNetServerModule>();
    });
  }
  template <class Call>
  void Run(Call call) {
    // Current() and Local refer to this machine only while the scope lives, which matters as soon
    // as a test has several.
    engine::Application::Scope scope(Application);
    call();
  }
  void Step(double seconds) { Application.Step(seconds); }

  engine::Application Application;
  Shared<ZarnNetworkConfig> Config = engine::New<ZarnNetworkConfig>();
  engine::Ref<ZarnNetworkSystem> System;
  engine::Ref<ZarnUdpRakNetClientModule> Client;
  engine::Ref<ZarnUdpRakNetServerModule> Server;
  std::string Log;
};

}  // namespace net
