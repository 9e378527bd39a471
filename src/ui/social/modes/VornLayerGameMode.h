#pragma once

#include <map>
#include <vector>

#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/lobby/GameMode.h"

namespace engine {
class Label;
class Sprite;
class Toggle;
}  // namespace engine
namespace net {
struct GameModeRankDataResponse;
}

namespace ui {

class CustomRoomForm;
class MapList;
class VornGameModeRank;

// The settings for a new custom room, for the pop-up that asks for confirmation.
struct CustomRoomPlan {
  engine::Shared<engine::Sprite> Picture;
  std::string MapName;
  std::string PlayerRange;
  std::string RoleText;
  std::string Password;
  net::GameMode Mode;
  net::EnterMode Participation = net::EnterMode::Player;
};

// Lets a single player, or the owner of a party, choose the mode: a casual match on a map, a ranked
// match, or a custom room. The choice is only stored when it is confirmed.
class VornLayerGameMode : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnOpenRankGameMode;  // new data for the ranked summary is needed
  engine::Callback<> OnClose;
  engine::Callback<const net::GameMode&> OnSelectGameModeCallback;
  engine::Callback<const CustomRoomPlan&> OnShowPopUpCustomGame;
  engine::Callback<> OnGuideButton;
  engine::Callback<> OnRankingButton;
  engine::Callback<> OnRankingRewardButton;

  // Call it once. Creates toggles and map cells from the tables.
  void Prepare();
  // Shows the screen with the present choice.
  void Open(const net::GameMode& present);
  void Close() { OnClose(); }
  void OnGameModeRankedResponse(const engine::Shared<net::GameModeRankDataResponse>& response);
  CustomRoomForm& Rooms() const;
  VornGameModeRank& RankedSummary() const;

  void SetModeMapId(int32_t modeMapId);
  void SelectGameMode();
  void SetUpJoinRoom();
  void SetUpRoom();
  void OnCallPopupCustomRoom();
  void OpenGuide() { OnGuideButton(); }
  void OpenRanking() { OnRankingButton(); }
  void OpenRankingRewards() { OnRankingRewardButton(); }

  FIELDS(BASE(ZarnBaseDialog), m_MatchTypeToggles, m_CasualContent, m_RankedContent,
         m_CustomJoinContent, m_CasualDetailContent, CustomHostDetailContent, m_GameModeRankData,
         m_Maps, m_Rooms, m_CasualMapName, m_CasualPlayerMinMax, m_CasualMapDescription,
         m_CustomMapName, m_CustomPlayerMinMax)
  using Self = VornLayerGameMode;
  OPERATIONS(&Self::Close, &Self::SelectGameMode, &Self::SetUpJoinRoom, &Self::SetUpRoom,
             &Self::OnCallPopupCustomRoom, &Self::OpenGuide, &Self::OpenRanking,
             &Self::OpenRankingRewards)

 private:
  using Contents = std::initializer_list<engine::Ref<engine::Object>>;

  engine::Toggle& ToggleOf(net::ZarnMatchType type) const;
  void SetUpToggle(int32_t modeId, net::ZarnMatchType type);
  void ChooseMode(int32_t modeId);
  // Keeps the chosen map if the mode has it.
  void OfferMaps(int32_t otherwiseModeMapId);
  void ShowOnly(Contents contents) const;

  std::vector<engine::Ref<engine::Toggle>> m_MatchTypeToggles;  // casual, ranked, custom
  engine::Ref<engine::Object> m_CasualContent;                  // the map list
  engine::Ref<engine::Object> m_RankedContent;
  engine::Ref<engine::Object> m_CustomJoinContent;
  engine::Ref<engine::Object> m_CasualDetailContent;
  engine::Ref<engine::Object> CustomHostDetailContent;
  engine::Ref<VornGameModeRank> m_GameModeRankData;
  engine::Ref<MapList> m_Maps;
  engine::Ref<CustomRoomForm> m_Rooms;
  engine::Ref<engine::Label> m_CasualMapName;
  engine::Ref<engine::Label> m_CasualPlayerMinMax;
  engine::Ref<engine::Label> m_CasualMapDescription;
  engine::Ref<engine::Label> m_CustomMapName;
  engine::Ref<engine::Label> m_CustomPlayerMinMax;
  std::map<int32_t, net::ZarnMatchType> m_MatchTypeDict;  // by mode id
  net::GameMode m_CachedGameMode;                         // present choice, not confirmed yet
};

}  // namespace ui
