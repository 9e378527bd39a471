/*
 * Renders or checks a map from the command line. Run validates the words first, then creates the
 * application with drawing switched off, so that the many steps taken while loading draw nothing.
 * Open fills the scene, and one of three commands works on the objects it finds there. The
 * functions pass no scene to each other: they meet in the current Application, Assets and
 * Graphics, so they need the scope that Run sets up.
 */
#include <cstdio>
#include <filesystem>

#include "battle/world/VornWorldMapObject.h"
#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/Scene.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/PictureFile.h"
#include "engine/text/DateTime.h"
#include "engine/text/Format.h"
#include "presentation/camera/MainCameraFollowTarget.h"
#include "presentation/map/SectionStreamer.h"

using engine::Object;
using engine::Ref;

namespace {

constexpr const char* Usage =
    "Usage: royale_map shot MAP [FILE.png [METRES [PIXELS]]]  the map from above\n"
    "       royale_map view MAP FILE.png X Z [CAMERA]         what a player sees there\n"
    "       royale_map missing MAP                            objects that lack their mesh\n"
    "MAP is a map's asset or a template. Without a file, a shot goes to screenshots/.\n";

// Loads the whole map at once, without streaming.
bool Open(const std::string& path) {
  engine::Assets& assets = engine::Assets::Current();
  // A template is a single object to copy into the scene, whereas a map's asset lists streamers
  // whose sections are scenes of their own.
  if (path.starts_with("Prefab/")) {
    const Ref<Object> place = assets.LoadTemplate(path);
    return place && Object::Copy(place);
  }
  const auto map = assets.Load<battle::VornWorldMapObject>(path);
  if (!map) return false;
  for (const Ref<Object>& model : map->MapStreamers) {
    const auto streamer = model->GetComponent<presentation::SectionStreamer>();
    for (const std::string& name : streamer->Names) {
      // Loading advances while the application steps, so it steps until this section is done
      // before it asks for the next one.
      const auto load = engine::Scenes::Current().Load(streamer->Path + name);
      while (!load->IsDone()) engine::Application::Current().Step(0.02);
    }
  }
  return true;
}

std::string ScreenShotName(int width, int height) {
  std::filesystem::create_directories("screenshots");
  const auto now = engine::DateTime::FromUnixSeconds(engine::Time::UnixSeconds()).ToLocal();
  return engine::Format("{0}/screen_{1}x{2}_{3}.png", "screenshots", width, height,
                        now.ToText("yyyy-MM-dd_HH-mm-ss"));
}

// Draws a square of ground that starts at the origin and extends the given metres along X and Z.
// An empty file name selects a generated one.
bool TakeScreenshot(std::string file, float metres, int pixels) {
  const auto camera = Object::Create("Camera")->AddComponent<engine::Camera>();
  camera->IsOrthographic = true;
  // The size is half of the visible height. For 240 metres it is 120, with the camera above X 120
  // and Z 120, so the picture covers 0 to 240 on both axes; 1536 pixels then give 6.4 pixels per
  // metre.
  camera->OrthographicSize = metres / 2;
  // Looking straight down from a height of 10, a depth of 12 ends 2 metres below zero.
  camera->FarPlane = 12;
  camera->Background = engine::CameraBackground::Color;
  camera->BackgroundColor.a = 1;
  camera->GetObject().SetPosition({metres / 2, 10, metres / 2});
  camera->GetObject().SetEulerAngles({90, 0, 0});
  camera->Target = engine::New<engine::Texture>(pixels, pixels);
  camera->DrawNow();
  engine::Graphics::Current().ReadTexture(*camera->Target);
  if (file.empty()) file = ScreenShotName(pixels, pixels);
  if (!engine::SavePng(*camera->Target, file)) return false;
  std::printf("save at : %s\nScreen shot done at : %s\n", file.c_str(), file.c_str());
  std::printf("Took screenshot to: %s\n", file.c_str());
  return true;
}

bool TakeView(const std::string& file, const engine::Vector3& place, const std::string& camera) {
  const Ref<Object> player = Object::Create("Player");
  player->SetPosition(place);
  for (Object* house : engine::AllRoots()) {
    if (!house->Find("Shell")) continue;
    engine::Bounds inside = house->GetComponent<engine::MeshRenderer>()->WorldBounds();
    // The shell disappears if the point half a metre above the player's position lies within the
    // bounds of the house's mesh. Roots without a shell are left alone.
    house->Find("Shell")->SetActive(!inside.Intersects({place + engine::Vector3::Up * 0.5f, {}}));
  }
  Object::Copy(engine::Assets::Current().LoadTemplate(camera))
      ->GetComponent<presentation::MainCameraFollowTarget>()
      ->ChangeTarget(player, true);
  // Drawing has been off since Run; this one step with it on produces the frame that SaveFrame
  // stores.
  engine::Graphics::Current().IsDrawing = true;
  engine::Application::Current().Step(0.02);
  return engine::SaveFrame(file);
}

// Goes on after the first gap, so that one run lists them all, and returns true only if there was
// none.
bool FindMissingMesh() {
  bool isComplete = true;
  for (const auto& renderer : engine::FindAll<engine::MeshRenderer>(true)) {
    if (renderer->ShownMesh()) continue;
    std::printf("%s is null.\n", renderer->GetObject().Name().c_str());
    isComplete = false;
  }
  return isComplete;
}

int Run(const std::vector<std::string>& words) {
  // Fills in words left out at the end: a shot with just a map gets a generated name, 240 metres
  // and 1536 pixels.
  const auto word = [&](std::size_t i, const char* otherwise) {
    return i < words.size() ? words[i] : otherwise;
  };
  const std::string command = word(0, "");
  // The command itself counts as a word, so a view needs five: view, map, file, X and Z.
  const bool isKnown = command == "view"
                           ? words.size() >= 5
                           : (command == "shot" || command == "missing") && words.size() >= 2;
  if (!isKnown) {
    std::fputs(Usage, stderr);
    return 2;
  }
  engine::Application tool({.IsHeadless = false, .ContentFolders = {"content"}});
  const engine::Application::Scope scope(tool);
  engine::Graphics::Current().IsDrawing = false;
  if (!Open(words[1])) return 1;
  // The functions return true for success, which the negation turns into exit code 0.
  if (command == "missing") return !FindMissingMesh();
  if (command == "shot")
    return !TakeScreenshot(word(2, ""), std::stof(word(3, "240")), std::stoi(word(4, "1536")));
  return !TakeView(words[2], {std::stof(words[3]), 0, std::stof(words[4])},
                   word(5, "Prefab/Camera/BattleCamera"));
}

}  // namespace

int main(int count, char** arguments) {
  // A number that std::stof or std::stoi cannot read throws, and ends here with exit code 1.
  try {
    return Run({arguments + 1, arguments + count});
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
