/*
 * Writes the program's version into a label, in a form chosen by the game's configuration: hidden,
 * short or full. The text is made when the layer is created and again whenever the loading screen
 * opens, so a configuration that was loaded in between takes effect then. Until it is loaded, the
 * short form is used.
 */
#include "ui/common/VornLayerBuildVersion.h"

#include <cmath>

#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/Label.h"
#include "framework/core/ZarnFramework.h"
#include "online/patches/ZarnPatcherSystem.h"
#include "online/servers/ForceUpdateSystem.h"

namespace ui {

using framework::ZarnFramework;

REGISTER_CLASS(VornLayerBuildVersion, "Zarn.Vorn.UI.VornLayerBuildVersion");

namespace {

std::string ServerTitle() {
  const auto servers = ZarnFramework::GetSystem<online::ForceUpdateSystem>();
  return servers ? servers->CurrentServer.Title : "";
}

int32_t Part(std::string_view number) {
  // Text that is not a number counts as 0. The remainder keeps four digits at most, so 12345
  // becomes 2345, and large numbers fit the integer.
  return int32_t(std::fmod(engine::TryParseDouble(number).value_or(0), 10'000));
}

}  // namespace

void VornLayerBuildVersion::OnCreate() {
  ZarnBaseDialog::OnCreate();
  UpdateBuildVersion();
}

void VornLayerBuildVersion::UpdateBuildVersion() {
  const data::DisplayMode mode = data::GameConfigModel::IsLoaded()
                                     ? data::GameConfigModel::I().BuildNumberDisplay
                                     : data::DisplayMode::Short;
  if (mode == data::DisplayMode::Hide) {
    HideLayer();
  } else if (mode == data::DisplayMode::Short) {
    UpdateShortBuildVersion();
  } else {
    // The full form reads like "Version: 1.25 Asia(7)", with 0 in the brackets if there is no
    // patcher.
    const auto patcher = ZarnFramework::GetSystem<online::ZarnPatcherSystem>();
    m_BuildVersionText->Text =
        engine::Format("{0}: {1} {2}({3})", data::LocalizeSystem::Get("VERSION", "Version"),
                       engine::Application::Current().Options().Version, ServerTitle(),
                       patcher ? patcher->Version() : 0);
  }
}

void VornLayerBuildVersion::UpdateShortBuildVersion() {
  const std::string version = engine::Application::Current().Options().Version;
  // For "1.25", the first part drops the fraction and gives 1, and the text after the last dot
  // gives 25. Without a dot, rfind's npos + 1 wraps to 0 and both parts use the whole text.
  std::string line =
      engine::Format("{0}.{1}", Part(version), Part(version.substr(version.rfind('.') + 1)));
  if (const std::string title = ServerTitle(); !title.empty()) {
    std::string_view rest = title;
    // What is missing from the rest afterwards is the first character, so "Asia" adds "(A)".
    // Measuring it this way keeps a character of several bytes whole.
    engine::TakeCharacter(rest);
    line += "(" + title.substr(0, title.size() - rest.size()) + ")";
  }
  m_BuildVersionText->Text = line;
}

void VornLayerBuildVersion::HideLayer() {
  m_BuildVersionText->GetObject().SetActive(false);
  m_GameIdText->GetObject().SetActive(false);
}

void VornLayerBuildVersion::SetGameId(const std::string& gameId) {
  m_GameIdText->Text = gameId;
}

}  // namespace ui
