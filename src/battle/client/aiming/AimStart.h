#pragma once

#include "battle/client/aiming/Aim.h"

// Where an aim points when its button has just been pressed, and what is drawn for it.
namespace battle::client {

class Targeting;

// The selected actor, else the automatic target, else the best one in range; none without any.
VornActorBase* ChooseTarget(const Aim& aim, VornActorBase& character, Targeting& targeting,
                            framework::AutoTargetPriority priority);
// Along the character's facing where there is no target.
void PointAt(Aim& aim, const VornActorBase& character, VornActorBase* target);
// How far from the character a target is looked for and kept.
float SearchRange(const Aim& aim, VornActorBase& character);
AimShapes ShapesOf(const Aim& aim);

}  // namespace battle::client
