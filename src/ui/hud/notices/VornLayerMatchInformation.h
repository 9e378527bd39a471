#pragma once

#include <functional>
#include <optional>

#include "engine/core/Callback.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Label;
class Object;
}  // namespace engine

namespace ui {

class BatteryUI;
class ConnectionUI;
class InteractivePureButton;
class TextUI;

// The bar with the survivors, the player's kills, the clock, the state of the device, and the
// buttons for the menu and the character sheet.
class VornLayerMatchInformation : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnClickMenu;
  engine::Callback<> OnClickSkillInfo;  // if it is not set, there is no such button

  void Init();
  // Applies to survivors, kills and clock together.
  void SetActiveGameSessionInformation(bool isActive);
  // In milliseconds.
  void SetLatencyFunction(std::function<float()> function);

  void SetSurvivorCount(int count);
  void SetMaxSurvivorCount(int count);
  void SetKillCount(int count);
  void ResetScore();

  bool IsActiveMatchTimeUI() const;
  void SetActiveMatchTimeUI(bool isActive);
  // The clock starts with the first call, and continues while the bar is hidden.
  bool IsMatchTimeStart() const { return m_StartTime.has_value(); }
  void SetMatchTimeStart(bool isStarted);
  // Moves the clock forwards to the server's time.
  void SetMatchTime(float seconds);

  void OnUpdate() override;

  FIELDS(BASE(ZarnBaseDialog), m_MenuButton, m_SkillInfoButton, m_BatteryUI, m_ConnectionUI,
         m_Session, m_SurvivorText, m_MaxSurvivorText, m_KillCountUI, m_MatchTimeUI)

 private:
  engine::Ref<InteractivePureButton> m_MenuButton;
  engine::Ref<InteractivePureButton> m_SkillInfoButton;
  engine::Ref<BatteryUI> m_BatteryUI;
  engine::Ref<ConnectionUI> m_ConnectionUI;
  engine::Ref<engine::Object> m_Session;
  engine::Ref<engine::Label> m_SurvivorText;
  engine::Ref<engine::Label> m_MaxSurvivorText;
  engine::Ref<TextUI> m_KillCountUI;
  engine::Ref<TextUI> m_MatchTimeUI;

  std::optional<double> m_StartTime;
  int m_ShownSecond = -1;  // second in which the bar was last updated
};

}  // namespace ui
