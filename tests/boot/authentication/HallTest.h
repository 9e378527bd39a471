/*
 * Connects a simulated phone to a simulated lobby, so that tests of accounts and logins can begin
 * in the hall. The constructor starts the lobby, then the phone's services, and then steps both
 * until the connection stands. Afterwards a test calls the phone's code directly, answers as the
 * lobby through m_Lobby.Run, and uses Step to let messages travel between them.
 */
#pragma once

#include <gtest/gtest.h>

#include <string>

#include "../../framework/Services.h"
#include "../../framework/layers/PartOf.h"
#include "../../net/transport/Machine.h"
#include "SignInStandIns.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "framework/layers/VornControllerSystem.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/MessageIds.h"
#include "online/authentication/ZarnAuthenticationLocalCache.h"

namespace boot {

// A phone in the hall with the game's own services and settings. The test plays the role of the
// lobby.
class HallTest : public testing::Test {
 protected:
  HallTest() {
    m_Lobby.Config->ConnectionPassword = "development";
    m_Lobby.Config->NetworkListServer.Add(
        net::Endpoint("ZarnUdpRakNetServerModule", "players", "", 7100));
    // Joining inside Run gives this address to the lobby. The phone joins outside it, under its
    // own address.
    m_Lobby.Run([&] { m_Network.Join("127.0.0.1"); });
    m_Lobby.Start();
    m_Lobby.Run([&] { m_Lobby.Server->Connect(100, 0, nullptr); });

    m_Network.Join("10.0.0.2");
    engine::Local<engine::Log>().PrintsToConsole = false;
    framework::StartServices(
        {"Zarn.Core.Cache.ZarnCacheSystem", "Zarn.Core.Resource.ZarnResourceSystem",
         "Zarn.Core.Database.DatabaseSystem", "Zarn.Vorn.Localize.LocalizeSystem",
         "Zarn.Core.Network.ZarnNetworkSystem", "Zarn.Vorn.Controller.VornControllerSystem",
         "Zarn.Core.Dialog.ZarnDialogSystem"});
    Client().Connect(0);
    Step(1);
  }

  void Step(double seconds) {
    // Lobby and phone take turns in slices of 0.02 seconds, so a request and its answer can both
    // pass within one call. Step(1) makes about fifty such turns.
    for (double time = 0; time < seconds; time += 0.02) {
      m_Lobby.Step(0.02);
      m_Phone.Step(0.02);
    }
  }
  template <class T>
  static engine::Ref<T> Service() {
    return framework::ZarnFramework::GetSystem<T>();
  }
  static net::ZarnUdpRakNetClientModule& Client() {
    return *Service<net::ZarnNetworkSystem>()->GetModule<net::ZarnUdpRakNetClientModule>();
  }
  static online::ZarnAuthenticationLocalCache& Account() {
    return *framework::ZarnCacheSystem::GetCacheLocal<online::ZarnAuthenticationLocalCache>();
  }
  // Returns the text of the error panel. Empty if there is none.
  static std::string ErrorText() {
    const auto panel = ErrorPanel();
    return panel ? framework::PartOf<engine::Label>(*panel, "Message")->Text : "";
  }
  void ConfirmError() {
    // Needs an open error panel. The half second afterwards lets it close and lets whatever waited
    // for the confirmation happen.
    ErrorPanel()->GetObject().GetComponentInChildren<engine::Button>()->Click();
    Step(0.5);
  }

  net::MemoryNetwork m_Network;
  net::Machine m_Lobby{true};
  engine::Application m_Phone{{.ContentFolders = {"tests/boot/authentication/content", "content"}}};
  engine::Application::Scope m_Scope{m_Phone};
  FacebookStandIn& m_Facebook = Install<FacebookStandIn>();
  PlatformAccountStandIn& m_Google = Install<PlatformAccountStandIn>();

 private:
  static engine::Ref<framework::ZarnBaseDialog> ErrorPanel() {
    return Service<framework::ZarnDialogSystem>()->FindTypeFirst(
        "Prefab/Layer/Common/VornLayerErrorPanel");
  }
};

}  // namespace boot
