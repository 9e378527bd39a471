#pragma once

#include <string>

#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace ui {

// Shows an error in front of all other screens.
class VornLayerErrorPanel : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnButtonClicked;  // called after the panel was hidden, so it may show it again

  // Shows the message on a new panel, which closes when the player confirms it. If no panel can be
  // shown, `onConfirm` is called at once. The default caption of the button is "OK".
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
