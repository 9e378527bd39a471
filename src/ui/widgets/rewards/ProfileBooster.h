#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace ui {

// Shows that a booster is active. A bubble shows for how long or for how many matches.
class ProfileBooster : public engine::Component {
 public:
  engine::Ref<engine::Button> BoosterBtn;  // the owner adds the handler

  // Both show or hide the icon, and return whether the booster is active.
  bool SetRemainingTime(int32_t endUnixSeconds);
  bool SetRemainingMatch(int32_t match);
  bool IsBoosterActive() const;

  // Shows the bubble for a few seconds. If it is already visible, the time restarts.
  void OnClickItme();
  void HideMessage();

  // The two largest units, such as "1d 0h", or only the seconds.
  static std::string RemainingTimeText(int32_t seconds);

  void OnDisable() override { HideMessage(); }

  FIELDS(BoosterBtn, m_MessageText, m_MessageObj, m_ShowTime)

 private:
  bool ShowIfActive();
  engine::Routine CoolDownTurnOff();
  std::string Message() const;

  engine::Ref<engine::Label> m_MessageText;
  engine::Ref<engine::Object> m_MessageObj;
  int32_t m_ShowTime = 3;  // seconds
  int64_t m_EndsAt = 0;    // on the server's clock
  int32_t m_RemainingMatch = 0;
};

}  // namespace ui
