#include "engine/reflect/Describe.h"
#include "hall/features/GachaFeature.h"
#include "hall/gacha/VornGachaManager.h"
#include "ui/common/guides/VornLayerTutorialHideUI.h"

namespace hall {
namespace {

using Overlay = ui::VornLayerTutorialHideUI;

// The button that hides the display, for a clear view of the hall or of the party.
class HideInterfaceFeature : public HallFeature {
 public:
  void AddScreens(framework::ScreenSet& screens) override {
    screens.Add("Common/VornLayerTutorialHideUI", framework::Shown, m_Overlay);
  }

  void Connect() override {
    HallHud& hud = GetHall().Hud;
    hud.Attach(HudElement::HideOverlay, *m_Overlay);
    m_Overlay->Init(Overlay::InHall);
    m_Overlay->OnClickHide = [this, &hud] {
      hud.HideBackgroundLayerFromHideButton();
      GetHall().Get<GachaFeature>().Machines().ShowAllGachaUI(false);
    };
    m_Overlay->OnShowUI = {&hud, &HallHud::ShowBackgroundLayer};
    // Other events show the display again too, and the overlay must then go away.
    hud.OnShown.Add(this, [this] { m_Overlay->Reset(); });
    hud.OnViewChanged.Add(this, [this, &hud](bool isParty) {
      if (m_Overlay->IsHiding() && m_Overlay->IsVisible()) hud.ShowBackgroundLayer();
      m_Overlay->Init(isParty ? Overlay::InPartyLobby : Overlay::InHall);
    });
  }

 private:
  engine::Ref<Overlay> m_Overlay;
};

REGISTER_CLASS(HideInterfaceFeature, "Zarn.Vorn.Hall.HideInterfaceFeature");

}  // namespace
}  // namespace hall
