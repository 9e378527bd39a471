#pragma once

#include <string>

#include "battle/skills/data/EquipmentActivationInfo.h"
#include "engine/core/Object.h"

namespace battle {
class VornActorBase;
}

// Takes the parts of bodies from the pools, attaches them, and returns them. A shape is skinned to
// the skeleton of the body, and equipment is attached to a socket. The shape at C_Root_Jnt contains
// the skeleton and the animator.
namespace presentation {

using battle::eAttachDummy;
class VornActorEquip;
class VornActorShape;

// The name of the socket. It is also the key of what is attached there.
const std::string& SocketName(eAttachDummy attachPart);
// For a cart, this is the parent of the actor. None if the body has no such socket.
engine::Ref<engine::Object> SocketOf(battle::VornActorBase& actor, eAttachDummy attachPart);
VornActorShape& ShapeOf(battle::VornActorBase& actor);
VornActorEquip& EquipOf(battle::VornActorBase& actor);

// These ignore an empty name. An unknown name is only logged.
// AttachBase moves everything on the sockets to the new skeleton.
void AttachBase(battle::VornActorBase& actor, const std::string& model);
void AttachShape(battle::VornActorBase& actor, eAttachDummy attachPart, const std::string& model);
// If the socket is in use, nothing changes.
void AttachEquipment(battle::VornActorBase& actor, eAttachDummy attachPart,
                     const std::string& model);

void ReturnObject(battle::VornActorBase& actor, eAttachDummy attachPart);
void ReturnShape(battle::VornActorBase& actor, eAttachDummy attachPart);
void ReturnAllParts(battle::VornActorBase& actor);

}  // namespace presentation
