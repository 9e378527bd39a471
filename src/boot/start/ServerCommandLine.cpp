#include "boot/start/ServerCommandLine.h"

#include <stdexcept>

#include "data/masterdata/DatabaseSystem.h"
#include "engine/core/Log.h"
#include "engine/reflect/OrderedMap.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/core/ZarnFramework.h"
#include "net/transport/Channels.h"
#include "net/transport/Port.h"
#include "net/transport/ZarnHttpWebNetDefine.h"
#include "net/transport/ZarnUdpRakNetConstant.h"
#include "online/patches/ZarnPatcherSystem.h"

namespace boot {
namespace {

using framework::ZarnFramework;

void SetPort(int channel, const std::string& value) {
  const auto port = net::TryParsePort(value);
  if (!port) throw std::invalid_argument("a number from 0 to 65535");
  auto& channels = net::ZarnUdpRakNetConstant::NetworkAddress();
  if (channel >= channels.Count()) throw std::invalid_argument("a channel in the configuration");
  channels[channel].Port = *port;
}

void SetBuildMode(const std::string& value) {
  using framework::ZarnBuildMode;
  const auto mode = engine::ParseEnum<ZarnBuildMode>(value);
  if (!mode || EnumTableOf(*mode).NameOf(int64_t(*mode)) == nullptr) {
    std::string known;
    for (const auto& [name, number] : EnumTableOf(ZarnBuildMode()).Members()) {
      known += (known.empty() ? "" : ", ") + name;
    }
    throw std::invalid_argument("one of " + known);
  }
  framework::ZarnFrameWorkStatic::Current().ModeBuild = *mode;
}

void SetFrontServer(std::string address) {
  while (address.ends_with('/')) address.pop_back();
  net::ZarnHttpWebNetDefine::Current().FixedFrontServerIP = address + "/";
}

struct Option {
  const char* Name;
  // Applies the value, or throws an error that says what the option accepts.
  void (*Follow)(const std::string& value);
};
constexpr Option Options[] = {
    {"-clientport", [](const std::string& value) { SetPort(net::SupervisorChannel, value); }},
    {"-serverport", [](const std::string& value) { SetPort(net::PlayersChannel, value); }},
    {"-environment", &SetBuildMode},
    {"-metadataurl",
     [](const std::string& value) {
       ZarnFramework::GetSystem<data::DatabaseSystem>()->UpdateConfigData(value);
     }},
    {"-apiurl", [](const std::string& value) { SetFrontServer(value); }},
    {"-patchurl",
     [](const std::string& value) {
       ZarnFramework::GetSystem<online::ZarnPatcherSystem>()->UpdatePatchServerPath(value);
     }},
};

}  // namespace

void FollowServerCommandLine(const std::vector<std::string>& arguments) {
  for (std::size_t i = 0; i < arguments.size(); ++i) {
    for (const Option& option : Options) {
      if (arguments[i] != option.Name) continue;
      if (i + 1 == arguments.size()) {
        engine::LogWarning(arguments[i] + " has no value and is passed over");
        continue;
      }
      try {
        option.Follow(arguments[i + 1]);
      } catch (const std::invalid_argument& wanted) {
        throw std::invalid_argument(arguments[i] + " takes " + wanted.what() + ", not \"" +
                                    arguments[i + 1] + "\"");
      }
    }
  }
}

}  // namespace boot
