#include "framework/cache/VornSettingLocalCache.h"

#include <filesystem>

#include "engine/device/Window.h"
#include "engine/graphics/Graphics.h"
#include "engine/reflect/Describe.h"
#include "framework/cache/PostProcessConfigure.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "framework/resources/ZarnResourceSystem.h"

namespace framework {

REGISTER_CLASS(VornSettingLocalCache::SerializableData, "Zarn.Vorn.Cache.SettingData");
REGISTER_CLASS(VornSettingLocalCache, "Zarn.Vorn.Cache.VornSettingLocalCache");

namespace {

// A frame rate of -1 means no cap. The swap interval is 0 for no vertical sync, 1 to wait for every
// display refresh and 2 for every second one.
void ApplyFrameRate(int framesPerSecond, int verticalSync) {
  engine::Application::Current().SetTargetFrameRate(framesPerSecond);
  engine::Window::Current().SetVerticalSync(verticalSync);
}

}  // namespace

VornSettingLocalCache* Settings() {
  return ZarnCacheSystem::GetCacheLocal<VornSettingLocalCache>();
}

void VornSettingLocalCache::SerializableData::SetDpadPosition(engine::Vector2 position) {
  DpadPositionX = position.x;
  DpadPositionY = position.y;
}

QualityLevelType VornSettingLocalCache::RecommendedQuality() {
  return engine::Graphics::Current().IsSoftware() ? QualityLevelType::Low : QualityLevelType::High;
}

void VornSettingLocalCache::ApplyAtStart() {
  if (engine::Application::Current().IsHeadless()) return;
  SetFPS(FrameRateType::Default);
  if (!Data.IsFirstGraphicSetup) Data.QualityLevel = RecommendedQuality();
  engine::Graphics::Current().IsHighQuality = Data.QualityLevel != QualityLevelType::Low;
}

void VornSettingLocalCache::SetFPS(FrameRateType fps) {
  if (fps != FrameRateType::Default) Data.FramRate = fps;
  OnApplied(engine::EnumText(Data.QualityLevel), engine::EnumText(Data.FramRate));
  switch (Data.FramRate) {
    case FrameRateType::Fps30:
      ApplyFrameRate(30, 0);
      break;
    case FrameRateType::Fps60:
      ApplyFrameRate(60, 0);
      break;
    case FrameRateType::HalfVSync:
      ApplyFrameRate(-1, 2);
      break;
    case FrameRateType::VSync:
      ApplyFrameRate(-1, 1);
      break;
    case FrameRateType::Default:
      break;
  }
}

void VornSettingLocalCache::SetQuality(QualityLevelType quality) {
  if (quality != QualityLevelType::Default) Data.QualityLevel = quality;
  if (Data.QualityLevel != QualityLevelType::Default) {
    const bool hasEffects = Data.QualityLevel == QualityLevelType::High;
    Data.CameraShake = hasEffects;
    engine::Graphics::Current().IsHighQuality = hasEffects;
    PostProcessConfigure& effects = PostProcessConfigure::I();
    effects.SetActivePostProcess<engine::AmbientOcclusion>(hasEffects);
    effects.SetActivePostProcess<engine::ColorGrading>(hasEffects);
    effects.SetActivePostProcessLayer(hasEffects);
    if (engine::Ref<ZarnResourceSystem> resources =
            ZarnFramework::GetSystem<ZarnResourceSystem>()) {
      resources->ActiveVariants = {Data.GetVariantsQuality()};
    }
  }
  Save();
}

std::string VornSettingLocalCache::GetPathVariantsQuality(const std::string& path) const {
  const std::string variant = path + "." + Data.GetVariantsQuality();
  engine::Ref<ZarnResourceSystem> resources = ZarnFramework::GetSystem<ZarnResourceSystem>();
  const std::string file = resources ? resources->GetLocalAssetPath(variant) : std::string();
  std::error_code ignored;
  return !file.empty() && std::filesystem::exists(file, ignored) ? variant : path;
}

}  // namespace framework
