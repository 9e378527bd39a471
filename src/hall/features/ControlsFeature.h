#pragma once

#include "hall/HallFeature.h"

namespace ui {
class VornLayerNavigationControl;
class VornLayerRelocateControl;
class VornLayerSystemStatus;
class VornLayerZoomOption;
}  // namespace ui

namespace hall {

// The joystick with the editor for its position, the zoom, and the information in the corners.
class ControlsFeature : public HallFeature {
 public:
  void OpenJoystickEditor();

  void AddScreens(framework::ScreenSet& screens) override;

 private:
  void BindJoystick(ui::VornLayerNavigationControl& joystick);
  void BindEditor(ui::VornLayerRelocateControl& editor);
  void BindZoom(ui::VornLayerZoomOption& zoom);
  void BindStatus(ui::VornLayerSystemStatus& status);
  void KeepJoystickAt(engine::Vector2 position);

  engine::Ref<ui::VornLayerNavigationControl> m_Joystick;
  engine::Ref<ui::VornLayerRelocateControl> m_Editor;
  engine::Ref<framework::ZarnBaseDialog> m_BuildVersion;
};

}  // namespace hall
