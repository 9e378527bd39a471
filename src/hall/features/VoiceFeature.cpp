#include "engine/reflect/Describe.h"
#include "hall/HallFeature.h"
#include "social/voice/VoiceChatManager.h"
#include "ui/social/voice/VoiceControls.h"
#include "ui/social/voice/VornLayerVoiceChat.h"

namespace hall {
namespace {

// The voice buttons of the hall view, of the party lobby and of custom rooms.
class VoiceFeature : public HallFeature {
 public:
  // Creates the manager now, because the lobby sends the address of a party's voice server as soon
  // as the player joins the hall.
  void Start() override { social::VoiceChatManager::I(); }

  void AddScreens(framework::ScreenSet& screens) override {
    m_Controls.OnMessage = {&GetHall().Messages, &HallMessages::ShowMessagePopUp};
    m_Controls.AddScreens(screens);
    screens.Add("Common/VornLayerVoiceChatAcademyHall", framework::Shown,
                m_VornLayerVoiceChatAcademyHall,
                [this](auto& buttons) { Bind(buttons, HudElement::HallVoice); });
    screens.Add("Common/VornLayerVoiceChatPartyLobby", framework::Hidden,
                m_VornLayerVoiceChatPartyLobby,
                [this](auto& buttons) { Bind(buttons, HudElement::PartyVoice); });
    screens.Add("Common/VornLayerVoiceChatCustomRoom", framework::Hidden,
                m_VornLayerVoiceChatCustomRoom,
                [this](auto& buttons) { Bind(buttons, HudElement::RoomVoice); });
  }

 private:
  void Bind(ui::VornLayerVoiceChat& buttons, HudElement element) {
    m_Controls.Bind(buttons);
    GetHall().Hud.Attach(element, buttons);
  }

  ui::VoiceControls m_Controls;
  engine::Ref<ui::VornLayerVoiceChat> m_VornLayerVoiceChatAcademyHall;
  engine::Ref<ui::VornLayerVoiceChat> m_VornLayerVoiceChatPartyLobby;
  engine::Ref<ui::VornLayerVoiceChat> m_VornLayerVoiceChatCustomRoom;
};

REGISTER_CLASS(VoiceFeature, "Zarn.Vorn.Hall.VoiceFeature");

}  // namespace
}  // namespace hall
