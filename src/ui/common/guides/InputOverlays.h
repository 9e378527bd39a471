#pragma once

#include <map>

#include "engine/core/Event.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Image;
class RectTransform;
}  // namespace engine

namespace ui {

// Copies of real buttons and toggles, exactly over them, so that nothing else takes taps during a
// guided step. A tap is only reported: the owner presses the real control.
class VornLayerDummyButton : public framework::ZarnBaseDialog {
 public:
  // The button is the copy's own, or the one at the path below it. The latest callback serves all
  // copies, and an id that is in use loses its earlier copy.
  void DummyButton(engine::Object& objButton, engine::Callback<const std::string&> onClick,
                   const std::string& pathChild, const std::string& keyId);
  // None for an unknown id.
  engine::Ref<engine::RectTransform> GetDummyRect(const std::string& keyId) const;
  // Removes all copies.
  void ClearData();
  void DialogHide() override;
  void DialogDelete() override;

  FIELDS(BASE(ZarnBaseDialog), m_ButtonParent)

 private:
  void Listen(engine::Object& copy, const std::string& pathChild, const std::string& keyId);

  engine::Ref<engine::Object> m_ButtonParent;
  std::map<std::string, engine::Ref<engine::Object>> m_DataDummyDict;
  engine::Callback<const std::string&> m_OnClick;
};

// Swallows all taps, and the back key, while it blocks.
class VornLayerBlockUI : public framework::ZarnBaseDialog {
 public:
  bool IsBlock() const;
  void SetIsBlock(bool isBlock);

  FIELDS(BASE(ZarnBaseDialog), m_Block)

 private:
  engine::Ref<engine::Object> m_Block;
};

// Fires once when a finger has stayed on it for long enough.
class HoldButton : public engine::Component {
 public:
  engine::Event<> OnPointerHold;
  bool IsHolding = false;

  // A button around it still shows that it is pressed.
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  void OnUpdate() override;

  FIELDS(m_FillImage, m_HoldTime)

 private:
  engine::Ref<engine::Image> m_FillImage;
  float m_HoldTime = 1;  // seconds
  float m_Timer = 0;
};

}  // namespace ui
