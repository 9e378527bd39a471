#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/reflect/OrderedMap.h"
#include "framework/core/ZarnBaseSystem.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace online {

class ForceUpdateConfig : public framework::ZarnBaseConfig {
 public:
  std::string Url;  // address of the server list
  std::string Title;
  framework::ZarnBuildMode Mode = framework::ZarnBuildMode::Production;
  std::string MetadataUrl;
  std::string PatchUrl;
  std::string LoginServer;
  FIELDS(BASE(ZarnBaseConfig), Url, Title, Mode, MetadataUrl, PatchUrl, LoginServer)
};

// A set of servers that work together, for some versions of the program.
struct ForceUpdateServerConfig {
  std::string Title;
  framework::ZarnBuildMode Mode = framework::ZarnBuildMode::Production;
  std::string StartVersion;  // both included; empty: no limit
  std::string EndVersion;
  std::string MetadataUrl;
  std::string PatchUrl;
  std::string LoginServerUrl;  // "host" or "host:port"
  FIELDS(AS("title", Title), AS("build_mode", Mode), AS("start_version", StartVersion),
         AS("end_version", EndVersion), AS("metadata_url", MetadataUrl), AS("patch_url", PatchUrl),
         AS("login_server", LoginServerUrl))

  // Versions have two to four numbers, and "1.5" comes before "1.5.0". An invalid limit matches no
  // version.
  bool Fits(std::string_view version) const;
};

struct ForceUpdateModel {
  std::vector<ForceUpdateServerConfig> ServerList;
  // The message for an outdated program: "title", "description" and "button" for each language.
  engine::OrderedMap<std::string, engine::OrderedMap<std::string, std::string>> Message;
  std::string UpdateUrl;  // address for downloading the new version
  FIELDS(AS("server", ServerList), AS("message", Message), AS("update_url_android", UpdateUrl))
};

// Determines which servers this version of the program can use.
class ForceUpdateSystem : public framework::ZarnBaseSystem {
 public:
  ForceUpdateServerConfig CurrentServer;  // Set by the code that chooses a server.

  // Downloads the server list. Call HasData afterwards; if it returns false, try again.
  engine::Routine ConfigServer();
  bool HasData() const { return m_HasData; }
  const ForceUpdateModel& data() const { return m_ForceUpdateModel; }
  // Returns the servers for this version, in list order. If the list has arrived and this is empty,
  // the program must be updated.
  const std::vector<ForceUpdateServerConfig>& ServerList() const { return m_ServerList; }

  void Init(engine::Shared<framework::ZarnBaseConfig> config) override;

 private:
  engine::Shared<ForceUpdateConfig> m_Config;
  ForceUpdateModel m_ForceUpdateModel;
  std::vector<ForceUpdateServerConfig> m_ServerList;
  bool m_HasData = false;
};

}  // namespace online
