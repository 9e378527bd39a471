#pragma once

#include <utility>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {
class Sprite;
struct PointerEvent;
}  // namespace engine

namespace ui {

// The area to which the player moves the finger to cancel the skill that is being aimed.
class CancelWidget : public engine::Component {
 public:
  bool IsCanceling = false;  // a finger is over the area

  // Gets true when a finger enters the area, and false when it leaves.
  void SetEventEnterCancelCallback(engine::Callback<bool> callback) {
    m_OnEnterCancelCallback = std::move(callback);
  }

  void OnEnable() override { ShowPicture(m_ExitCancelSprite); }
  void OnPointerEnter(engine::PointerEvent&) override { SetCanceling(true); }
  void OnPointerExit(engine::PointerEvent&) override { SetCanceling(false); }

  FIELDS(m_ExitCancelSprite, m_EnterCancelSprite)

 private:
  void SetCanceling(bool isCanceling);
  void ShowPicture(const engine::Shared<engine::Sprite>& sprite);

  engine::Shared<engine::Sprite> m_ExitCancelSprite;
  engine::Shared<engine::Sprite> m_EnterCancelSprite;
  engine::Callback<bool> m_OnEnterCancelCallback;
};

// A cancel area that only reacts on its opaque pixels.
class AlphaCheckCancelWidget : public CancelWidget {
 public:
  float m_MinimunAlphaValue = 0.1f;
  FIELDS(BASE(CancelWidget), m_MinimunAlphaValue)

  void OnCreate() override;
};

}  // namespace ui
