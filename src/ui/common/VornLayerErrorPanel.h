#pragma once

#include <string>

#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace ui {

// Says what went wrong, over every other screen.
class VornLayerErrorPanel : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnButtonClicked;  // after the panel has hidden, so it may show it again

  // Tells the player on a panel of its own, which ends with the player's confirmation. Goes on
  // without one where it cannot be shown. Without a caption, the button says "OK".
  static void Tell(const std::string& title, const std::string& message,
                   engine::Callback<> onConfirm = nullptr, const std::string& confirm = "");

  void SetTitle(const std::string& title);
  void SetMessage(const std::string& message);
  void SetConfirm(const std::string& confirm);

  void OnCreate() override;
  void DialogShow() override;

  FIELDS(BASE(ZarnBaseDialog), AcceptButton, Title, Message, Confirm)

 private:
  void SetButtonCallback();

  engine::Ref<engine::Button> AcceptButton;
  engine::Ref<engine::Label> Title;
  engine::Ref<engine::Label> Message;
  engine::Ref<engine::Label> Confirm;
};

}  // namespace ui
