/*
 * Edits a working copy of the game mode, which goes out only on confirmation: directly from
 * SelectGameMode, or within the plan that OnCallPopupCustomRoom sends to the pop-up. Prepare must
 * run before Open, because it fills the match types that Open and ChooseMode look up. ChooseMode
 * sets the mode and its panels. Map clicks and automatic choices both pass through SetModeMapId,
 * which keeps the ids, the difficulty and the labels in step.
 */
#include "ui/social/modes/VornLayerGameMode.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/cache/VornGameModeLocalCache.h"
#include "data/localize/LocalizeSystem.h"
#include "data/masterdata/Rows.h"
#include "data/tables/MapTables.h"
#include "data/tables/ProgressionTables.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "net/protocol/social/LeaderboardRecords.h"
#include "ui/social/modes/CustomRoomForm.h"
#include "ui/social/modes/MapList.h"
#include "ui/social/modes/VornGameModeRank.h"
#include "ui/social/ranking/VornLeaderboardManager.h"
#include "ui/widgets/Pictures.h"

namespace ui {
namespace {

using engine::Shared;
using net::ZarnMatchType;

constexpr int32_t RandomMap = 0;
constexpr int32_t CasualModeId = 1;
constexpr auto PartyOfFour = int32_t(data::ZarnTeamSize::Party);

// Returns the id of the mode's first active map. 0 if there is none.
int32_t FirstActiveMapOf(int32_t modeId) {
  int32_t first = 0;
  data::Tables().ForEachRow<data::ModeMap>([&](const Shared<data::ModeMap>& row) {
    // The visit covers all rows, so the test for 0 keeps later hits from replacing the first. If
    // row 4 is inactive and rows 5 and 6 are active, the result is 5.
    if (first == 0 && row->ModeId == modeId && row->IsActive > 0) first = row->Id;
  });
  return first;
}

}  // namespace

REGISTER_CLASS(VornLayerGameMode, "Zarn.Vorn.Layer.VornLayerGameMode");

void VornLayerGameMode::Prepare() {
  m_Maps->OnMapSelected = {this, &VornLayerGameMode::SetModeMapId};
  data::Tables().ForEachRow<data::Mode>([this](const Shared<data::Mode>& mode) {
    // The name is parsed as the match type, so it must not be translated in the table.
    const auto type = engine::ParseEnumOr(mode->Name, ZarnMatchType::None);
    // A mode whose name is no match type gets neither a toggle nor maps, and Open replaces it with
    // the casual mode.
    if (type == ZarnMatchType::None) return;
    m_MatchTypeDict[mode->Id] = type;
    SetUpToggle(mode->Id, type);
    // Ranked matches need no cells, as ChooseMode always gives them the random map.
    if (type != ZarnMatchType::Ranked) m_Maps->AddMapsOf(mode->Id);
  });
}

void VornLayerGameMode::Open(const net::GameMode& present) {
  m_CachedGameMode = present;
  const bool isKnown = m_MatchTypeDict.contains(m_CachedGameMode.ModeId);
  // The casual mode must be in the table, or the lookup below throws.
  const int32_t modeId = isKnown ? m_CachedGameMode.ModeId : CasualModeId;
  DialogShow();
  m_Rooms->Clear();
  m_Rooms->SetTeamSize(m_CachedGameMode.TeamSize);
  // Set silently, and followed by a direct call of ChooseMode, because the toggle's handler
  // ignores a mode that is already the present one.
  ToggleOf(m_MatchTypeDict.at(modeId)).SetSilently(true);
  ChooseMode(modeId);
}

void VornLayerGameMode::OnGameModeRankedResponse(
    const Shared<net::GameModeRankDataResponse>& response) {
  // Init needs both records. Without them, the summary keeps what it showed before.
  if (!response->Success || !response->RankData || !response->UserLeaderboardData) return;
  const net::UserLeaderboardDetail& own = *response->UserLeaderboardData;
  const auto tier = FindRankTier(VornLeaderboardManager::TierShown(own.Tier, own.RankMatchCount));
  if (!tier) return m_GameModeRankData->Init(*response, nullptr, nullptr, nullptr);
  m_GameModeRankData->Init(*response, tier,
                           battle::InventoryHelper::GetRankedLevel(tier->AssetPath),
                           battle::InventoryHelper::GetRankedEffect(tier->AssetPath));
}

CustomRoomForm& VornLayerGameMode::Rooms() const {
  return *m_Rooms;
}

VornGameModeRank& VornLayerGameMode::RankedSummary() const {
  return *m_GameModeRankData;
}

void VornLayerGameMode::SetModeMapId(int32_t modeMapId) {
  // Both rows are read without a test, even for the random map, so the lookups must yield a row
  // for id 0 as well.
  const auto row = data::Tables().GetMasterData<data::ModeMap>(modeMapId);
  const auto map = data::Tables().GetMasterData<data::WorldMap>(row->MapId);
  m_CachedGameMode.ModeMapId = modeMapId;
  m_CachedGameMode.MapId = row->MapId;
  m_CachedGameMode.DifficultyLevel = std::max(1, row->DifficultyLevel);

  const bool isRandom = modeMapId < 1;
  // Both panels are written, whichever is visible. The custom labels are also the source of the
  // texts in the room plan.
  m_CasualMapName->Text = m_CustomMapName->Text =
      isRandom ? data::LocalizeSystem::Get("GAME_MODE_RANDOM_MAP") : map->Name;
  m_CasualPlayerMinMax->Text = m_CustomPlayerMinMax->Text =
      isRandom ? "?" : engine::Format("{0}-{1}", int(row->MinPlayer), int(row->MaxPlayer));
  m_CasualMapDescription->Text = map->Description;
}

void VornLayerGameMode::SelectGameMode() {
  // Replaces a team size that may be left from a custom room.
  m_CachedGameMode.TeamSize = PartyOfFour;
  OnSelectGameModeCallback(m_CachedGameMode);
  Close();
}

void VornLayerGameMode::SetUpJoinRoom() {
  ShowOnly({m_CustomJoinContent});
}

void VornLayerGameMode::SetUpRoom() {
  ShowOnly({m_CasualContent, CustomHostDetailContent});
  // A host gets the mode's first active map instead of the random one, which OfferMaps then hides.
  // Only if the mode has no active map is the fallback 0 and the random map offered.
  OfferMaps(FirstActiveMapOf(m_CachedGameMode.ModeId));
}

void VornLayerGameMode::OnCallPopupCustomRoom() {
  if (m_Rooms->NewPassword().empty()) return m_Rooms->ShowNoPasswordError();
  // The form does not report changes of the size, so it is read just before the plan is built.
  m_CachedGameMode.TeamSize = m_Rooms->TeamSize();
  OnShowPopUpCustomGame({.Picture = m_Maps->PictureOf(m_CachedGameMode.ModeMapId),
                         .MapName = m_CustomMapName->Text,
                         .PlayerRange = m_CustomPlayerMinMax->Text,
                         .RoleText = m_Rooms->ParticipationText(),
                         .Password = m_Rooms->NewPassword(),
                         .Mode = m_CachedGameMode,
                         .Participation = m_Rooms->Participation()});
}

engine::Toggle& VornLayerGameMode::ToggleOf(ZarnMatchType type) const {
  // Type 1 uses the toggle at index 0. A type without a toggle throws here, so the list must cover
  // each type found in the table.
  return *m_MatchTypeToggles.at(std::size_t(type) - 1);
}

void VornLayerGameMode::SetUpToggle(int32_t modeId, ZarnMatchType type) {
  engine::Toggle& toggle = ToggleOf(type);
  // A mode without an active map stays visible but locked.
  toggle.IsInteractable = FirstActiveMapOf(modeId) != 0;
  toggle.GetObject().Find("Lock")->SetActive(!toggle.IsInteractable);
  toggle.OnChange.Add(this, [this, modeId](bool isOn) {
    // The toggle that goes off reports too, and is ignored. Choosing the present mode again would,
    // for a custom room, lead the host back to the join panel.
    if (isOn && modeId != m_CachedGameMode.ModeId) ChooseMode(modeId);
  });
}

void VornLayerGameMode::ChooseMode(int32_t modeId) {
  m_CachedGameMode.ModeId = modeId;
  switch (m_MatchTypeDict.at(modeId)) {
    case ZarnMatchType::Custom:
      // The map is left alone here; it is settled only when the player goes on to SetUpRoom.
      return SetUpJoinRoom();
    case ZarnMatchType::Ranked:
      SetModeMapId(RandomMap);
      ShowOnly({m_RankedContent});
      // The panel is already visible with its former content. The answer to this request arrives
      // in OnGameModeRankedResponse.
      return OnOpenRankGameMode();
    default:
      ShowOnly({m_CasualContent, m_CasualDetailContent});
      return OfferMaps(RandomMap);
  }
}

void VornLayerGameMode::OfferMaps(int32_t otherwiseModeMapId) {
  const int32_t modeId = m_CachedGameMode.ModeId;
  const auto chosen = data::Tables().GetMasterData<data::ModeMap>(m_CachedGameMode.ModeMapId);
  // If row 7 belongs to mode 1 and the player changes to mode 2, row 7 is given up for the
  // fallback. This must come before Show, which marks the cell of the map chosen here.
  SetModeMapId(chosen->ModeId == modeId ? chosen->Id : otherwiseModeMapId);
  m_Maps->Show(modeId, m_CachedGameMode.ModeMapId, otherwiseModeMapId == RandomMap);
}

void VornLayerGameMode::ShowOnly(Contents contents) const {
  for (const auto& content : {m_CasualContent, m_RankedContent, m_CustomJoinContent,
                              m_CasualDetailContent, CustomHostDetailContent}) {
    // Each panel is set on every call, so nothing of the former mode stays visible. A new panel
    // must be added to this list, or it would keep its state.
    content->SetActive(std::ranges::count(contents, content) > 0);
  }
}

}  // namespace ui
