/*
 * Checks how ZarnNetworkSystem turns a configured list of channels into modules, first with a list
 * made by the test and finally with the shipped content for both roles. Between them stand small
 * checks of result codes and digests.
 */
#include <gmock/gmock.h>

#include "../../framework/Services.h"
#include "Machine.h"
#include "net/transport/SendResults.h"
#include "net/transport/ZarnPID.h"

namespace net {
namespace {

TEST(NetworkServiceTest, OneModuleServesAllOfItsChannels) {
  Machine machine(false);
  auto& list = machine.Config->NetworkListClient;
  list.Add(Endpoint("ZarnUdpRakNetClientModule", "lobby", "", 1));
  list.Add(Endpoint("NoSuchModule", "voice", "", 2));
  list.Add(Endpoint("ZarnUdpRakNetClientModule", "login", "", 3));
  machine.Start();
  machine.Run([&] {
    // Two rows name the same module, and one component serves both.
    EXPECT_EQ(machine.System->GetObject().GetComponents<ZarnBaseNetModule>().size(), 1u);
    EXPECT_EQ(ZarnUdpRakNetConstant::NetworkAddress()[2].Description, "login");
    // The running table is a copy: changing an address in it must leave the configuration as it
    // was. The unserved row keeps its place, so "login" has index 2 in both.
    ZarnUdpRakNetConstant::NetworkAddress()[2].Ip = "10.0.0.1";
  });
  EXPECT_EQ(list[2].Ip, "");
  EXPECT_THAT(machine.Log, testing::HasSubstr("the channel \"voice\" is not served"));
  // This machine has no server module. Asking for its state gives false, and disconnecting it must
  // do no harm.
  EXPECT_FALSE(machine.System->IsConnected<ZarnUdpRakNetServerModule>(0));
  machine.System->Disconnect<ZarnUdpRakNetServerModule>(0);
}

TEST(NetworkServiceTest, ResultsAndDigestsAreTold) {
  EXPECT_EQ(GetErrorCode(3, ZarnNetworkRespondStatus::NotConnected), 398);
  EXPECT_STREQ(ResultMessage(ZarnNetworkRespondStatus::Success), "");
  EXPECT_TRUE(ZarnPID::MD5_VerifyHash("abc", "900150983CD24FB0D6963F7D28E17F72"));
  EXPECT_FALSE(ZarnPID::MD5_VerifyHash("abd", "900150983CD24FB0D6963F7D28E17F72"));
}

TEST(NetworkServiceTest, TheShippedConfigurationServesBothRoles) {
  for (const bool isServer : {false, true}) {
    engine::ApplicationOptions options;
    // A relative path, so the test depends on the folder it is started in.
    options.ContentFolders = {"content"};
    engine::Application application(options);
    const engine::Application::Scope scope(application);
    framework::ZarnFrameConfig settings;
    settings.m_ServerMode =
        isServer ? framework::ZarnServerMode::Server : framework::ZarnServerMode::Client;
    framework::StartServices({"Zarn.Core.Network.ZarnNetworkSystem"}, settings);

    const auto service = framework::ZarnFramework::GetSystem<ZarnNetworkSystem>();
    ASSERT_TRUE(service);
    EXPECT_TRUE(service->GetModule<ZarnUdpRakNetClientModule>());
    // The server role has both modules, the client role only its own.
    EXPECT_EQ(bool(service->GetModule<ZarnUdpRakNetServerModule>()), isServer);
    const auto& channels = ZarnUdpRakNetConstant::NetworkAddress();
    EXPECT_EQ(channels[isServer ? 2 : 3].Description, isServer ? "supervisor" : "login");
  }
}

}  // namespace
}  // namespace net
