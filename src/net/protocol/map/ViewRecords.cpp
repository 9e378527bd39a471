/*
 * Registers the records that tell a receiver what enters, leaves or fills its view.
 * SetUserFullDetailList fills the player list of a response by shortening each full record with
 * ToUserGameDetail.
 */
#include "net/protocol/map/ViewRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(EnterAreaBroadcast);
REGISTER_RECORD(LeaveAreaBroadcast);
REGISTER_RECORD(SpawnObjectBroadcast);
REGISTER_RECORD(SpawnMonsterBroadcast);
REGISTER_RECORD(DespawnBroadcast);
REGISTER_RECORD(MapCellData);
REGISTER_RECORD(SendActiveCellsRequest);
REGISTER_RECORD(SendActiveCellsResponse);

void SendActiveCellsResponse::SetUserFullDetailList(const List<Shared<UserFullDetail>>& details) {
  // The list is null until first use. Clearing it afterwards makes a second call replace the
  // earlier players, not add to them.
  if (!UserGameDetailList) UserGameDetailList = List<Shared<UserGameDetail>>::New();
  UserGameDetailList.Clear();
  for (const Shared<UserFullDetail>& detail : details) {
    UserGameDetailList.Add(detail->ToUserGameDetail());
  }
}

}  // namespace net
