/*
 * Declares a display of the player's data that also works as a button. The owner pushes data in
 * with OnSetPlayerProfile and gets a request to open something through OnOpen.
 */
#pragma once

#include "engine/reflect/List.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "ui/widgets/Pictures.h"

namespace engine {
class Button;
class Label;
}  // namespace engine
namespace net {
struct BoosterData;
struct UserData;
}  // namespace net

namespace ui {

class ProfileBooster;

// The local player on the hall's display: picture, name, level, experience and active boosters.
class VornLayerPlayerProfileButton : public framework::ZarnBaseDialog {
 public:
  // Set by the owner. Open only forwards to it.
  engine::Callback<> OnOpen;

  void OnSetPlayerProfile(const net::UserData& user);
  // Also called by OnSetPlayerProfile when the user data has a booster list. It can be called
  // alone to refresh just the indicators.
  void SetUpBoosterDetail(const engine::List<engine::Shared<net::BoosterData>>& boosters);
  // Affects only the main button, not the two booster indicators.
  void SetInteractable(bool isInteractable);
  void Open() { OnOpen(); }
  void OpenExpBooster();
  void OpenDropRateBooster();

  FIELDS(BASE(ZarnBaseDialog), m_OpenBtn, m_LvText, m_NameText, m_ExpBar, ExpBoosterItem,
         DropRateBoosterItem, imgProfile, spProfiles)
  using Self = VornLayerPlayerProfileButton;
  OPERATIONS(&Self::Open, &Self::OpenExpBooster, &Self::OpenDropRateBooster)

 private:
  engine::Ref<engine::Button> m_OpenBtn;
  engine::Ref<engine::Label> m_LvText;
  engine::Ref<engine::Label> m_NameText;
  engine::Ref<engine::Image> m_ExpBar;
  engine::Ref<ProfileBooster> ExpBoosterItem;
  engine::Ref<ProfileBooster> DropRateBoosterItem;
  engine::Ref<engine::Image> imgProfile;
  Sprites spProfiles;
};

}  // namespace ui
