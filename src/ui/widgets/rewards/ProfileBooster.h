#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace ui {

// Shows that a booster is at work, and in a bubble for how long or for how many matches.
class ProfileBooster : public engine::Component {
 public:
  engine::Ref<engine::Button> BoosterBtn;  // The owner binds it.

  // Both show or hide the indicator, and return whether the booster is active.
  bool SetRemainingTime(int32_t endUnixSeconds);
  bool SetRemainingMatch(int32_t match);
  bool IsBoosterActive() const;

  // Shows the bubble for a few seconds, anew if it is up already.
  void OnClickItme();
  void HideMessage();

  // The two largest units, as in "1d 0h", or the seconds alone.
  static std::string RemainingTimeText(int32_t seconds);

  void OnDisable() override { HideMessage(); }

  FIELDS(BoosterBtn, m_MessageText, m_MessageObj, m_ShowTime)

 private:
  bool ShowIfActive();
  engine::Routine CoolDownTurnOff();
  std::string Message() const;

  engine::Ref<engine::Label> m_MessageText;
  engine::Ref<engine::Object> m_MessageObj;
  int32_t m_ShowTime = 3;      // seconds
  double m_RemainingTime = 0;  // the booster's end, by the game's clock
  int32_t m_RemainingMatch = 0;
};

}  // namespace ui
