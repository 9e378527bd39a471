/*
 * Checks which of two overlapping sound areas is audible as characters walk about. Both spheres
 * share the centre 20, 0, 20 and differ in radius, so the distance of the walker alone decides
 * which of them contain it.
 */
#include <gtest/gtest.h>

#include "../../battle/Arena.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/content/Assets.h"
#include "engine/physics/SphereCollider.h"
#include "presentation/map/AmbientSoundManager.h"

namespace presentation {
namespace {

TEST(AmbientSound, TheFirstListedAreaAroundTheOwnCharacterIsHeard) {
  battle::Arena arena({.Plays = battle::Role::Client,
                       .MoreServices = {"Zarn.Vorn.Sound.VornSoundSystem"},
                       .IsHeadless = false});
  auto& own = arena.AddCharacter(1, 1, {5, 0, 5});
  auto& other = arena.AddCharacter(2, 2, {5, 0, 8});
  const auto manager = engine::Object::Create("Ambience")->AddComponent<AmbientSoundManager>();
  for (const auto& [sound, radius] :
       {std::pair("Sound/Hall", 2.0F), std::pair("Sound/Birds", 8.0F)}) {
    const auto object = engine::Object::Create("Area", &manager->GetObject());
    object->SetPosition({20, 0, 20});
    const auto sphere = object->AddComponent<engine::SphereCollider>();
    sphere->SetRadius(radius);
    sphere->SetTrigger(true);
    // The order of this list is the order of preference: index 0 is the hall, index 1 the birds.
    manager->SoundAreaList.push_back(object->AddComponent<SoundArea>());
    manager->SoundAreaList.back()->AudioFile =
        engine::Assets::Current().Load<engine::AudioClip>(sound);
  }
  const auto volumesWith = [&](battle::VornActorCharacter& walker, float x) {
    walker.WarpTo({x, 0, 20});
    // The volumes are compared exactly, so the run must be long enough for a change to finish.
    arena.Run(1.2);
    const auto volume = [&](int area) {
      return manager->SourceOf(manager->SoundAreaList[area]->AudioFile)->Volume;
    };
    return std::pair(volume(0), volume(1));
  };

  // The other character stands in the centre of both areas, but only the own one counts.
  EXPECT_EQ(volumesWith(other, 20), std::pair(0.0F, 0.0F));
  EXPECT_EQ(volumesWith(own, 15), std::pair(0.0F, 1.0F));
  // At distance 1 both areas contain the character and the first listed wins. At distance 5 only
  // the radius of 8 reached it.
  EXPECT_EQ(volumesWith(own, 19), std::pair(1.0F, 0.0F));
  // At distance 15 no area contains the character, and the last sound goes on.
  EXPECT_EQ(volumesWith(own, 5), std::pair(1.0F, 0.0F));
}

}  // namespace
}  // namespace presentation
