#pragma once

#include <optional>
#include <string>
#include <utility>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {
class Image;
class Label;
class Sprite;
struct PointerEvent;
}  // namespace engine

namespace ui {

class PreviewClassButton;

// One sub-class of a class button. It is behind that button until it is pressed.
class SubClassButton : public engine::Component {
 public:
  engine::Callback<> OnClickCallback;

  // Moves the button behind its parent.
  void Init(engine::Ref<PreviewClassButton> parent);
  // The name is a text key.
  void SetButton(const std::string& name, const engine::Shared<engine::Sprite>& icon,
                 engine::Callback<> callback);
  void SetShow(bool isShow) { m_IsShown = isShow; }
  void SwapPlaces(SubClassButton& other) {
    std::swap(m_OriginalPosition, other.m_OriginalPosition);
  }

  engine::Shared<engine::Sprite> SubClassIcon() const;
  const std::string& SubClassName() const;

  void OnUpdate() override;
  void OnPointerEnter(engine::PointerEvent&) override;
  void OnPointerExit(engine::PointerEvent&) override;

  FIELDS(m_SubClassNameText, m_SubClassIcon, m_MoveSpeed)

 private:
  void ShowProgress();

  engine::Ref<engine::Label> m_SubClassNameText;
  engine::Ref<engine::Image> m_SubClassIcon;
  float m_MoveSpeed = 24;

  engine::Ref<PreviewClassButton> m_Parent;
  std::optional<engine::Vector2> m_OriginalPosition;  // position in the template
  bool m_IsShown = false;
  float m_Progress = 0;  // from 0 (behind its parent) to 1 (at its own position)
};

}  // namespace ui
