#pragma once

#include <string>

#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Label;
}

namespace ui {

// Shows the version of the game and the id of the match, for players who report a problem.
class VornLayerBuildVersion : public framework::ZarnBaseDialog {
 public:
  // The game's configuration determines how much of the version is shown. It is short until the
  // configuration is loaded.
  void UpdateBuildVersion();
  void UpdateShortBuildVersion();  // for example "1.25(D)"
  void HideLayer();
  void SetGameId(const std::string& gameId);

  void OnCreate() override;

  FIELDS(BASE(ZarnBaseDialog), m_BuildVersionText, m_GameIdText)

 private:
  engine::Ref<engine::Label> m_BuildVersionText;
  engine::Ref<engine::Label> m_GameIdText;
};

}  // namespace ui
