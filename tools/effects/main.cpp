/*
 * Renders several particle effects side by side into one picture, at a chosen time after their
 * start. The application and its scope come first, then the camera, then one figure with an effect
 * for each template that loads. The simulation then advances in fixed steps with drawing switched
 * off, and one last drawn step produces the frame that is saved.
 */
#include <cstdio>
#include <cstdlib>

#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/MeshRenderer.h"
#include "presentation/effects/ParticleEffect.h"

using engine::Object;
using engine::Ref;
using engine::Vector3;

namespace {

constexpr const char* Usage =
    "Usage: royale_effects FILE.png SECONDS TEMPLATE...\n"
    "Shows up to 20 effects, such as Prefab/FX/SkillEffect/P_Stun, so many seconds after their "
    "start.\n";
// Places fill rows from the left: place 7 is in column 2 of row 1, so Show puts it at x = 0 and z
// = (1.4 - 1) * 6.4 = 2.56.
constexpr int Columns = 5;
constexpr float Spacing = 6.4f;  // metres
constexpr double Step = 1.0 / 60;

void AddCamera() {
  const auto camera = Object::Create("Camera")->AddComponent<engine::Camera>();
  // Without perspective, effects in the far rows appear as large as those in the near ones.
  camera->IsOrthographic = true;
  camera->OrthographicSize = 9;
  camera->Background = engine::CameraBackground::Color;
  camera->BackgroundColor = engine::Color::FromBytes(0x8f, 0xd3, 0x6a);
  camera->GetObject().SetEulerAngles({44, 0, 0});
  camera->GetObject().Move({0, 0, -40});
}

// Shows the effect on a capsule of a student's size.
void Show(Ref<Object> effectTemplate, int place) {
  const Vector3 feet{(float(place % Columns) - 2) * Spacing, 0,
                     (1.4f - float(place / Columns)) * Spacing};
  const Ref<Object> figure = Object::Create("Figure");
  figure->AddComponent<engine::MeshRenderer>()->Shape = engine::MeshShape::Capsule;
  figure->SetPosition(feet + Vector3::Up * 0.7f);
  figure->SetLocalScale({0.5f, 0.7f, 0.5f});
  const auto effect = Object::Copy(effectTemplate, feet, engine::Quaternion::Identity)
                          ->GetOrAddComponent<presentation::ParticleEffect>();
  effect->SetSideColor(engine::Color::FromBytes(0xff, 0x45, 0x55));
  effect->On(true);
}

}  // namespace

int main(int count, char** arguments) {
  if (count < 4) {
    std::fputs(Usage, stderr);
    return 2;
  }
  engine::Application tool({.IsHeadless = false,
                            .ContentFolders = {"content"},
                            .WindowWidth = 1920,
                            .WindowHeight = 1080});
  const engine::Application::Scope scope(tool);
  AddCamera();
  for (int i = 3; i < count; ++i) {
    const Ref<Object> effectTemplate = engine::Assets::Current().LoadTemplate(arguments[i]);
    // A template that does not load leaves its place empty, so the others keep the positions their
    // arguments give them.
    if (effectTemplate) Show(effectTemplate, i - 3);
  }
  engine::Graphics::Current().IsDrawing = false;
  // Stops one step early, because the drawn step below completes the time: 0.5 seconds are about
  // 29 steps here and one there. Text that is not a number counts as 0 and leaves only the drawn
  // step.
  for (double time = Step; time < std::atof(arguments[2]); time += Step) tool.Step(Step);
  engine::Graphics::Current().IsDrawing = true;
  tool.Step(Step);
  return !engine::SaveFrame(arguments[1]);
}
