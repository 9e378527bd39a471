#pragma once

#include <string>

#include "engine/audio/AudioClip.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Label;
class Slider;
class Toggle;
}  // namespace engine

namespace ui {

// The sound page of the settings screen, with a slider and a switch each for music, effects and
// voices. The volume is kept while a switch is off.
class VornSettingSound : public engine::Component {
 public:
  void OnCreate() override;

  FIELDS(m_BgmSlide, m_BgmTurnOnToggle, m_BgmValueText, m_SfxSlider, m_SfxTurnOnToggle,
         m_SfxValueText, m_VoiceChatSlider, m_VoiceChatTurnOnToggle, m_VoiceChatValueText,
         m_SfxTestAudioClip)
  OPERATIONS(&VornSettingSound::PlayTestSound)

 private:
  void BindRow(const std::string& group, engine::Slider& slider, engine::Toggle& toggle,
               engine::Label& text, float& volume, bool& isOn);
  void PlayTestSound();

  engine::Ref<engine::Slider> m_BgmSlide;
  engine::Ref<engine::Toggle> m_BgmTurnOnToggle;
  engine::Ref<engine::Label> m_BgmValueText;
  engine::Ref<engine::Slider> m_SfxSlider;
  engine::Ref<engine::Toggle> m_SfxTurnOnToggle;
  engine::Ref<engine::Label> m_SfxValueText;
  engine::Ref<engine::Slider> m_VoiceChatSlider;
  engine::Ref<engine::Toggle> m_VoiceChatTurnOnToggle;
  engine::Ref<engine::Label> m_VoiceChatValueText;
  engine::Shared<engine::AudioClip> m_SfxTestAudioClip;
};

}  // namespace ui
