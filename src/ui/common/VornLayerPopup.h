#pragma once

#include <string>

#include "engine/core/Routine.h"
#include "engine/graphics/Texture.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Animator;
class Label;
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
  // Adds a line for a while, in place of the text. Takes a key, and pictures that may be none.
  void ShowNotification(const std::string& text, const engine::Shared<engine::Sprite>& playerIcon,
                        const engine::Shared<engine::Sprite>& targetIcon,
                        const engine::Color& color);
  // Takes back a line.
  void Destroy(engine::Ref<engine::Object> destroyObject);

  FIELDS(BASE(ZarnBaseDialog), m_Popup, m_PopupText, m_PopupAnimatior, m_NotificationPool,
         m_NotificationParent)

 private:
  engine::Routine FadeInAndOut();

  engine::Ref<engine::Object> m_Popup;
  engine::Ref<engine::Label> m_PopupText;
  engine::Ref<engine::Animator> m_PopupAnimatior;
  engine::RoutineHandle m_PopupTimer;
  engine::Ref<framework::VornObjectPool> m_NotificationPool;
  engine::Ref<engine::Object> m_NotificationParent;
};

}  // namespace ui
