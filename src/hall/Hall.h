#pragma once

#include <memory>
#include <stdexcept>
#include <vector>

#include "economy/GoodsReceiver.h"
#include "framework/layers/ScreenSet.h"
#include "hall/BusyIndicator.h"
#include "hall/CloseUp.h"
#include "hall/HallHud.h"
#include "hall/HallMessages.h"
#include "hall/HallScene.h"
#include "hall/LobbyConnection.h"
#include "hall/MatchHandOff.h"
#include "hall/PartyStage.h"
#include "hall/avatars/AvatarSelection.h"
#include "hall/avatars/Avatars.h"
#include "hall/avatars/Steering.h"

namespace hall {

class HallFeature;

// One visit to the hall with its parts and features. Their handlers are removed when it ends.
struct Hall {
  Hall(engine::Component& host, const HallScene& scene);
  ~Hall();

  template <class Feature>
  Feature& Get() const {
    for (const auto& feature : Features) {
      if (const auto found = dynamic_cast<Feature*>(feature.get())) return *found;
    }
    throw std::logic_error("the hall has no such feature");
  }

  // Shows the busy screen while a manager waits for the lobby, and shows its errors as toasts.
  template <class Manager>
  void Watch(Manager& manager) {
    Busy.Watch(manager.OnBusy);
    manager.OnError.Add(&Messages, &HallMessages::ShowMessagePopUp);
  }

  engine::Component& Host;  // its routines and timers end with the visit
  const HallScene& Scene;
  framework::ScreenSet Screens;
  HallMessages Messages;
  BusyIndicator Busy;
  economy::Wallet Money;
  economy::GoodsReceiver Goods{Money};
  LobbyConnection Lobby{Messages, Busy};
  Avatars Crowd{Scene};
  AvatarSelection Selection{Scene, Crowd};
  Steering Walk;
  PartyStage Stage{Scene, Crowd};
  CloseUp Portrait{Scene, Screens, Stage};
  HallHud Hud{Screens, Stage};
  MatchHandOff HandOff{Host, Scene, Hud, Stage, Messages, Lobby};
  std::vector<std::unique_ptr<HallFeature>> Features;  // in order of their registered names
};

}  // namespace hall
