#pragma once

#include <optional>
#include <string>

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

// One sub-class of a class button, from behind which it fans out.
class SubClassButton : public engine::Component {
 public:
  engine::Callback<> OnClickCallback;

  // Draws back behind its parent.
  void Init(engine::Ref<PreviewClassButton> parent);
  // The name is a key of the texts.
  void SetButton(const std::string& name, const engine::Shared<engine::Sprite>& icon,
                 engine::Callback<> callback);
  void SetShow(bool isShow) { m_IsShown = isShow; }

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
  float m_MoveSpeed = 16;

  engine::Ref<PreviewClassButton> m_Parent;
  std::optional<engine::Vector2> m_OriginalPosition;  // Its place in the template.
  bool m_IsShown = false;
  float m_Progress = 0;  // 0 is behind its parent and 1 is its own place.
};

}  // namespace ui
