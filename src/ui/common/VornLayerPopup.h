#pragma once

#include <string>

#include "engine/core/Routine.h"
#include "engine/graphics/Texture.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Animator;
class Label;
class RectTransform;
}  // namespace engine

namespace framework {
class VornObjectPool;
}

namespace ui {

// Shows a short text for a moment, and a column of news.
class VornLayerPopup : public framework::ZarnBaseDialog {
 public:
  // Replaces the present text. With forcePopup, it stays until the next text, or until the owner
  // hides the screen.
  void Show(const std::string& text, bool forcePopup);
  // Places the text near the top of the screen or, in the hall, in the lower part where there are
  // no buttons.
  void SetLow(bool isLow);
  // Adds a line of news instead of a text. It takes a text key, and pictures that may be none.
  void ShowNotification(const std::string& text, const engine::Shared<engine::Sprite>& playerIcon,
                        const engine::Shared<engine::Sprite>& targetIcon,
                        const engine::Color& color);
  // Removes a line.
  void Destroy(engine::Ref<engine::Object> destroyObject);

  FIELDS(BASE(ZarnBaseDialog), m_Popup, m_PopupText, m_PopupAnimatior, m_HighPlace, m_LowPlace,
         m_NotificationPool, m_NotificationParent)

 private:
  void Place() const;
  engine::Routine FadeInAndOut();

  engine::Ref<engine::Object> m_Popup;
  engine::Ref<engine::Label> m_PopupText;
  engine::Ref<engine::Animator> m_PopupAnimatior;
  // The width of each place is the largest width of the text before it is wrapped.
  engine::Ref<engine::RectTransform> m_HighPlace;
  engine::Ref<engine::RectTransform> m_LowPlace;
  bool m_IsLow = false;
  engine::RoutineHandle m_PopupTimer;
  engine::Ref<framework::VornObjectPool> m_NotificationPool;
  engine::Ref<engine::Object> m_NotificationParent;
};

}  // namespace ui
