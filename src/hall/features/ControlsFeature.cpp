/*
 * Puts the joystick, its position editor, the zoom and the corner displays into the hall, setting
 * up four of the screens in callbacks given to AddScreens. The joystick's position is read from
 * the settings when the editor is bound, and written back when the player confirms a new one. The
 * editor's callbacks reach the joystick through m_Joystick, so the joystick has to be bound before
 * the editor.
 */
#include "hall/features/ControlsFeature.h"

#include "data/config/GameConfigModel.h"
#include "engine/reflect/Describe.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "online/requests/Requests.h"
#include "ui/hud/controls/VornLayerNavigationControl.h"
#include "ui/hud/controls/VornLayerRelocateControl.h"
#include "ui/hud/controls/VornLayerZoomOption.h"
#include "ui/hud/notices/VornLayerSystemStatus.h"
#include "ui/widgets/buttons/JoyStickButton.h"

namespace hall {

using framework::Settings;

REGISTER_CLASS(ControlsFeature, "Zarn.Vorn.Hall.ControlsFeature");

void ControlsFeature::OpenJoystickEditor() {
  m_Editor->DialogShow();
  // The editor starts from where the joystick is now, which need not be the stored position.
  m_Editor->Init(m_Joystick->interactiveButton->JoystickPosition());
}

void ControlsFeature::AddScreens(framework::ScreenSet& screens) {
  using enum framework::ScreenOption;
  screens.Add("Common/VornLayerNavigationControl", Hidden, *this, &ControlsFeature::BindJoystick);
  screens.Add("Common/VornLayerRelocateControl", Hidden | Covering, *this,
              &ControlsFeature::BindEditor);
  screens.Add("BattleGround/VornLayerZoomOption", Shown, *this, &ControlsFeature::BindZoom);
  screens.Add("Common/VornLayerSystemStatus", Shown, *this, &ControlsFeature::BindStatus);
  screens.Add("Common/VornLayerBuildVersion", Shown | Stays, m_BuildVersion);
}

void ControlsFeature::BindJoystick(ui::VornLayerNavigationControl& joystick) {
  m_Joystick = &joystick;
  GetHall().Hud.AttachJoystick(joystick);
  joystick.SetOnNavigate(&GetHall().Walk, &Steering::NavigateCallback);
  joystick.SetForceUnlockDpad(false);
}

void ControlsFeature::BindEditor(ui::VornLayerRelocateControl& editor) {
  m_Editor = &editor;
  editor.OnSetJoystickPosition = {this, &ControlsFeature::KeepJoystickAt};
  editor.OnCancelSetJoystick = {&editor, &ui::VornLayerRelocateControl::DialogHide};
  const engine::Vector2 stored = Settings()->Data.DpadPosition();
  // A stored position outside the editor's clickable area is ignored, and the joystick then stays
  // where its screen put it.
  if (editor.IsClickableArea(stored)) m_Joystick->OnRelocateJoystick(stored);
}

void ControlsFeature::BindZoom(ui::VornLayerZoomOption& zoom) {
  const auto& config = data::GameConfigModel::I();
  GetHall().Hud.Attach(HudElement::Zoom, zoom);
  zoom.SetZoomLevel(config.ZoomLevelCommunityHallPosition, config.ZoomLevelCommunityHallRotation);
  zoom.SetFollowCamera(GetHall().Scene.CameraFollow);
  zoom.SetComHallPoint();
}

void ControlsFeature::BindStatus(ui::VornLayerSystemStatus& status) {
  // The client module is fetched once and kept in the lambda, but the ping is read anew on each
  // call.
  status.SetLatencyFunction([connections = online::ClientModule()] {
    return float(connections->GetPing(net::LobbyChannel));
  });
}

// Runs when the player confirms a position. It is saved before the joystick moves, so the next
// binding of the editor finds it; cancelling hides the editor without coming here.
void ControlsFeature::KeepJoystickAt(engine::Vector2 position) {
  Settings()->Data.SetDpadPosition(position);
  Settings()->Save();
  m_Joystick->OnRelocateJoystick(position);
  m_Editor->DialogHide();
}

}  // namespace hall
