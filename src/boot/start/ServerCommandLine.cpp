/*
 * Goes through the arguments from left to right and applies each known option with the function
 * that the table holds for it. These functions write directly to the network, framework and system
 * settings, so the systems must exist beforehand. A bad value makes them throw the valid ones, to
 * which FollowServerCommandLine adds the option's name. The options before it have taken effect by
 * then.
 */
#include "boot/start/ServerCommandLine.h"

#include <algorithm>
#include <stdexcept>
#include <string_view>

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
  // Channels index the configured addresses from 0, so channel 1 needs at least two of them.
  if (channel >= channels.Count()) throw std::invalid_argument("a channel in the configuration");
  channels[channel].Port = *port;
}

void SetBuildMode(const std::string& value) {
  using framework::ZarnBuildMode;
  const auto mode = engine::ParseEnum<ZarnBuildMode>(value);
  // A value can be parsed and still have no name in the enum's table; it is refused as well.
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
  if (address.find("://") == std::string::npos) address = "http://" + address;
  while (address.ends_with('/')) address.pop_back();
  net::ZarnHttpWebNetDefine::Current().FixedFrontServerIP = address + "/";
}

struct Option {
  const char* Name;
  // Applies the value. Throws an error that explains the valid values. None if other code reads the
  // option.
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
    {"-package", nullptr},
    {"-password", nullptr},
    {"-max", nullptr},
};
constexpr std::string_view Switches[] = {"-cheats"};  // without a value

}  // namespace

void FollowServerCommandLine(const std::vector<std::string>& arguments) {
  for (std::size_t i = 0; i < arguments.size(); ++i) {
    const std::string& name = arguments[i];
    // Switches are sorted out first, because an option would take the following argument as its
    // value.
    if (std::ranges::count(Switches, name) > 0) continue;
    const auto option =
        std::ranges::find_if(Options, [&](const Option& known) { return name == known.Name; });
    if (option == std::end(Options)) {
      // Words without a dash are passed over silently, so the value after an unknown option causes
      // no second warning.
      if (name.starts_with('-'))
        engine::LogWarning("There is no argument " + name + ", so it is ignored");
      continue;
    }
    // The next argument is taken as the value whatever it looks like, so "-clientport -cheats"
    // fails as a bad port.
    if (++i == arguments.size()) {
      engine::LogWarning(name + " has no value and is ignored");
      continue;
    }
    // The value has been stepped over already, so it is not mistaken for an argument of its own.
    if (option->Follow == nullptr) continue;
    try {
      option->Follow(arguments[i]);
    } catch (const std::invalid_argument& wanted) {
      // For "-clientport abc" this reads: -clientport takes a number from 0 to 65535, not "abc".
      throw std::invalid_argument(name + " takes " + wanted.what() + ", not \"" + arguments[i] +
                                  "\"");
    }
  }
}

}  // namespace boot
