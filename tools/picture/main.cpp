/*
 * Stacks interface templates on one canvas, lets a second of game time pass and saves the last
 * frame. main takes the options out of the words first, so that what remains is the file followed
 * by the templates. The texts are loaded before any template is copied, so the screens find them
 * in the chosen language when they start. Everything happens within the scope of one application.
 */
#include <chrono>
#include <cstdio>
#include <thread>

#include "../../peers/web/MasterData.h"
#include "data/localize/LocalizeSystem.h"
#include "data/tables/MapTables.h"
#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/core/Scene.h"
#include "engine/graphics/Graphics.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "framework/core/ZarnFramework.h"

using engine::Object;
using engine::Ref;
using framework::ZarnFramework;

namespace {

constexpr const char* Usage =
    "Usage: royale_picture FILE.png [--language en|th] [--size 1280x720] TEMPLATE...\n"
    "Saves how screens look one over the other, as a player sees them after a second.\n";

void LoadTexts(engine::Application& game, const std::string& language) {
  const Ref<Object> services = Object::Create("Framework");
  // The object stays inactive until the list of systems is set, so that the framework becomes
  // active with the complete list.
  services->SetActive(false);
  services->AddComponent<ZarnFramework>()->m_SystemNameList = {
      "Zarn.Core.Resource.ZarnResourceSystem", "Zarn.Core.Database.DatabaseSystem",
      "Zarn.Vorn.Localize.LocalizeSystem"};
  services->SetActive(true);

  for (const auto& [path, rows] : peer::PublishMasterData("content/MasterData")) {
    if (!path.ends_with("/" + language + "/Localization.json")) continue;
    const auto database = ZarnFramework::GetSystem<data::DatabaseSystem>();
    const auto reading =
        database->StartRoutine(database->ReadMasterDataFromString<data::Localization>(rows));
    // The routine advances with the application's steps. The sleep keeps the loop from spinning
    // and lets game time pass about as fast as real time.
    while (reading.IsRunning()) {
      game.Step(0.001);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
  }
  const auto texts = ZarnFramework::GetSystem<data::LocalizeSystem>();
  // The language is switched before Initialize, so that the system is initialized with the chosen
  // one.
  if (language == "th") texts->SwitchLanguage(framework::Culture::TH);
  texts->Initialize();
}

}  // namespace

int main(int count, char** arguments) {
  std::vector<std::string> names(arguments + 1, arguments + count);
  std::string language = "en";
  engine::ApplicationOptions options{.IsHeadless = false, .ContentFolders = {"content"}};
  for (auto name = names.begin(); name != names.end();) {
    const bool isSize = *name == "--size";
    if (!isSize && *name != "--language") {
      ++name;
      continue;
    }
    const std::string value = name + 1 == names.end() ? "" : name[1];
    // Both numbers must be read: 1280x720 gives 2, but 1280 alone gives 1. Clearing the names
    // makes the check below print the usage.
    if (value.empty() || (isSize && std::sscanf(value.c_str(), "%dx%d", &options.WindowWidth,
                                                &options.WindowHeight) != 2)) {
      names.clear();
      break;
    }
    if (!isSize) language = value;
    // Removes the option and its value; erase returns the word after them, where the loop goes on.
    name = names.erase(name, name + 2);
  }
  // At least the file and one template must remain.
  if (names.size() < 2) {
    std::fputs(Usage, stderr);
    return 2;
  }

  engine::Application game(options);
  const engine::Application::Scope scope(game);
  LoadTexts(game, language);
  const Ref<Object> canvas = Object::Create("Canvas");
  canvas->AddComponent<engine::CanvasScaler>();
  canvas->AddComponent<engine::Canvas>();
  for (std::size_t i = 1; i < names.size(); ++i) {
    const Ref<Object> screen = engine::Assets::Current().LoadTemplate(names[i]);
    if (!screen) return 1;  // the reason is in the log
    // Later templates are added after earlier ones, in the order of the command line.
    Object::Copy(screen, canvas)->SetActive(true);
  }
  for (int frame = 0; frame < 30; ++frame) game.Step(1.0 / 30);
  return engine::SaveFrame(names[0]) ? 0 : 1;
}
