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

// A short text that comes, stays for a moment and hides itself; and a column of news.
class VornLayerPopup : public framework::ZarnBaseDialog {
 public:
  // Replaces the text that is being shown, and begins its time anew. Forced, it stays until the
  // next one or until its owner hides the screen.
  void Show(const std::string& text, bool forcePopup);
  // The text stands near the top of the display, or low, where the hall has no buttons.
  void SetLow(bool isLow);
  // Adds a line for a while, in place of the text. Takes a key, and pictures that may be none.
  void ShowNotification(const std::string& text, const engine::Shared<engine::Sprite>& playerIcon,
                        const engine::Shared<engine::Sprite>& targetIcon,
                        const engine::Color& color);
  // Takes back a line.
  void Destroy(engine::Ref<engine::Object> destroyObject);

  FIELDS(BASE(ZarnBaseDialog), m_Popup, m_PopupText, m_PopupAnimatior, m_HighPlace, m_LowPlace,
         m_NotificationPool, m_NotificationParent)

 private:
  void Place() const;
  engine::Routine FadeInAndOut();

  engine::Ref<engine::Object> m_Popup;
  engine::Ref<engine::Label> m_PopupText;
  engine::Ref<engine::Animator> m_PopupAnimatior;
  // Each place is as wide as the text may become before it wraps.
  engine::Ref<engine::RectTransform> m_HighPlace;
  engine::Ref<engine::RectTransform> m_LowPlace;
  bool m_IsLow = false;
  engine::RoutineHandle m_PopupTimer;
  engine::Ref<framework::VornObjectPool> m_NotificationPool;
  engine::Ref<engine::Object> m_NotificationParent;
};

}  // namespace ui
