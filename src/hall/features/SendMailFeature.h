#pragma once

#include "hall/HallFeature.h"
#include "ui/progression/mail/VornLayerSendMail.h"

namespace hall {

// Opens the screen for a letter from the friend list, and sends what the player writes there.
class SendMailFeature : public HallFeature {
 public:
  // For the shop, which hands a gift over before it lets the player pick a friend, and calls
  // SetDefault when it closes.
  ui::VornLayerSendMail& Screen() const { return *m_LayerSendMail; }

  void AddScreens(framework::ScreenSet& screens) override;
  void Connect() override;

 private:
  engine::Ref<ui::VornLayerSendMail> m_LayerSendMail;
};

}  // namespace hall
