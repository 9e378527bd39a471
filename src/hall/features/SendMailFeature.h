#pragma once

#include "hall/HallFeature.h"
#include "ui/progression/mail/VornLayerSendMail.h"

namespace hall {

// Opens the screen for writing a mail from the friend list, and sends the mail.
class SendMailFeature : public HallFeature {
 public:
  // For the shop. It sets a gift before the player chooses a friend, and calls SetDefault when it
  // closes.
  ui::VornLayerSendMail& Screen() const { return *m_LayerSendMail; }

  void AddScreens(framework::ScreenSet& screens) override;
  void Connect() override;
  void OnLoaded(bool) override { m_LayerSendMail->RemoveOwnGift(); }

 private:
  engine::Ref<ui::VornLayerSendMail> m_LayerSendMail;
};

}  // namespace hall
