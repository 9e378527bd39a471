#pragma once

#include <string>

#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Label;
}

namespace ui {

// The line that tells people who report a fault what they are playing, and in which match.
class VornLayerBuildVersion : public framework::ZarnBaseDialog {
 public:
  // As long as the game's configuration says; short until that is loaded.
  void UpdateBuildVersion();
  void UpdateShortBuildVersion();  // "1.25(D)"
  void HideLayer();
  void SetGameId(const std::string& gameId);

  void OnCreate() override;

  FIELDS(BASE(ZarnBaseDialog), m_BuildVersionText, m_GameIdText)

 private:
  engine::Ref<engine::Label> m_BuildVersionText;
  engine::Ref<engine::Label> m_GameIdText;
};

}  // namespace ui
