/*
 * Turns the separate parts of an actor into what is drawn: one merged mesh with an atlas or, on a
 * device that cannot copy textures, the parts themselves with the covered ones switched off. Both
 * ways ask the same functions which clothes and hair are shown. Merging starts from the skeleton
 * of the first body renderer, adds the shapes and then the equipment, and ends with a child
 * renderer that the actor keeps for the next time.
 */
#include "presentation/actors/baking/BodyBaker.h"

#include "battle/actors/VornActorBase.h"
#include "engine/core/Application.h"
#include "presentation/actors/ActorView.h"
#include "presentation/actors/parts/BodyParts.h"
#include "presentation/actors/parts/VornActorCacheBone.h"
#include "presentation/actors/parts/VornActorShape.h"

namespace presentation {

using battle::VornActorBase;
using engine::Object;
using engine::Ref;
using engine::Vector2;
using enum eAttachDummy;

namespace {

// A part and the lower left corner of its texture in the atlas.
struct Region {
  eAttachDummy Part;
  Vector2 Offset;
};
// Ordered from top to bottom: the camera looks from above, so what the upper parts hide need not be
// painted.
constexpr Region ShapeRegions[] = {{C_Head_Skt, {0.5f, 0.75f}},
                                   {C_Head01_Jnt, {0.5f, 0}},
                                   {C_Spine01_Jnt, {0.5f, 0.5f}},
                                   {C_Root_Jnt, {0, 0}}};
// These start in the upper left quarter of the atlas, where no shape starts. They lie a quarter
// apart, so each has 256 pixels of a 1024 atlas before the next one begins.
constexpr Region EquipmentRegions[] = {{C_Head_Skt, {0, 0.75f}},
                                       {C_Eye_Skt, {0, 0.5f}},
                                       {C_Mouth_Skt, {0.25f, 0.75f}},
                                       {C_Backpack_Skt, {0.25f, 0.5f}}};

using Renderers = framework::ZarnActorShape::RendererList;

// Clothes can have pieces for places where players wear things, too. The player's own thing then
// replaces the piece.
struct Piece {
  std::string_view Name;
  eAttachDummy Place;
};
constexpr Piece Hood{"Hood", C_Head_Skt};
constexpr Piece Pieces[] = {Hood, {"Back", C_Backpack_Skt}, {"Tail", C_Spine01_Jnt}};

// A worn tail is a shape, while things for the other places are equipment at a socket, so the two
// are looked up in different ways.
bool IsTaken(VornActorBase& actor, eAttachDummy place) {
  if (place == C_Spine01_Jnt) return !actor.Shape().GetShapes(uint32_t(place)).empty();
  return bool(actor.Equip().GetEquipItem(SocketName(place)));
}

// Erases from its own copy of the list, so the actor keeps all its clothes and a piece can come
// back later. With a backpack on, for example, the renderers named "Back" are left out.
Renderers ShownClothes(VornActorBase& actor) {
  Renderers clothes = actor.Shape().GetShapes(uint32_t(C_Root_Jnt));
  for (const auto& [name, place] : Pieces) {
    if (!IsTaken(actor, place)) continue;
    std::erase_if(clothes, [&](const auto& each) { return each->GetObject().Name() == name; });
  }
  return clothes;
}

// A hair model consists of two renderers: the lower half first, then the upper half. Hoods and most
// hats hide the upper half.
Renderers ShownHair(VornActorBase& actor) {
  const Renderers hair = actor.Shape().GetShapes(uint32_t(C_Head_Skt));
  const ActorView& view = *actor.GetActorScript<ActorView>();
  // Asks for the shown clothes, not all of them: a hat removes the hood from that list, and then
  // only the flags of the view decide about the hair.
  const bool isHooded = std::ranges::any_of(
      ShownClothes(actor), [](const auto& each) { return each->GetObject().Name() == Hood.Name; });
  Renderers shown;
  for (std::size_t i = 0; i < hair.size(); ++i) {
    // The hood counts only for the upper half. With a hood and both flags false, renderer 0 is
    // shown and renderer 1 is not.
    const bool isHidden = i == 0 ? view.IsDisableLowerHair : view.IsDisableUpperHair || isHooded;
    if (!isHidden) shown.push_back(hair[i]);
  }
  return shown;
}

Renderers ShownShapes(VornActorBase& actor, eAttachDummy part) {
  if (part == C_Root_Jnt) return ShownClothes(actor);
  if (part == C_Head_Skt) return ShownHair(actor);
  return actor.Shape().GetShapes(uint32_t(part));
}

engine::SkinnedMeshRenderer& BakedRendererOf(VornActorBase& actor) {
  if (!actor.BakedSkinnedMesh) {
    actor.BakedSkinnedMesh = Object::Create("BakedSkinnedMesh", &actor.GetObject())
                                 ->AddComponent<engine::SkinnedMeshRenderer>();
  }
  // Set on each call, because the renderer is reused and the layer of the actor may have changed
  // since.
  actor.BakedSkinnedMesh->GetObject().SetLayer(actor.GetObject().Layer());
  return *actor.BakedSkinnedMesh;
}

}  // namespace

void BodyBaker::BakeTexture(VornActorBase& actor) {
  if (engine::CanCopyTextures()) {
    Merge(actor);
  } else {
    for (const eAttachDummy part : {C_Root_Jnt, C_Head_Skt}) {
      // All are switched off before the shown ones are switched on, so hair that an earlier hat
      // hid comes back once the hat is gone.
      for (const auto& each : actor.Shape().GetShapes(uint32_t(part))) each->SetEnabled(false);
      for (const auto& each : ShownShapes(actor, part)) each->SetEnabled(true);
    }
  }
  // The loop above enables renderers without looking at IsShowActor, so the wanted state is passed
  // on again.
  actor.SetMesh(actor.IsShowActor);
  actor.GetActorScript<ActorView>()->OnPartsChanged();
}

void BodyBaker::Merge(VornActorBase& actor) {
  // Throws if the actor has no body. The renderer comes from the full list, so there is a base
  // even if all clothes are replaced.
  const auto body = actor.Shape().GetShapes(uint32_t(C_Root_Jnt)).at(0);
  const auto bones = actor.GetObject().GetComponentInChildren<VornActorCacheBone>(true);
  const engine::Shared<engine::Texture> atlas = AtlasOf(actor);

  // Has to come before any part is added, because it starts a new body and sets the joints that
  // the parts are matched with.
  m_BakeInfo.SetBaseSkinnedMesh(bones->BaseBone, *body);
  for (const auto& [part, offset] : ShapeRegions) {
    m_BakeInfo.AddSkinnedMeshes(ShownShapes(actor, part), *atlas, offset);
  }
  for (const auto& [part, offset] : EquipmentRegions) {
    if (const Ref<Object> equipment = actor.Equip().GetEquipItem(SocketName(part))) {
      m_BakeInfo.AddEquipment(*equipment, SocketName(part), *atlas, offset);
    }
  }
  m_BakeInfo.Bake(BakedRendererOf(actor));
  ShapeOf(actor).AddBakedShapeRenderInformation(actor.BakedSkinnedMesh, *body->SharedMaterial(),
                                                atlas);
}

engine::Shared<engine::Texture> BodyBaker::AtlasOf(const VornActorBase& actor) const {
  int width = Quality == framework::QualityLevelType::Low ? 512 : 1024;
  if (engine::Application::Current().IsHeadless()) width = 1;  // a server has no textures to copy
  const auto last = actor.BakedSkinnedMesh ? actor.BakedSkinnedMesh->SharedMaterial() : nullptr;
  // A change of quality changes the width: a 512 texture no longer fits when 1024 is wanted, and a
  // new one is made. Otherwise the parts are copied into the old texture.
  const bool isUsable = last && last->MainTexture && last->MainTexture->Width() == width;
  return isUsable ? last->MainTexture : engine::New<engine::Texture>(width, width);
}

}  // namespace presentation
