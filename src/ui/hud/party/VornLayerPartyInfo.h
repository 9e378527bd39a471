#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "battle/actors/BattleTypes.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "framework/actor/ZarnCharacterType.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace ui {

class CellPlayerInfo;

// The party panel, with a cell for each member. The list of members and their actors can be set in
// any order.
class VornLayerPartyInfo : public framework::ZarnBaseDialog {
 public:
  std::vector<engine::Ref<CellPlayerInfo>> PlayerInfoList;
  FIELDS(BASE(ZarnBaseDialog), PlayerInfoList)

  void SetParty(const std::vector<int32_t>& userIds);
  void SetMember(battle::CharacterRef actor, framework::ZarnCharacterType relation);
  void UnsetMember(int32_t userId, battle::CharacterRef currentCharacter);
  void SetTimeState(net::MatchTimeState state);
  // None for a user who is not in the list.
  engine::Ref<CellPlayerInfo> FindCell(int32_t userId) const;

  void OnCreate() override;

 private:
  void Bind(CellPlayerInfo& cell);

  std::unordered_map<int32_t, battle::CharacterRef> PartyMemberDict;
  int32_t m_SelfId = -1;
};

}  // namespace ui
