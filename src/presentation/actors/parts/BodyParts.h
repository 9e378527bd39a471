#pragma once

#include <string>

#include "battle/skills/data/EquipmentActivationInfo.h"
#include "engine/core/Object.h"

namespace battle {
class VornActorBase;
}

// Takes the parts of a body from the pools and gives them back. A shape is skinned to the body's
// skeleton; equipment hangs at a socket. The shape at C_Root_Jnt brings skeleton and animator.
namespace presentation {

using battle::eAttachDummy;
class VornActorEquip;
class VornActorShape;

// The name of its socket, and the key of what hangs there.
const std::string& SocketName(eAttachDummy attachPart);
// For a cart, what the actor itself stands below. None where the body has no such socket.
engine::Ref<engine::Object> SocketOf(battle::VornActorBase& actor, eAttachDummy attachPart);
VornActorShape& ShapeOf(battle::VornActorBase& actor);
VornActorEquip& EquipOf(battle::VornActorBase& actor);

// These do nothing for an empty name, and only log a name that the pools do not know.
// What hangs at the sockets moves over to the new skeleton.
void AttachBase(battle::VornActorBase& actor, const std::string& model);
void AttachShape(battle::VornActorBase& actor, eAttachDummy attachPart, const std::string& model);
// An occupied socket keeps what it holds.
void AttachEquipment(battle::VornActorBase& actor, eAttachDummy attachPart,
                     const std::string& model);

void ReturnObject(battle::VornActorBase& actor, eAttachDummy attachPart);
void ReturnShape(battle::VornActorBase& actor, eAttachDummy attachPart);
void ReturnAllParts(battle::VornActorBase& actor);

}  // namespace presentation
