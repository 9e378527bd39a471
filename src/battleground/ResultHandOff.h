#pragma once

#include <cstdint>
#include <string>

#include "battleground/ResultSocial.h"
#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "engine/core/Tracked.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"

namespace battleground {
class MatchView;
class PartyHud;
struct MatchState;
}  // namespace battleground

namespace framework {
class ScreenSet;
}  // namespace framework

namespace net {
struct ResultBroadcast;
struct SlotData;
}  // namespace net

namespace ui {
class VornLayerResult;
}  // namespace ui

namespace battleground {

// Leads from the server's result to the result screen, with the banner and the podium's scene in
// between. Its routine runs on the view.
class ResultHandOff : public engine::Tracked {
 public:
  engine::List<engine::Shared<net::SlotData>>
      Materials;  // what the player has collected; empty for an observer

  // The match is over. Raised before the banner shows.
  engine::Event<const net::ResultBroadcast&> OnResult;
  engine::Event<ui::VornLayerResult&, const net::ResultBroadcast&> OnResultShown;
  engine::Event<> OnOwnResult;  // the result includes the user of this device
  engine::Event<> OnExit;
  engine::Event<const std::string&> OnToast;

  ResultHandOff(const MatchState& state, MatchView& view, PartyHud& party,
                framework::ScreenSet& screens);

  // For an exit that skips the result screen.
  void UnloadPodium();

 private:
  void OnResultBroadcast(const engine::Shared<net::ResultBroadcast>& record);
  void OnBannerEnded();
  engine::Routine LoadMatchResultScene();
  void CallLayerResult(ui::VornLayerResult& screen);

  const MatchState& m_State;
  MatchView& m_View;
  PartyHud& m_Party;
  framework::ScreenSet& m_Screens;
  engine::Shared<net::ResultBroadcast> m_Result;
  ResultSocial m_Social{OnToast};
};

}  // namespace battleground
