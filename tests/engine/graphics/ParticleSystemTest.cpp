/*
 * Steps particle systems through time and compares their particle counts, their state and their
 * bounds with a known schedule. Add creates a system that emits three particles per burst and
 * nothing in between, and Run advances the application in steps of 0.1 s. The counts depend on the
 * lifetime of 0.4 s and the run of 1 s.
 */
#include "engine/graphics/ParticleSystem.h"

#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "engine/core/Object.h"

namespace engine {
namespace {

class ParticleSystemTest : public testing::Test {
 protected:
  Ref<ParticleSystem> Add(Ref<Object> parent = nullptr) {
    Ref<ParticleSystem> system = Object::Create("Effect", parent)->AddComponent<ParticleSystem>();
    system->Rate = 0;
    system->Burst = 3;
    system->Duration = 1;
    system->IsLooping = false;
    system->Lifetime = {0.4f, 0.4f};
    return system;
  }
  void Run(float seconds) {
    // Adding a half rounds to the nearest step, so that a product slightly below a whole number
    // loses none.
    for (int i = 0; i < int(seconds * 10 + 0.5f); ++i) m_Application.Step(0.1);
  }

  Application m_Application;
  Application::Scope m_Scope{m_Application};
};

TEST_F(ParticleSystemTest, RunsOnceOrForeverAndStopsAsAsked) {
  Ref<ParticleSystem> parent = Add(), child = Add(&parent->GetObject());
  child->BurstTimes = {0, 0.5f};
  Run(0.1f);
  EXPECT_EQ(parent->Count(), 3u);
  Run(0.4f);
  EXPECT_EQ(parent->Count(), 0u);
  EXPECT_TRUE(parent->IsAlive()) << "the run goes on";
  // The time is now 0.7 s. The second burst of the child, at 0.5 s, lives until 0.9 s.
  Run(0.2f);
  EXPECT_EQ(child->Count(), 3u);
  Run(0.8f);
  EXPECT_FALSE(parent->IsAlive());

  parent->Play();
  Run(0.1f);
  parent->Stop(ParticleStop::LetFinish);
  EXPECT_EQ(child->Count(), 3u);
  EXPECT_FALSE(child->IsPlaying());
  parent->Stop();
  EXPECT_FALSE(parent->IsAlive());

  child->IsLooping = true;
  child->SimulationSpeed = 2;
  child->GetObject().SetActive(false);
  child->GetObject().SetActive(true);
  // At double speed this is 1.2 s: the burst at 0.5 s is gone, and the one that opens the second
  // run at 1 s is 0.2 s old.
  Run(0.6f);
  EXPECT_EQ(child->Count(), 3u) << "in the second run";
}

TEST_F(ParticleSystemTest, ParticlesStayWhereTheObjectHasBeen) {
  for (const bool movesWithObject : {true, false}) {
    Ref<ParticleSystem> system = Add();
    system->Speed = {};
    system->MovesWithObject = movesWithObject;
    Run(0.1f);
    system->GetObject().SetPosition({10, 0, 0});
    Run(0.1f);
    // The box without size is a point near the place of emission, so it is hit only if the
    // particles stayed behind.
    EXPECT_EQ(system->WorldBounds().Intersects({{0.1f, 0, 0}, {}}), !movesWithObject);
  }
}

}  // namespace
}  // namespace engine
