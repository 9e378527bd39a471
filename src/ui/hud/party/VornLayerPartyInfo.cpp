/*
 * Brings together two things that arrive in either order: the user ids of the cells and the
 * characters of those users. SetParty gives the ids to the cells, SetMember stores characters by
 * user id, and both use Bind, which fills a cell whose id has a character and hides it otherwise.
 */
#include "ui/hud/party/VornLayerPartyInfo.h"

#include <algorithm>
#include <vector>

#include "battle/actors/VornActorCharacter.h"
#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "ui/hud/party/CellPlayerInfo.h"

namespace ui {

using engine::Ref;

REGISTER_CLASS(VornLayerPartyInfo, "Zarn.Vorn.Layer.BattleGround.VornLayerPartyInfo");

void VornLayerPartyInfo::OnCreate() {
  ZarnBaseDialog::OnCreate();
  SetParty({});
}

void VornLayerPartyInfo::SetParty(const std::vector<int32_t>& userIds) {
  for (std::size_t i = 0; i < PlayerInfoList.size(); ++i) {
    // Cells beyond the list get -1: with 4 cells and 2 ids, the last two are hidden.
    PlayerInfoList[i]->Uid = i < userIds.size() ? userIds[i] : -1;
    Bind(*PlayerInfoList[i]);
  }
}

void VornLayerPartyInfo::SetMember(battle::CharacterRef actor,
                                   framework::ZarnCharacterType relation) {
  if (!actor) return;
  // Kept even if no cell has the id yet, for SetParty to find later.
  PartyMemberDict[actor->UID()] = actor;
  // Must come before Bind, which compares the cell with this id.
  if (relation == framework::ZarnCharacterType::Self) m_SelfId = actor->UID();
  if (const Ref<CellPlayerInfo> cell = FindCell(actor->UID())) Bind(*cell);
  // The own id may just have changed, so the other cells are updated too.
  for (const auto& cell : PlayerInfoList) cell->SetIsSelf(cell->Uid == m_SelfId);
}

void VornLayerPartyInfo::UnsetMember(int32_t userId, battle::CharacterRef currentCharacter) {
  PartyMemberDict.erase(userId);
  if (const Ref<CellPlayerInfo> cell = FindCell(userId)) {
    cell->Uid = -1;  // the character may still be loading
    Bind(*cell);
  }
  // Without a current character this changes nothing, and m_SelfId keeps its value.
  SetMember(currentCharacter, framework::ZarnCharacterType::Self);
}

void VornLayerPartyInfo::SetTimeState(net::MatchTimeState state) {
  const bool isLobby =
      state == net::MatchTimeState::Waiting || state == net::MatchTimeState::MatchCountdown;
  for (const auto& cell : PlayerInfoList) cell->SetIsLobby(isLobby);
}

Ref<CellPlayerInfo> VornLayerPartyInfo::FindCell(int32_t userId) const {
  const auto found =
      std::ranges::find_if(PlayerInfoList, [&](const auto& cell) { return cell->Uid == userId; });
  return found == PlayerInfoList.end() ? nullptr : *found;
}

void VornLayerPartyInfo::Bind(CellPlayerInfo& cell) {
  const auto member = PartyMemberDict.find(cell.Uid);
  // A stored reference may be empty, so finding the id is not enough.
  if (member == PartyMemberDict.end() || !member->second) return cell.GetObject().SetActive(false);
  cell.SetInfo(member->second);
  cell.SetIsSelf(cell.Uid == m_SelfId);
}

}  // namespace ui
