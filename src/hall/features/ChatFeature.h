#pragma once

#include "hall/HallFeature.h"

namespace ui {
class VornLayerChatLobby;
}

namespace hall {

// Joins the chat manager to the chat screen, and that screen to the rest of the display.
class ChatFeature : public HallFeature {
 public:
  ui::VornLayerChatLobby& Screen() const { return *m_LayerChatLobby; }
  // Over a custom room the chat is a handle at the edge, which slides the window in and out. Call
  // it after the display has been hidden, and again with false when the room's screen closes.
  void ShowOverRoom(bool isOverRoom);

  void Start() override;
  void AddScreens(framework::ScreenSet& screens) override;
  void Connect() override;
  void Stop() override;

 private:
  void ConnectManager();
  void ConnectWindow();
  void ConnectExpressions();
  void OpenWindow();
  void OnCloseChat();
  void OnJoystickWanted(bool isWanted);
  void CloseExpressions();

  engine::Ref<ui::VornLayerChatLobby> m_LayerChatLobby;
  bool m_IsOverRoom = false;
  bool m_CoversJoystick = false;
};

}  // namespace hall
