/*
 * Shows one custom room from a list of party records. SetValue stores the viewer, the host and the
 * parties, sizes the grid for the mode, and draws everything. Later events change the list or rely
 * on records that have already changed, and then call Redraw, which splits the parties into
 * players and observers and chooses the buttons. SetValue has to come before these events, because
 * it sets the number of places and makes the cells.
 */
#include "ui/social/rooms/VornLayerCustomMode.h"

#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "data/masterdata/Rows.h"
#include "data/tables/MapTables.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollRect.h"
#include "social/party/TeamSize.h"
#include "social/rooms/CustomModeManager.h"
#include "ui/social/rooms/CustomModePartyCell.h"
#include "ui/social/rooms/ObserverDrawer.h"
#include "ui/social/rooms/RoomGrid.h"

namespace ui {
namespace {

using data::LocalizeSystem;
using engine::Shared;
using social::RoomParty;

// If the map is random, the room has places for the largest map of its mode.
int32_t MaxPlayersOf(const net::GameMode& mode) {
  const auto playersOn = [](int32_t mapId) -> int32_t {
    return data::Tables().GetMasterData<data::WorldMap>(mapId)->MaxPlayer;
  };
  if (mode.MapId > 0) return playersOn(mode.MapId);
  int32_t most = 0;
  // If the mode has maps for 40 and 60 players, the result is 60. Without a matching row it is 0.
  data::Tables().ForEachRow<data::ModeMap>([&](const Shared<data::ModeMap>& row) {
    if (row->ModeId == mode.ModeId) most = std::max(most, playersOn(row->MapId));
  });
  return most;
}

std::string MapNameOf(const net::GameMode& mode) {
  return mode.MapId > 0 ? data::Tables().GetMasterData<data::WorldMap>(mode.MapId)->Name
                        : LocalizeSystem::Get("GAME_MODE_RANDOM_MAP");
}

}  // namespace

REGISTER_CLASS(VornLayerCustomMode, "Zarn.Vorn.Layer.VornLayerCustomMode");

void VornLayerCustomMode::SetValue(int32_t roomId, int32_t hostId, bool isObserver,
                                   const Shared<net::GameMode>& mode,
                                   const social::RoomParties& partyDataList) {
  const int32_t self = data::UserCache()->UserId();
  // Cells get the kick callback through the viewer, and Kick passes the party's id on to the owner
  // of this screen.
  m_Viewer = {self, self == hostId, {this, &VornLayerCustomMode::Kick}};
  m_HostId = hostId;
  m_Parties = partyDataList.Items();

  m_ParticipantTypeText->Text = LocalizeSystem::Get(isObserver ? "ROLE_OBSERVER" : "ROLE_PLAYER");
  m_RoomIdText->Text = std::to_string(roomId);
  m_ModeText->Text = LocalizeSystem::Get(mode->TeamSize == 1   ? "SOLO"
                                         : mode->TeamSize == 2 ? "DUO"
                                                               : "PARTY");
  m_MapText->Text = MapNameOf(*mode);
  // A host who has restarted the game does not know it any more.
  const std::string password = m_Viewer.IsHost ? social::CustomModeManager::I().Password() : "";
  // Without a known password, the whole container is hidden and not just the text.
  m_PasswordContainer->SetActive(!password.empty());
  SetPassword(password);
  // The grid must come first, because Redraw uses a cell for each of the m_MaxPartySize places.
  LayOutGrid(*mode);
  Redraw();
}

void VornLayerCustomMode::SetPassword(const std::string& password) {
  m_PasswordText->SetPlainText(password);
}

ObserverDrawer& VornLayerCustomMode::Observers() const {
  return *m_ObserverDrawer;
}

void VornLayerCustomMode::OnPartyJoined(const RoomParty& data) {
  m_Parties.push_back(data);
  Redraw();
}

void VornLayerCustomMode::OnPartyLeft(int32_t partyId) {
  // In a party record, RoomId is the id of the party and not that of the custom room.
  std::erase_if(m_Parties, [partyId](const RoomParty& party) { return party->RoomId == partyId; });
  Redraw();
}

void VornLayerCustomMode::OnRoomDestroyed() {
  m_Parties.clear();
  DialogHide();
}

// Each time the screen is enabled, it starts at the top of the list with the drawer closed,
// without a slide.
void VornLayerCustomMode::OnEnable() {
  m_ContentScrollRect->StopMovement();
  m_ContentScrollRect->Content->SetAnchoredPosition({0, 0});
  m_ObserverDrawer->SetActiveObserverDrawer(false, true);
}

// Smaller teams have narrower cells, and more of them in a row.
void VornLayerCustomMode::LayOutGrid(const net::GameMode& mode) {
  const int32_t seats = social::SeatsOf(mode.TeamSize);
  // The division drops a remainder: 50 players in teams of 4 give 12 places.
  m_MaxPartySize = MaxPlayersOf(mode) / seats;
  engine::GridLayout& grid = *m_PartyContent;
  engine::RectTransform& content = engine::RectOf(grid.GetObject());
  grid.Columns = seats == 1 ? 5 : seats == 2 ? 3 : 2;
  // A row has one gap fewer than it has cells, so one spacing is added here and each cell gives
  // one back below. With a width of 1000, paddings of 10, a spacing of 20 and 2 columns, each cell
  // is 480 wide, and 480 + 20 + 480 fills the 980 between the paddings.
  const float room = content.Width() - grid.Padding.x - grid.Padding.z + grid.Spacing.x;
  grid.CellSize.x = room / float(grid.Columns) - grid.Spacing.x;
  content.SetHeight(HeightOfCells(grid, m_MaxPartySize));
  // Cells from a larger room are hidden but stay in the list, so the list can be longer than
  // m_MaxPartySize.
  ProvideCells(m_PartyCellList, m_MaxPartySize, m_PartyCellTemplate, grid);
  for (const auto& cell : m_PartyCellList) cell->SetSeats(seats);
}

void VornLayerCustomMode::Redraw() {
  std::vector<RoomParty> players;
  std::vector<RoomParty> observers;
  for (const RoomParty& party : m_Parties) {
    (party->PlayerState == net::EnterMode::Player ? players : observers).push_back(party);
  }
  SetCustomRoomPartyCells(players);
  m_ObserverDrawer->UpdateCustomRoomObserverCells(observers, m_Viewer);
  m_PartyCountText->Text = engine::Format("{0} / {1}", players.size(), m_MaxPartySize);
  ShowButtons();
}

void VornLayerCustomMode::SetCustomRoomPartyCells(const std::vector<RoomParty>& players) {
  for (int32_t i = 0; i < m_MaxPartySize; ++i) {
    CustomModePartyCell& cell = *m_PartyCellList[i];
    if (i < std::ssize(players)) {
      // The host mark goes to the party that has the room's host among its members. Numbers on the
      // tags start at 1.
      cell.SetValue(*players[i], m_Viewer, social::HasMember(*players[i], m_HostId), i + 1);
    } else {
      cell.SetEmpty(i + 1);
    }
  }
}

// There are three cases. The host can delete or start, the leader of another party can exit, and
// anyone else gets the member controls. A leader of players also sees either the ready or the
// unready button, while a leader of observers sees neither.
void VornLayerCustomMode::ShowButtons() const {
  const auto led = std::ranges::find(m_Parties, m_Viewer.UserId,
                                     [](const RoomParty& party) { return party->HostId; });
  const bool leadsGuests = !m_Viewer.IsHost && led != m_Parties.end();
  // The test of leadsGuests must come first, because led may be the end of the list.
  const bool leadsPlayers = leadsGuests && (*led)->PlayerState != net::EnterMode::Observer;
  m_DeleteButton->SetActive(m_Viewer.IsHost);
  m_StartButton->SetActive(m_Viewer.IsHost);
  m_MemberControls->SetActive(!m_Viewer.IsHost && !leadsGuests);
  m_ExitButton->SetActive(leadsGuests);
  m_ReadyButton->SetActive(leadsPlayers && (*led)->IsReady == 0);
  m_UnreadyButton->SetActive(leadsPlayers && (*led)->IsReady != 0);
}

}  // namespace ui
