#pragma once

#include <cstdint>

#include "engine/core/Ref.h"
#include "engine/core/Tracked.h"

namespace battle {
class VornActorCharacter;
}  // namespace battle

namespace battleground {
class MatchSession;
}  // namespace battleground

namespace net {
struct KillBroadcast;
struct PartyInfoBroadcast;
struct PickupCurrencyResponse;
struct RegisterBroadcast;
struct RegisterResponse;
struct UserFullDetail;
struct UserLeaveBroadcast;
}  // namespace net

namespace ui {
class ObserverPlayer;
class VornLayerObserver;
}  // namespace ui

namespace battleground {

// What a match needs in addition to the session when the user only watches: the panel with all
// players, and the player being watched. That player takes the place of the local character, in the
// user cache too. Only the characters whom he sees exist.
class ObserverSide : public engine::Tracked {
 public:
  // Also creates the panel.
  explicit ObserverSide(MatchSession& session);

  engine::Ref<ui::VornLayerObserver> LayerObserver() const { return m_LayerObserver; }

 private:
  void BindPanel(ui::VornLayerObserver& panel);
  void LoadCharacterEquipment(const net::RegisterResponse& response);
  void UpdateGame(const net::RegisterResponse& response);
  void List(const net::UserFullDetail& player);
  void OnCharacterLoaded(battle::VornActorCharacter& actor);
  void OnClickChangeTargetMemberObserver(engine::Ref<ui::ObserverPlayer> row);

  void OnLoadActorInObserverMode(const net::RegisterBroadcast& record);
  void OnRegisterBroadcast(const net::RegisterBroadcast& record);
  void OnPartyInfoBroadcast(const net::PartyInfoBroadcast& record);
  void OnUserLeaveBroadcast(const net::UserLeaveBroadcast& record);
  void OnKillBroadcast(const net::KillBroadcast& record);
  void OnInventoryPickupCurrencyResponse(const net::PickupCurrencyResponse& record);

  MatchSession& m_Session;
  engine::Ref<ui::VornLayerObserver> m_LayerObserver;
  int32_t m_ChosenId = -1;  // last player requested; the server may not have answered yet
  bool m_CanBuild = false;  // the map is loaded, so characters can be created
};

}  // namespace battleground
