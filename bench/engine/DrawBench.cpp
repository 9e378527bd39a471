/*
 * Times the gathering and sorting of a draw list for 3000 parts. The figures stand in a grid, with
 * their parts as child objects, and one list is used for all iterations. Each iteration moves the
 * figures first, so that the placement of every part has changed when the list is gathered.
 */
#include <benchmark/benchmark.h>

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/MeshRenderer.h"

namespace engine {
namespace {

// A hundred moving figures with thirty parts each. Half of them are visible.
void GatherFigures(benchmark::State& state) {
  Application application;
  Application::Scope scope(application);
  Ref<Camera> camera = Object::Create("Camera")->AddComponent<Camera>();
  camera->GetObject().SetPosition({0, 10, 0});
  std::vector<Shared<Material>> looks;
  for (int i = 0; i < 6; ++i) looks.push_back(New<Material>());
  std::vector<Ref<Object>> figures;
  for (int i = 0; i < 100; ++i) {
    Ref<Object> figure = Object::Create("Figure");
    // Ten columns 3 apart and ten rows 10 apart: figure 0 is at x -15, z -50, and figure 99 at x
    // 12, z 40.
    figure->SetPosition({float(i % 10) * 3 - 15, 0, float(i / 10) * 10 - 50});
    for (std::size_t part = 0; part < 30; ++part) {
      Ref<MeshRenderer> renderer = Object::Create("Part", figure)->AddComponent<MeshRenderer>();
      renderer->Shape = part % 2 == 0 ? MeshShape::Sphere : MeshShape::Capsule;
      // Six looks and two shapes give six combinations, not twelve: looks 0, 2 and 4 are always
      // spheres.
      renderer->SetSharedMaterial(looks[part % looks.size()]);
      renderer->GetObject().SetLocalPosition({0, float(part) * 0.05f, 0});
    }
    figures.push_back(figure);
  }
  DrawList list;
  for (auto _ : state) {
    for (const Ref<Object>& figure : figures) figure->Move({0.001f, 0, 0});
    const CameraView view(*camera);
    list.Gather(view);
    list.Sort();
    benchmark::DoNotOptimize(list.Solid.data());
  }
  state.counters["parts drawn"] = double(list.Solid.size());
}
BENCHMARK(GatherFigures)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
