/*
 * Opens the settings window from the side menu and passes its events on to the crowd, the joystick
 * editor, the account links and the layers. The gender shown in it has two sources: the cached
 * character when the window opens, and the profile when the profile manager reports it. Connect
 * needs the window from AddScreens, and creates the account links before it gives out their
 * address.
 */
#include "data/cache/VornUserCache.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "hall/HallFeature.h"
#include "hall/features/ControlsFeature.h"
#include "hall/features/ProfileFeature.h"
#include "hall/features/SideMenuFeature.h"
#include "net/protocol/social/FriendRecords.h"
#include "ui/common/OpenLayer.h"
#include "ui/common/settings/VornLayerGameSetting.h"

namespace hall {
namespace {

// Opens the settings from the side menu and applies their changes to the hall.
class SettingsFeature : public HallFeature {
 public:
  void AddScreens(framework::ScreenSet& screens) override {
    screens.Add("Common/VornLayerGameSetting", framework::Hidden | framework::Blocking, m_Settings);
  }

  void Connect() override {
    Hall& hall = GetHall();
    hall.Get<SideMenuFeature>().Menu().Claim(ui::MenuButton::Setting,
                                             {this, &SettingsFeature::SetUpGameSetting});
    // The callback keeps its own copy of the window reference, so it does not need this feature.
    hall.Get<ProfileFeature>().Manager().OnUserProfileOpenGameSetting =
        [settings = m_Settings](const net::UserProfile& own) {
          settings->PreparePlayerInfo(own.Gender);
        };
    m_Settings->CloseButton->OnClick.Add(this, [this] { m_Settings->PrepareCloseButton(); });
    m_Settings->OnCustomizeLayout.Add(this, [this] {
      // Does the same as the close button before the editor opens.
      m_Settings->PrepareCloseButton();
      GetHall().Get<ControlsFeature>().OpenJoystickEditor();
    });
    // The links have to exist before the next two statements, which bind the window to them.
    m_Links.emplace();
    m_Settings->Links().Connect(*m_Links);
    m_Settings->OnShown.Add(&*m_Links, &online::AccountLinks::Prepare);
    m_Settings->OnChangeShowPlayer.Add(
        this, [this] { GetHall().Crowd.MaxShowingActor = m_Settings->ShowPlayerAmount; });
    m_Settings->OnChangeQuality.Add(this, [] { ui::OpenLayer(ui::HallLayer); });
    m_Settings->OnChangeLanguage.Add(this, &ui::OpenStartLayer);
  }

 private:
  void SetUpGameSetting() {
    // Needs a current character in the cache. Its gender fills the window before it is shown, so
    // the player does not have to wait for the profile.
    m_Settings->PreparePlayerInfo(data::UserCache()->CurrentCharacterFullData()->Data->Gender);
    m_Settings->DialogShow();
    GetHall().Get<ProfileFeature>().Manager().OpenGameSetting(data::UserCache()->UserId());
  }

  std::optional<online::AccountLinks> m_Links;
  engine::Ref<ui::VornLayerGameSetting> m_Settings;
};

REGISTER_CLASS(SettingsFeature, "Zarn.Vorn.Hall.SettingsFeature");

}  // namespace
}  // namespace hall
