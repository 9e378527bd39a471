/*
 * Moves pooled objects onto an actor and back again. Take fetches and prepares an object, the
 * Attach functions register it with the actor's shape or equipment, and the Return functions undo
 * that. Equipment goes through Hang, which either fills a socket or gives the object back to the
 * pool. Replacing the base moves the equipment, and where needed the copied parts, to the new
 * skeleton.
 */
#include "presentation/actors/parts/BodyParts.h"

#include <array>

#include "battle/actors/VornActorBase.h"
#include "engine/animation/FindBelow.h"
#include "engine/core/Log.h"
#include "framework/resources/VornObjectPoolingManager.h"
#include "presentation/actors/ActorView.h"
#include "presentation/actors/parts/VornActorCacheBone.h"
#include "presentation/actors/parts/VornActorEquip.h"
#include "presentation/actors/parts/VornActorShape.h"

namespace presentation {

using battle::VornActorBase;
using engine::Object;
using engine::Ref;
using framework::ObjectType;
using Pools = framework::VornObjectPoolingManager;
using enum eAttachDummy;

namespace {

// The sockets that AttachBase empties and fills again when the skeleton changes. Cart is not among
// them, because a cart hangs on the actor's parent, so ReturnAllParts handles it separately.
constexpr std::array Sockets = {R_Weapon_Skt, L_Weapon_Skt, C_Head_Skt,
                                C_Eye_Skt,    C_Mouth_Skt,  C_Backpack_Skt};
// The skinned parts besides the base at C_Root_Jnt.
constexpr std::array Shapes = {C_Head01_Jnt, C_Head_Skt, C_Spine01_Jnt};

// Gives null for an empty or unknown name, so callers have to check the result before they use it.
Ref<Object> Take(const VornActorBase& actor, const std::string& model) {
  if (model.empty()) return nullptr;
  const Ref<Object> part = Pools::Get(ObjectType::Character, model);
  if (!part) {
    engine::LogWarning("there is no model named " + model);
    return nullptr;
  }
  part->SetLayer(actor.GetObject().Layer(), true);
  // The part comes from a pool, and its children may still be hidden.
  for (Object* child : part->Children()) child->SetActive(true);
  return part;
}

// Takes over the equipment: it ends up either on the socket or back in the pool, so the caller
// must not return it again.
void Hang(VornActorBase& actor, eAttachDummy attachPart, Ref<Object> equipment) {
  const std::string& name = SocketName(attachPart);
  const Ref<Object> socket = SocketOf(actor, attachPart);
  // An item already on the socket stays, and the new one goes back.
  if (!socket || actor.Equip().GetEquipItem(name)) {
    return Pools::Return(ObjectType::Character, equipment);
  }
  actor.Equip().AddToEquipItem(name, socket, equipment, nullptr);
  actor.SetScaleToEquipItem(name, 0);  // the scale of the head applies to every socket
}

// Attaches parts that were copied onto one skeleton to the joints of the same names in another one.
void MoveCopiesTo(VornActorBase& actor, Object& skeleton) {
  // The loop variable for the bones is a reference, so each assignment changes the renderer's own
  // list.
  for (const eAttachDummy attachPart : Shapes) {
    for (const auto& renderer : actor.Shape().GetShapes(uint32_t(attachPart))) {
      for (Ref<Object>& bone : renderer->Bones) {
        if (bone) bone = engine::FindBelow(skeleton, bone->Name());
      }
    }
  }
}

}  // namespace

// The value must have a name in the table of the enum, because the result of the lookup is
// dereferenced.
const std::string& SocketName(eAttachDummy attachPart) {
  return *EnumTableOf(attachPart).NameOf(int64_t(attachPart));
}

Ref<Object> SocketOf(VornActorBase& actor, eAttachDummy attachPart) {
  if (attachPart == Cart) return actor.GetObject().Parent();
  return actor.GetCacheAttachTransform(SocketName(attachPart));
}

// The cast throws std::bad_cast if the actor was set up with another kind of shape. EquipOf works
// the same way.
VornActorShape& ShapeOf(VornActorBase& actor) {
  return dynamic_cast<VornActorShape&>(actor.Shape());
}

VornActorEquip& EquipOf(VornActorBase& actor) {
  return dynamic_cast<VornActorEquip&>(actor.Equip());
}

void AttachBase(VornActorBase& actor, const std::string& model) {
  const Ref<Object> base = Take(actor, model);
  if (!base) return;
  // The old base goes only after the new one was found, so an unknown model leaves the actor as it
  // was.
  ReturnShape(actor, C_Root_Jnt);
  base->SetParent(&actor.GetObject(), false);
  base->SetAsFirstSibling();  // code that checks an actor's visibility looks at the first child
  base->SetLocalPosition({});
  base->SetLocalRotation({});
  base->SetLocalScale(engine::Vector3::One);
  actor.Shape().AddShape(uint32_t(C_Root_Jnt), base, nullptr, nullptr, true);
  // The merged mesh or the copied parts are drawn instead.
  for (const auto& skin : base->GetComponentsInChildren<engine::SkinnedMeshRenderer>(true)) {
    skin->SetEnabled(false);
  }
  // Without texture copying, the parts keep renderers of their own, whose bones still point to
  // joints of the former skeleton.
  if (!engine::CanCopyTextures()) MoveCopiesTo(actor, *base);

  // The new bones must be known before the loop, because Hang looks up each socket by name through
  // the actor.
  actor.SetActorCacheBone(base->GetComponentInChildren<VornActorCacheBone>(true));
  for (const eAttachDummy attachPart : Sockets) {
    // Removing the item first also frees its key. Otherwise Hang would find the socket in use and
    // send the item to the pool. An item whose socket is missing in the new skeleton goes there
    // too.
    const Ref<Object> equipment = actor.Equip().RemoveToEquipItem(SocketName(attachPart));
    if (equipment) Hang(actor, attachPart, equipment);
  }
  // If an old base was replaced, ReturnShape has called Animate with null, so the default
  // controller must be set again.
  ActorView& view = *actor.GetActorScript<ActorView>();
  view.Animate(view.DefaultRuntimeAnimatorController);
}

void AttachShape(VornActorBase& actor, eAttachDummy attachPart, const std::string& model) {
  const Ref<Object> part = Take(actor, model);
  if (!part) return;
  actor.Shape().AddShape(uint32_t(attachPart), part, nullptr, nullptr, false);
  // The part can go back at once: only its meshes and materials are used, and those never change.
  Pools::Return(ObjectType::Character, part);
}

void AttachEquipment(VornActorBase& actor, eAttachDummy attachPart, const std::string& model) {
  if (const Ref<Object> equipment = Take(actor, model)) Hang(actor, attachPart, equipment);
}

// VornActorEquip restores the normal materials during the removal, so an item taken from a hiding
// actor does not enter the pool with its hiding look.
void ReturnObject(VornActorBase& actor, eAttachDummy attachPart) {
  Pools::Return(ObjectType::Character, actor.Equip().RemoveToEquipItem(SocketName(attachPart)));
}

void ReturnShape(VornActorBase& actor, eAttachDummy attachPart) {
  const Ref<Object> shape = actor.Shape().RemoveShape(uint32_t(attachPart));
  // Only the base is still held here. AttachShape has already returned the other parts, and a
  // second return would put the same object into the pool twice.
  if (!shape || attachPart != C_Root_Jnt) return;
  if (const Ref<engine::Animator> animator = actor.AC->Anim()) {
    // This must happen before the return, so that the next user of the skeleton does not inherit
    // the state or the controller.
    animator->KeepsState = false;
    animator->SetController(nullptr);
  }
  Pools::Return(ObjectType::Character, shape);
  // The skeleton goes back to the pool, and another actor may get it.
  actor.SetActorCacheBone(nullptr);
  actor.GetActorScript<ActorView>()->Animate(nullptr);
}

// The skeleton goes last, because the equipment hangs on its sockets and the shapes are bound to
// its joints.
void ReturnAllParts(VornActorBase& actor) {
  for (const eAttachDummy attachPart : Sockets) ReturnObject(actor, attachPart);
  ReturnObject(actor, Cart);
  for (const eAttachDummy attachPart : Shapes) ReturnShape(actor, attachPart);
  ReturnShape(actor, C_Root_Jnt);
}

}  // namespace presentation
