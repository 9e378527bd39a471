#pragma once

#include "battle/actors/combat/PlayerCombat.h"

namespace battle::client {

// Fills in the operations that keep the skill buttons and the charge gauge in step with the rules.
void ConnectSkillButtons(PlayerCombat& combat);

}  // namespace battle::client
