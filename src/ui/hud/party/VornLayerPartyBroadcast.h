#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "battle/actors/BattleTypes.h"
#include "engine/core/Callback.h"
#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace engine {
class Animator;
class Image;
class Label;
class RawImage;
class Sprite;
class Texture;
}  // namespace engine

namespace net {
struct ResultBroadcast;
}  // namespace net

namespace presentation {
class AnimationCallback;
}  // namespace presentation

namespace ui {

class PlayerInfoBroadcast;

// After the local character's death, shows the bars of the team mates who can be watched. At the
// end of the match, it shows the banner of victory or defeat.
class VornLayerPartyBroadcast : public framework::ZarnBaseDialog {
 public:
  // Raised whenever it is shown. The owner must hide the map, the party panel and everything else
  // in its way.
  engine::Event<> OnShown;

  // Empties the bars and hides the banners.
  void PrepareBroadcast();
  // Gets the user id of a tapped bar.
  void PrepareNextPartyBroadcast(engine::Callback<int32_t> follow) {
    m_PlayerAction = std::move(follow);
  }
  void PrepareShowScoreWhenClickBack(engine::Callback<> close) { m_CloseAction = std::move(close); }

  void SetMember(battle::CharacterRef actor);
  void SetClassIcon(int32_t uid, const engine::Shared<engine::Sprite>& sprite);
  // Before the match, the member's bar is removed. During the match, it shows the lost connection.
  void SetPlayerLeave(int32_t userId, net::MatchTimeState state);

  void ShowBars(bool isShown);

  // First shows the match's last picture for a moment, if there is one, and then the banner. The
  // callback is called once, after the banner.
  void ShowMatchResult(const net::ResultBroadcast& result,
                       engine::Shared<engine::Texture> lastPicture, engine::Callback<> callback);
  void SetFadeInFadeOut(bool isToBlack, float seconds);

  void OnClickHidePanel();
  void OnClickClose() { m_CloseAction(); }

  void OnCreate() override;
  void DialogShow() override;

  FIELDS(BASE(ZarnBaseDialog), hidePanel, m_WatchHint, PlayerInfoList, DefaultOrderSpriteList,
         WinOrLoseObject, RankingText, m_VictoryText, m_DefeatText, m_LastPicture, m_Backdrop)
  OPERATIONS(&VornLayerPartyBroadcast::OnClickHidePanel, &VornLayerPartyBroadcast::OnClickClose)

 private:
  void ShowMembers();
  engine::Ref<PlayerInfoBroadcast> FindBar(int32_t uid) const;
  void OnClickSpectatorBar(const PlayerInfoBroadcast& bar);
  void LoadResultScene();

  engine::Ref<engine::Animator> hidePanel;
  engine::Ref<engine::Label> m_WatchHint;  // until the player watches somebody
  std::vector<engine::Ref<PlayerInfoBroadcast>> PlayerInfoList;
  std::vector<engine::Shared<engine::Sprite>> DefaultOrderSpriteList;
  std::vector<engine::Ref<presentation::AnimationCallback>> WinOrLoseObject;  // victory, defeat
  engine::Ref<engine::Label> RankingText;
  engine::Ref<engine::Label> m_VictoryText;
  engine::Ref<engine::Label> m_DefeatText;
  engine::Ref<engine::RawImage> m_LastPicture;
  engine::Ref<engine::Image> m_Backdrop;

  std::vector<battle::CharacterRef> m_Members;  // in the order of the bars
  engine::Callback<int32_t> m_PlayerAction;
  engine::Callback<> m_CloseAction;
  engine::Callback<> m_ResultCallback;
  bool isDown = false;  // the bars are collapsed
};

// The sentence below a banner, in Thai or otherwise in English.
std::string RankingSentence(int ranking, int partyCount);

}  // namespace ui
