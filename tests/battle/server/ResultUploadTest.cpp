/*
 * Plays a short match against a local HTTP server and looks at the result that the battle server
 * uploads at the end. The first attempt is answered with 503, so a second request must follow.
 */
#include <gmock/gmock.h>
#include <httplib.h>

#include "../Match.h"
#include "engine/content/Assets.h"
#include "net/transport/ZarnHttpWebNetDefine.h"

namespace battle {
namespace {

using testing::HasSubstr;
using testing::StartsWith;

TEST(ResultUploadTest, TriesAgainAndShowsItsKeysOnlyWhereNobodyCanListen) {
  // Both hosts lead to this machine, but only the numeric loopback address may receive the keys.
  // The name has to be looked up first, so its headers must stay empty.
  for (const auto& [host, key] : {std::pair("127.0.0.1", "key"), {"localhost", ""}}) {
    std::vector<httplib::Request> requests;
    httplib::Server service;
    service.set_keep_alive_max_count(1);
    service.Post("/v1/game/result",
                 [&](const httplib::Request& request, httplib::Response& answer) {
                   requests.push_back(request);
                   answer.status = requests.size() == 1 ? 503 : 200;
                 });
    // Binding comes before serving because the URL below needs the port.
    const int port = service.bind_to_any_port("127.0.0.1");
    std::thread serving([&] { service.listen_after_bind(); });

    Match match({.Parties = {{Ann}, {Bob}}});
    auto& web = net::ZarnHttpWebNetDefine::Current();
    web.FixedFrontServerIP = std::string("http://") + host + ":" + std::to_string(port);
    web.FixedAppSecret = "key";
    engine::Assets::Current()
        .Load<server::ResultUploadConfig>("Config/Zarn.Vorn.BattleGround.ResultUploadConfig")
        ->DevelopKey = "key";
    match.RunUntil(net::MatchTimeState::MatchStart);
    match.Strike(Bob, Ann);
    match.RunUntilExit();
    service.stop();
    // The handler fills the list on the serving thread, so it may only be read after the join. The
    // stop must come first, or the join would wait forever.
    serving.join();

    ASSERT_EQ(requests.size(), 2U);
    EXPECT_EQ(requests[1].get_header_value("X-Admin"), key);
    EXPECT_EQ(requests[1].get_header_value("Authorization"), key);
    EXPECT_THAT(requests[1].body,
                StartsWith(R"({"players":[{"id":1,"equipments_id":[101],"kill_amount":1,)"));
    EXPECT_THAT(requests[1].body, HasSubstr(R"("ip_address":"10.0.0.2"}]})"));
  }
}

}  // namespace
}  // namespace battle
