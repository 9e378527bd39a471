#include <cmath>
#include <cstdlib>
#include <ctime>

#include "../../tests/presentation/BodyStage.h"
#include "../AllocationCount.h"
#include "../DrawingFloor.h"
#include "battle/world/MapAssetPreloader.h"
#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioPlayer.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/MatrixBuffer.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "presentation/effects/ParticleEffectManager.h"
#include "presentation/map/SectionStreamer.h"

namespace presentation {
namespace {

using engine::Vector3;
using Look = net::ClassAppearance;

double ThreadMilliseconds() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

// Players of all classes in the school yard, all of them visible, at standard quality. Half of them
// run in circles. The others attack about once a second, and each hit shows an effect and a number.
class Fight : public BodyStage {
 public:
  Fight() {
    framework::Settings()->Data.QualityLevel = framework::QualityLevelType::Low;
    engine::Graphics::Current().IsHighQuality = false;
    Actors().UpdateQualityLevel();
    const auto followed = engine::Object::Create("Followed");
    followed->SetPosition(Middle);
    for (const std::string name : {"Streamer", "HouseStreamer"}) {
      const auto streamer =
          Place("Prefab/Map/SchoolGrounds/" + name)->GetComponent<SectionStreamer>();
      streamer->Player = followed;
      streamer->IsStreaming = true;
      while (!streamer->IsInitialized()) Step();
    }
    AddOverlay();
    // In a match, these assets are loaded behind the loading screen.
    using Preloader = battle::MapAssetPreloader;
    const auto preload =
        Actors().StartRoutine(Preloader::PreloadEquipment(Preloader::AllEquipment()));
    while (preload.IsRunning()) Step();
  }

  void Arrive(int count) {
    for (int i = 0; i < count; ++i) {
      const auto hair = Tables().GetMasterData<data::ObjectColor>(1 + i % 14);
      m_Players.push_back(&Add({.Id = i + 1,
                                .WeaponId = 101 + i * 5 % 37,
                                .GenderId = uint8_t(1 + i % 14 / 7),
                                .Side = framework::ZarnCharacterType(std::min((i + 2) / 3, 2)),
                                .At = PlaceOf(i),
                                .Wears = {{&Look::HairStyleId, hair->ObjectId},
                                          {&Look::HairColorId, hair->ColorId},
                                          {&Look::HeadTopId, i % 4 == 0 ? 2201 + i / 4 % 2 : 0},
                                          {&Look::UpperBackId, i % 3 == 0 ? 2206 + i % 2 : 0}}}));
      m_Players.back()->ActorStatistics().IsSpar = true;
    }
  }

  // Does what the battle rules would do in a frame.
  void Play(bool hasEffects = true) {
    ++m_Frame;
    for (int i = 0; i < int(m_Players.size()); ++i) {
      battle::VornActorCharacter& player = *m_Players[std::size_t(i)];
      if (i % 2 == 1) {
        const float angle = float(m_Frame) * 0.06f + float(i);
        player.SetMoveAnimation(true);
        player.GetObject().SetPosition(Middle + PlaceOf(i) +
                                       Vector3(std::cos(angle), 0, std::sin(angle)) * 0.6f);
        player.SetDirection({-std::sin(angle), 0, std::cos(angle)});
      } else if ((m_Frame + i * 7) % 50 == 0) {
        battle::VornActorCharacter& target = *m_Players[std::size_t(i + 1)];
        player.AC->SetTrigger(data::AnimationType::Attack1);
        target.ApplyDamage({.Caster = &player, .Net = 80 + i});
        if (!hasEffects) continue;
        for (const auto& [name, actor] : {std::pair(SwingEffect, &player), {HitEffect, &target}}) {
          ParticleEffectManager::GetParticleEffect(ParticleEffectType::SkillEffect, name)
              ->SetPosition(actor->Position() + Vector3::Up * 0.7f);
        }
      }
    }
  }

  // Runs a frame without the graphics device: all update steps, and the list of what would be drawn
  // with its bones.
  void StepOwnCode() {
    Step();
    const engine::CameraView view(*Camera);
    m_List.Gather(view);
    m_List.Sort();
    m_Bones.Clear();
    for (const engine::DrawItem& item : m_List.Solid) {
      if (item.Skin) item.Skin->AddBones(m_Bones);
    }
  }

 private:
  static constexpr const char* SwingEffect = "P_Slash";
  static constexpr const char* HitEffect = "P_HitLight";

  // Places the players on a spiral, so that they fill the picture without crowding in the centre.
  static Vector3 PlaceOf(int index) {
    const float radius = 0.9f * std::sqrt(float(index)), angle = 2.4f * float(index);
    return {1.15f * radius * std::cos(angle), 0, 1.5f + 0.65f * radius * std::sin(angle)};
  }

  std::vector<battle::CharacterRef> m_Players;
  int m_Frame = 0;
  engine::DrawList m_List;
  engine::MatrixBuffer m_Bones;
};

void FightFrame(benchmark::State& state) {
  Fight fight;
  fight.Arrive(int(state.range(0)));
  fight.Dress();
  for (int frame = 0; frame < 100; ++frame) fight.Play(), fight.Step();
  bench::MeasureAgainstFloor(state, [&] { fight.Play(), fight.Draw(); });
  if (const char* folder = std::getenv("UI_PICTURES")) {
    engine::SaveFrame(std::string(folder) + "/Fight" + std::to_string(state.range(0)) + ".png");
  }
}
BENCHMARK(FightFrame)->Arg(0)->Arg(12)->Arg(60)->Iterations(50)->Unit(benchmark::kMillisecond);

// The argument switches effects and sounds on. Bodies, bars and numbers are always there.
void FightOwnCode(benchmark::State& state) {
  Fight fight;
  if (state.range(0) == 0) engine::AudioPlayer::Current().SetDevice(nullptr);
  fight.Arrive(60);
  fight.Dress();
  const auto frame = [&] { fight.Play(state.range(0) != 0), fight.StepOwnCode(); };
  for (int i = 0; i < 1500; ++i) frame();
  const int64_t before = bench::AllocationCount();
  for (auto _ : state) frame();
  state.counters["allocations a frame"] =
      double(bench::AllocationCount() - before) / double(state.iterations());
}
BENCHMARK(FightOwnCode)->Arg(1)->Arg(0)->Iterations(300)->Unit(benchmark::kMillisecond);

// Sixty players appear at once, and none of their models has been loaded. The argument is the
// quality.
void DressArrivals(benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    Fight fight;
    framework::Settings()->Data.QualityLevel = framework::QualityLevelType(state.range(0));
    BodyStage::Actors().UpdateQualityLevel();
    state.ResumeTiming();
    const double start = ThreadMilliseconds();
    fight.Arrive(60);
    fight.StepOwnCode();
    double longest = ThreadMilliseconds() - start;
    state.counters["arrival frame ms"] = longest;
    int frames = 1;
    for (; BodyStage::Actors().IsLoading(); ++frames) {
      const double before = ThreadMilliseconds();
      fight.StepOwnCode();
      longest = std::max(longest, ThreadMilliseconds() - before);
    }
    state.counters["frames"] = frames;
    state.counters["longest frame ms"] = longest;
  }
}
BENCHMARK(DressArrivals)->Arg(0)->Arg(1)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace presentation
