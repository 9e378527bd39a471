#pragma once

#include "battle/actors/combat/PlayerCombat.h"

namespace battle::client {

// Sets the operations that update the skill buttons and the charge gauge.
void ConnectSkillButtons(PlayerCombat& combat);

}  // namespace battle::client
