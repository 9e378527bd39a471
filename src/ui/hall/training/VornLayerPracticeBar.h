#pragma once

#include "framework/layers/ZarnBaseDialog.h"

namespace ui {

// The practice room's buttons for the features of the hall.
class VornLayerPracticeBar : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnCommunityHall;
  engine::Callback<> OnInvite;
  engine::Callback<> OnFriends;

  void MoveToCommunityHall() { OnCommunityHall(); }
  void Invite() { OnInvite(); }
  void OpenFriends() { OnFriends(); }

  using Self = VornLayerPracticeBar;
  OPERATIONS(&Self::MoveToCommunityHall, &Self::Invite, &Self::OpenFriends)
};

}  // namespace ui
