/*
 * Times a canvas with many rows, once in whole frames without any change and once in painting
 * after a single text has changed. Screen builds the canvas and does one step, so that the work of
 * the first frame is not measured. The second benchmark calls the painter directly instead of
 * stepping the application.
 */
#include <benchmark/benchmark.h>

#include "engine/core/Application.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasPainter.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"

namespace {

using namespace engine;

// A canvas with 300 rows, each with a picture and a text.
struct Screen {
  Application Game{{.ContentFolders = {"content"}}};
  Application::Scope Scope{Game};
  Ref<Object> Root = Object::Create("Canvas");
  std::vector<Ref<Label>> Labels;

  Screen() {
    Root->AddComponent<Canvas>();
    for (int i = 0; i < 300; ++i) {
      const Ref<Object> row = Object::Create("Row", Root);
      RectOf(*row).SetAnchoredPosition({0, float(i)});
      row->AddComponent<Image>();
      Labels.push_back(Object::Create("Text", row)->AddComponent<Label>());
      Labels.back()->Text = "Some text to read";
    }
    Game.Step(0.02);
  }
};

void AFrameWithoutChanges(benchmark::State& state) {
  Screen screen;
  for (auto _ : state) screen.Game.Step(0.02);
}
BENCHMARK(AFrameWithoutChanges)->Unit(benchmark::kMicrosecond);

// One of 300 texts changes, like a counter. Only its letters are laid out again.
void PaintAfterOneChange(benchmark::State& state) {
  Screen screen;
  UiTree tree;
  // Once is enough, because the loop changes a text but adds or removes no objects.
  tree.Update(*screen.Root);
  std::vector<CanvasPicture> pictures;
  int number = 0;
  for (auto _ : state) {
    screen.Labels[100]->Text = std::to_string(++number);
    // The painter is new in each iteration, while the pictures and the tree are kept from the one
    // before.
    CanvasPainter(pictures, {1280, 720}, 1, true, {1280, 720}).Paint(tree, *screen.Root);
    benchmark::DoNotOptimize(pictures[0].Vertices.data());
  }
}
BENCHMARK(PaintAfterOneChange)->Unit(benchmark::kMicrosecond);

}  // namespace
