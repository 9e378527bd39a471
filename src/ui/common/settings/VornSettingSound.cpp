/*
 * Ties three rows of slider, switch and percentage label to the cached settings. BindRow's
 * handlers write straight into the settings object and then pass the result to the sound system,
 * so that object must live as long as the handlers.
 */
#include "ui/common/settings/VornSettingSound.h"

#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/sound/SoundManager.h"

namespace ui {

using framework::SoundManager;

REGISTER_CLASS(VornSettingSound, "Zarn.Vorn.Layer.VornSettingSound");

void VornSettingSound::OnCreate() {
  if (!framework::Settings()) return;
  auto& settings = framework::Settings()->Data;
  BindRow("Bgm", *m_BgmSlide, *m_BgmTurnOnToggle, *m_BgmValueText, settings.BgmVolume,
          settings.BgmTurnOn);
  BindRow("Sfx", *m_SfxSlider, *m_SfxTurnOnToggle, *m_SfxValueText, settings.SfxVolume,
          settings.SfxTurnOn);
  BindRow("Voice", *m_VoiceChatSlider, *m_VoiceChatTurnOnToggle, *m_VoiceChatValueText,
          settings.VoiceChatVolume, settings.VoiceChatTurnOn);
}

void VornSettingSound::BindRow(const std::string& group, engine::Slider& slider,
                               engine::Toggle& toggle, engine::Label& text, float& volume,
                               bool& isOn) {
  // Only the slider drops to its minimum when the row is off. With a minimum of 0 and a volume of
  // 0.7, off shows 0% and on shows 70% again.
  const auto show = [&] {
    slider.SetSilently(isOn ? volume : slider.Min());
    toggle.SetSilently(isOn);
    text.Text = engine::Format("{0:n0}%", slider.Value() * 100);
  };
  // The handlers outlive this call, so they hold copies of show and group.
  const auto apply = [&, show, group] {
    show();
    SoundManager::SoundSystem()->SetVolumeFromSlider(group, volume);
    SoundManager::SoundSystem()->SetMute(group, !isOn);
  };
  show();
  slider.OnChange.Add(this, [&, apply](float value) {
    volume = value;
    // Dragging to the minimum switches the row off and stores that minimum as the volume.
    isOn = value > slider.Min();
    apply();
  });
  toggle.OnChange.Add(this, [&, apply](bool value) {
    isOn = value;
    apply();
  });
}

void VornSettingSound::PlayTestSound() {
  SoundManager::PlayOneShot(framework::SoundType::SoundEffect, m_SfxTestAudioClip);
}

}  // namespace ui
