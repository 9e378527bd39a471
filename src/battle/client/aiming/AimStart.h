#pragma once

#include "battle/client/aiming/Aim.h"

// Where an aim points just after its button was pressed, and what is drawn for it.
namespace battle::client {

class Targeting;

// The selected actor, otherwise the automatic target, otherwise the best target in range. None if
// there is no target.
VornActorBase* ChooseTarget(const Aim& aim, VornActorBase& character, Targeting& targeting,
                            framework::AutoTargetPriority priority);
// The actor that a tap on this button would aim at, unless the player has selected another one.
// None if nobody is in range.
ActorRef FindTarget(VornActorBase& character, int sequence);
// Whether the aim can stay on its target, which may have died, hidden or got out of reach.
bool KeepsTarget(const Aim& aim, VornActorBase& character);
// Aims at the target, or in the direction that the character faces if there is none.
void PointAt(Aim& aim, const VornActorBase& character, VornActorBase* target);
// How far from the character targets are searched for and kept.
float SearchRange(const Aim& aim, VornActorBase& character);
AimShapes ShapesOf(const Aim& aim);

}  // namespace battle::client
