#pragma once

#include "hall/HallFeature.h"

namespace ui {
class VornLayerChatLobby;
}

namespace hall {

// Connects the chat manager to the chat screen, and the chat screen to the rest of the display.
class ChatFeature : public HallFeature {
 public:
  ui::VornLayerChatLobby& Screen() const { return *m_LayerChatLobby; }
  // Over a custom room, the chat is only a handle at the edge that opens the window. Call it with
  // true after hiding the display, and with false when the room's screen closes.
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
