/*
 * Loads one table of alert sounds at the start and plays its clips as sound effects through
 * SoundManager. Init must have run for sounds to be heard; vibration does not depend on it.
 */
#include "framework/sound/AlertManager.h"

#include "engine/device/Device.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFramework.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"
#include "framework/sound/SoundManager.h"

namespace framework {

REGISTER_CLASS(AlertManager, "Zarn.Vorn.Sound.AlertManager");

namespace {

constexpr const char* ALERT_SOUND_ASSET_PATH = "Audio/AlertSound";

}  // namespace

void AlertManager::Init() {
  engine::Ref<ZarnResourceSystem> resources = ZarnFramework::GetSystem<ZarnResourceSystem>();
  // Without the resource system the table stays empty, and alerts can only vibrate.
  if (!resources) return;
  m_AlertSound =
      resources->Loader()->LoadAssetBundleAsset<VornSoundObject>(ALERT_SOUND_ASSET_PATH, true);
}

void AlertManager::PlayAlertEffect(UniversalSoundName voiceName, bool isVibrate) {
  if (m_AlertSound && voiceName != UniversalSoundName::None) {
    SoundManager::PlayOneShot(SoundType::SoundEffect, m_AlertSound->GetAudioClip(voiceName));
  }
  // Vibration needs both the caller's request and the player's setting; missing settings count as
  // a no.
  const VornSettingLocalCache* settings = Settings();
  if (isVibrate && settings != nullptr && settings->Data.IsVibrate) engine::Device::Vibrate();
}

}  // namespace framework
