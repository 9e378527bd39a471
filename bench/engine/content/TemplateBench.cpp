/*
 * Times creating a screen from its markup, and copying one that exists already. ScreenText builds
 * the same markup for both. Each iteration destroys what it has created, so the number of living
 * objects does not grow, and the destruction is part of the result.
 */
#include <benchmark/benchmark.h>

#include "engine/content/Assets.h"
#include "engine/content/TemplateReader.h"
#include "engine/core/Application.h"
#include "engine/reflect/Describe.h"

namespace engine {
namespace {

// A component with as many members as a typical widget.
class BenchWidget : public Component {
 public:
  std::string Text;
  Color Tint;
  Vector2 Size;
  float Fill = 1;
  bool TakesTouches = true;
  Ref<Object> Target;
  BoundEvent<> OnClick;
  FIELDS(Text, Tint, Size, Fill, TakesTouches, Target, OnClick)
};
// The markup below names the class without the prefix "Bench.".
REGISTER_CLASS(BenchWidget, "Bench.BenchWidget");

// One screen, 20 rows and 100 cells make 121 objects with a widget each. Only the widgets of the
// rows set members, the others keep their defaults.
std::string ScreenText() {
  std::string text = "<object name='Screen'><BenchWidget/>";
  for (int row = 0; row < 20; ++row) {
    text += "<object name='Row'><BenchWidget Text='a row' Tint='#ffffff80' Size='100,20'/>";
    for (int cell = 0; cell < 5; ++cell) text += "<object name='Cell'><BenchWidget/></object>";
    text += "</object>";
  }
  return text + "</object>";
}

void ReadScreen(benchmark::State& state) {
  Application application;
  Application::Scope scope(application);
  const std::string text = ScreenText();
  for (auto _ : state) {
    for (const Ref<Object>& root : ReadObjects("screen", text)) root->DestroyNow();
  }
}
BENCHMARK(ReadScreen)->Unit(benchmark::kMicrosecond);

// Copies 121 objects, which is the cost of opening a screen.
void CopyScreen(benchmark::State& state) {
  Application application;
  Application::Scope scope(application);
  // The markup has a single outermost object, so the first root is the whole screen.
  Ref<Object> screen = ReadObjects("screen", ScreenText()).front();
  for (auto _ : state) Object::Copy(screen)->DestroyNow();
  screen->DestroyNow();
}
BENCHMARK(CopyScreen)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
