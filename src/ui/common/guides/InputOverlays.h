#pragma once

#include <map>

#include "engine/core/Event.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Image;
class RectTransform;
}  // namespace engine

namespace ui {

// Shows copies of real buttons and toggles exactly in front of them, so that nothing else can be
// tapped during a guided step. It only reports taps. The owner must press the real control.
class VornLayerDummyButton : public framework::ZarnBaseDialog {
 public:
  // The button is on the copied object, or on the child at the path. All copies use the last
  // callback. If the id is already in use, the earlier copy is removed.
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

// Blocks all taps and the back key.
class VornLayerBlockUI : public framework::ZarnBaseDialog {
 public:
  bool IsBlock() const;
  void SetIsBlock(bool isBlock);

  FIELDS(BASE(ZarnBaseDialog), m_Block)

 private:
  engine::Ref<engine::Object> m_Block;
};

// Raises its event once when it has been held long enough.
class HoldButton : public engine::Component {
 public:
  engine::Event<> OnPointerHold;
  bool IsHolding = false;

  // Passes the press on, so that a button around it looks pressed too.
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  void OnDisable() override { IsHolding = false; }  // it will not hear of the release
  void OnUpdate() override;

  FIELDS(m_FillImage, m_HoldTime)

 private:
  engine::Ref<engine::Image> m_FillImage;
  float m_HoldTime = 1;  // seconds
  float m_Timer = 0;
};

}  // namespace ui
