/*
 * Checks the map and its effects by what ends up in the picture, using the stage that BodyStage
 * provides. Fog is judged by the brightness of drawn pixels, hall staff by their animation states
 * over time, and hit effects by where the camera sees them.
 */
#include <gtest/gtest.h>

#include <set>

#include "../BodyStage.h"
#include "engine/animation/Animator.h"
#include "presentation/actors/NPCAnimationController.h"
#include "presentation/effects/InFrontOfBody.h"
#include "presentation/effects/ParticleEffectManager.h"
#include "presentation/map/fog/FogCharacter.h"
#include "presentation/map/fog/Map.h"

namespace presentation {
namespace {

using engine::Vector3;

class PicturedWorldTest : public testing::Test, public BodyStage {
 protected:
  // Draws first, because ReadFrame returns the last picture. The viewport place from 0 to 1 is
  // scaled to pixels, and the + 1 selects green among four bytes. The point must lie inside the
  // picture.
  int GreenAt(const Vector3& point) {
    Draw();
    const auto frame = engine::Graphics::Current().ReadFrame();
    const Vector3 seen = Camera->WorldToViewport(point);
    const int x = int(seen.x * float(frame->Width())), y = int(seen.y * float(frame->Height()));
    return frame->Pixels().at((y * frame->Width() + x) * 4 + 1);
  }
};

TEST_F(PicturedWorldTest, AFogOfWarLeavesOnlyTheGroundAroundAViewerBright) {
  const Vector3 near = Middle + Vector3(-6, 0, 0), far = Middle + Vector3(9, 0, 4);
  // Measured before the fog is placed, as the reference for both later checks.
  const int bright = GreenAt(near);
  const auto fog = Place("Prefab/Map/FogOfWar")->GetComponent<Map>();
  const auto viewer = engine::Object::Create("Viewer");
  viewer->SetPosition(near);
  viewer->AddComponent<FogCharacter>();
  // Gives the new components a step to start before the fog is rendered.
  Step();
  fog->renderNow();
  EXPECT_NEAR(GreenAt(near), bright, 10);
  EXPECT_LT(GreenAt(far), bright / 2);
}

TEST_F(PicturedWorldTest, WhoeverWorksInTheHallFidgetsNowAndThen) {
  const auto staff = Place("Prefab/Hall/Room")->GetComponentsInChildren<NPCAnimationController>();
  // A set counts each person once, however often they are found moving during the 15 seconds.
  std::set<const engine::Object*> moved;
  for (int i = 0; i < 30; ++i) {
    Pass(0.5);
    for (const auto& person : staff) {
      const engine::Object& body = person->GetObject();
      if (body.GetComponent<engine::Animator>()->CurrentState() != "Idle") moved.insert(&body);
    }
  }
  EXPECT_EQ(moved.size(), 4u);
  // The message is evaluated only on failure, so front() is not called on an empty list.
  EXPECT_TRUE(Problems.empty()) << Problems.front();
}

TEST_F(PicturedWorldTest, AHitStaysOnItsBodyAtTheEdgeOfThePicture) {
  const auto body = engine::Object::Create("Body");
  body->SetPosition(Middle + Vector3(8, 0, -2));
  const auto effect =
      ParticleEffectManager::GetParticleEffect(ParticleEffectType::SkillEffect, "P_HitLight");
  effect->Attach(body);
  Step();
  // The effect is drawn nearer to the camera so that the body does not cover it. Near the edge it
  // must move along the line of sight, since a shift straight along the camera's axis would
  // displace it in the picture.
  const Vector3 shown = Camera->WorldToViewport(
      effect->GetObject().GetComponentInChildren<InFrontOfBody>()->GetObject().Position());
  const Vector3 hit = Camera->WorldToViewport(body->Position());
  EXPECT_NEAR(shown.x, hit.x, 0.001f);
  EXPECT_NEAR(shown.y, hit.y, 0.001f);
  EXPECT_LT(shown.z, hit.z - 0.5f);
}

}  // namespace
}  // namespace presentation
