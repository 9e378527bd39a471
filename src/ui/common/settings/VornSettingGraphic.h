#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "ui/common/settings/ToggleRows.h"

namespace engine {
class Dropdown;
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace ui {

class VornLayerGameSetting;

// The graphics and language options of the settings screen. Changes of quality and language must be
// confirmed. Until then, the controls show the stored value.
class VornSettingGraphic : public engine::Component {
 public:
  void OnCreate() override;
  void OnDisable() override;

  FIELDS(m_QualityToggles, m_QualityLockImages, m_ToggleLockSprites, m_FPSToggles,
         m_ShowPlayerToggles, m_LanguageDropdown, m_LanguageText, m_ConfirmPanel, m_ConfirmMessage)
  OPERATIONS(&VornSettingGraphic::Answer)

 private:
  void ShowLanguage();
  void ShowStored();
  void Ask(const char* messageKey, engine::Callback<> onConfirm);
  void Answer(bool isConfirmed);
  void SetQuality(framework::QualityLevelType quality);
  void SetLanguage(framework::Culture language);

  Choices m_QualityToggles;
  std::vector<engine::Ref<engine::Image>> m_QualityLockImages;
  // The lock next to a toggle that is off, and next to one that is on.
  std::vector<engine::Shared<engine::Sprite>> m_ToggleLockSprites;
  Choices m_FPSToggles;
  Choices m_ShowPlayerToggles;
  engine::Ref<engine::Dropdown> m_LanguageDropdown;
  engine::Ref<engine::Label> m_LanguageText;
  engine::Ref<engine::Object> m_ConfirmPanel;
  engine::Ref<engine::Label> m_ConfirmMessage;
  engine::Ref<VornLayerGameSetting> m_LayerGameSettings;
  engine::Callback<> m_OnConfirm;
};

}  // namespace ui
