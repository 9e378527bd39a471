/*
 * Times frames of the title background on a canvas, with drawing switched on and high quality off.
 * The canvas and the copied template are set up before the measurement, so that only the steps of
 * the application are passed to MeasureAgainstFloor.
 */
#include "../DrawingFloor.h"
#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/graphics/Graphics.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"

namespace {

using engine::Object;

void DrawnTitle(benchmark::State& state) {
  engine::Application game({.IsHeadless = false, .ContentFolders = {"content"}});
  const engine::Application::Scope scope(game);
  engine::Graphics::Current().IsHighQuality = false;
  const auto canvas = Object::Create("Canvas");
  canvas->AddComponent<engine::CanvasScaler>();
  canvas->AddComponent<engine::Canvas>();
  Object::Copy(engine::Assets::Current().LoadTemplate("Prefab/Ui/TitleBackground"), canvas);
  bench::MeasureAgainstFloor(state, [&] { game.Step(1.0 / 60); });
}
BENCHMARK(DrawnTitle)->Iterations(40)->Unit(benchmark::kMillisecond);

}  // namespace
