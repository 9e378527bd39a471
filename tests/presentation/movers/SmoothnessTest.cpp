/*
 * Checks that moving bodies and what hangs on them glide evenly at several frame rates. Each test
 * moves a character, records a place per frame in the late update, after the movement of that
 * frame, and reduces the list to one number. The first second is left out, because camera and
 * movement need time to settle.
 */
#include <gmock/gmock.h>

#include "../BodyStage.h"
#include "framework/camera/CameraShake.h"
#include "presentation/effects/ParticleEffectManager.h"
#include "presentation/overhead/panels/VornBaseStatusUI.h"

namespace presentation {
namespace {

using engine::Vector3;

// The difference between the longest and the shortest step, as a share of the average one.
float Unevenness(const std::vector<float>& places) {
  std::vector<float> steps;
  for (std::size_t i = 1; i < places.size(); ++i) steps.push_back(places[i] - places[i - 1]);
  const auto [shortest, longest] = std::ranges::minmax(steps);
  return (longest - shortest) / (places.back() - places.front()) * float(steps.size());
}

// Needs at least one place. For things that should stand still in the picture, this is how far
// they stray.
float Range(const std::vector<float>& places) {
  const auto [least, greatest] = std::ranges::minmax(places);
  return greatest - least;
}

class SmoothnessTest : public testing::TestWithParam<int>, public BodyStage {};

TEST_P(SmoothnessTest, WalkingLooksEvenAtEveryFrameRate) {
  WorldSpaceUISystem& panels = AddOverlay();
  battle::VornActorCharacter& walker =
      Add({.Id = 1, .Side = framework::ZarnCharacterType::Self, .At = {-15, 0, 0}});
  Camera->GetObject().GetComponent<MainCameraFollowTarget>()->ChangeTarget(&walker.GetObject(),
                                                                           true);
  const auto effect =
      ParticleEffectManager::GetParticleEffect(ParticleEffectType::Effect, "P_Levelup", true);
  // Keeps the effect from going back to its pool before the measurement is over.
  effect->AutoReturn = false;
  effect->Attach(&walker.GetObject());
  walker.SmoothMove(1, 0);
  // While it shakes, the camera must still glide after the walker.
  framework::CameraShake& shake = framework::CameraShake::I();
  shake.m_Camera = Camera;
  shake.ShakeOnce(9, 8, Vector3(0.001f, 0, 0));

  const double frame = 1.0 / GetParam();
  // Runs before the recording step is added, so this second leaves no trace in the lists.
  for (double time = 0; time < 1; time += frame) Step(frame);
  std::vector<float> ground, body, bar, halo;
  // The step holds references to local lists, so the game must not be stepped once this body has
  // ended.
  engine::Application::Current().AddStep(engine::Phase::LateUpdate, [&] {
    const auto screen = [this](const Vector3& place) { return Camera->WorldToScreen(place).x; };
    const auto panel = panels.GetTrackStatusUI(net::eActorType::Character, 1);
    ground.push_back(screen(Middle));
    body.push_back(screen(walker.Position()));
    bar.push_back(engine::RectOf(panel->GetObject()).AnchoredPosition().x);
    halo.push_back(screen(effect->GetObject().Position()));
  });
  for (double time = 0; time < 2; time += frame) Step(frame);
  EXPECT_LT(Unevenness(ground), 0.01f);
  // The camera follows the walker, so the body, its bar and its effect must each stay within a
  // tenth of a pixel.
  EXPECT_LT(Range(body), 0.1f);
  EXPECT_LT(Range(bar), 0.1f);
  EXPECT_LT(Range(halo), 0.1f);
}

TEST_P(SmoothnessTest, OthersWalkEvenlyFromReportToReport) {
  battle::VornActorCharacter& other = Add({.At = {-10, 0, 0}});
  const double frame = 1.0 / GetParam();
  const float speed = other.Static().MovementSpeed;
  std::vector<float> places;
  engine::Application::Current().AddStep(engine::Phase::LateUpdate,
                                         [&] { places.push_back(other.Position().x); });
  double reported = 0;
  for (double time = 0; time < 3; time += frame) {
    // Sends the reports that are due, one for every 0.1 seconds of game time. At 10 frames per
    // second that is about one per frame, at 120 about one in twelve, and the movement must fill
    // the gap.
    for (; reported <= time; reported += 0.1) {
      other.SmoothMoveTo(Middle.x - 10 + speed * float(reported), Middle.z, 1, 0);
    }
    // Throws away what was recorded while the movement settled.
    if (time < 1) places.clear();
    Step(frame);
  }
  EXPECT_LT(Unevenness(places), 0.01f);
}

// The parameter is the frame rate. At 10 a frame lasts as long as the time between two reports.
INSTANTIATE_TEST_SUITE_P(FramesPerSecond, SmoothnessTest, testing::Values(10, 20, 30, 60, 120));

}  // namespace
}  // namespace presentation
