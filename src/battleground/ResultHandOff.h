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

// From the server's result to the result screen, by way of the banner and the podium's scene. Its
// routine runs on the view.
class ResultHandOff : public engine::Tracked {
 public:
  engine::List<engine::Shared<net::SlotData>>
      Materials;  // What the player has collected; an observer has no list.

  // The match is over, before the banner.
  engine::Event<const net::ResultBroadcast&> OnResult;
  engine::Event<ui::VornLayerResult&, const net::ResultBroadcast&> OnResultShown;
  engine::Event<> OnOwnResult;  // The player at this device is among those who have played.
  engine::Event<> OnExit;
  engine::Event<const std::string&> OnToast;

  ResultHandOff(const MatchState& state, MatchView& view, PartyHud& party,
                framework::ScreenSet& screens);

  // For an exit that does not go through the result screen.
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
