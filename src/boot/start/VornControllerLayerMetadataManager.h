#pragma once

#include <string>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/reflect/Fields.h"
#include "framework/layers/ZarnBaseLayer.h"
#include "framework/sound/VornSoundObject.h"

namespace engine {
class Button;
class Dropdown;
}  // namespace engine

namespace framework {
class VornControllerSystem;
}  // namespace framework

namespace data {
class DatabaseSystem;
}

namespace online {
class ForceUpdateSystem;
struct ForceUpdateServerConfig;
class ZarnPatcherSystem;
}  // namespace online

namespace ui {
class VornLayerBuildVersion;
}  // namespace ui

namespace boot {

class HandOver;
class StartProgress;

// A text that players may read before the table of texts has been loaded.
struct EarlyText {
  std::string Key;
  std::string Eng;
  std::string Thai;
  FIELDS(Key, Eng, Thai)
};

// The first layer of both roles. The client finds its servers, loads the game's data, lets the
// player log in, and leads on to the hall. The battle server reads its command line, loads the same
// data, and leads on to the patches. HandOver takes over when the data is loaded.
class VornControllerLayerMetadataManager : public framework::ZarnBaseLayer {
 public:
  engine::Routine Initialize() override;
  engine::Routine Shutdown() override;
  bool EscapeLayer() override;

  FIELDS(BASE(ZarnBaseLayer), m_ClientId, m_ServerDropdown, m_ServerConfirmButton, m_TitleSound,
         m_UniversalSoundObject, m_BuildVersion, m_EarlyTexts)

 private:
  static constexpr uint16_t m_DefaultServerPort = 5000;

  engine::Routine UpdateClientEnvironment();
  void FindServers();
  void SetupServerDropdown();
  void OnServerSelected();
  void UpdateNetwork(const online::ForceUpdateServerConfig& server);

  void StartLoadAll();
  engine::Routine LoadAll();
  engine::Routine LoadMetadataVersion();
  engine::Routine LoadLocalization();
  engine::Routine LoadMetadata();
  void OnDataMissing(const std::string& what);

  // Ends the battle server with an error code.
  void GiveUp(const std::string& reason);
  void ShowForceUpdateDialog();
  void OpenUpdatePage();

  // Works before the texts are loaded, too.
  std::string Text(std::string_view key) const;

  std::string m_ClientId;  // The OAuth client id for the platform's sign-in.
  engine::Ref<engine::Dropdown> m_ServerDropdown;
  engine::Ref<engine::Button> m_ServerConfirmButton;
  engine::Shared<engine::AudioClip> m_TitleSound;
  engine::Shared<framework::VornSoundObject> m_UniversalSoundObject;
  engine::Ref<ui::VornLayerBuildVersion> m_BuildVersion;
  std::vector<EarlyText> m_EarlyTexts;

  engine::Ref<data::DatabaseSystem> m_DatabaseSystem;
  engine::Ref<framework::VornControllerSystem> m_ControllerSystem;
  engine::Ref<online::ZarnPatcherSystem> m_PatcherSystem;
  engine::Ref<online::ForceUpdateSystem> m_UpdateSystem;
  engine::Ref<StartProgress> m_Progress;
  engine::Ref<HandOver> m_HandOver;
  std::string m_MissingTables;
};

}  // namespace boot
