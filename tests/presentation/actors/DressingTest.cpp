/*
 * Dresses actors on a stage and checks what is put on them, merged and drawn. Add takes the
 * description of a player and orders a body, and Dress lets pending orders finish, so a test reads
 * shapes, sockets and the baked mesh only after it. Many checks count triangles: the sum over the
 * models that should be visible is compared with the one merged mesh, which reveals a missing part
 * as well as a superfluous one. Solid weapons stay outside that mesh and are found by their
 * socket. Problems collects what was reported on the way, and several tests end by expecting it to
 * be empty.
 */
#include <gmock/gmock.h>

#include "../BodyStage.h"
#include "battle/skills/casting/CoreSkill.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/data/VornSkillObject.h"
#include "battle/skills/state/VornActorSkill.h"
#include "engine/animation/Rig.h"
#include "engine/audio/AudioSource.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/physics/CapsuleCollider.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "presentation/actors/parts/BodyParts.h"

namespace presentation {
namespace {

using battle::ActorRef;
using battle::VornActorBase;
using data::AnimationType;
using engine::Object;
using engine::Ref;
using net::EquipmentSubType;
using testing::ElementsAre;
using testing::IsEmpty;
using Look = net::ClassAppearance;
using enum eAttachDummy;

// These numbers must match rows of the game's tables, because the tests use them as weapon, item
// and skill ids.
constexpr int32_t StrawHat = 2201, PartyHat = 2202, Glasses = 2203, Gum = 2204, MascotSuit = 2205,
                  Wings = 2207, Kite = 2208, Pigtails = 2305, FencerUniform = 2351;
constexpr int32_t CatEars = 2209, Snorkel = 2218, Dinosaur = 2222, OwlWings = 2227, Balloon = 2229;
constexpr int32_t Foil = 102, BroomAndLid = 105, LadleAndCart = 132;
constexpr int32_t Thrust = 101, Bullseye = 2604;

class DressingTest : public testing::Test, public BodyStage {
 protected:
  // An empty socket gives an empty name, so a test can compare without checking for null first.
  static std::string Worn(VornActorBase& actor, eAttachDummy socket) {
    const Ref<Object> equipment = actor.Equip().GetEquipItem(SocketName(socket));
    return equipment ? equipment->Name() : "";
  }
  static std::string ShapeName(VornActorBase& actor, eAttachDummy part) {
    const Ref<Object> shape = actor.Shape().GetShapeObject(uint32_t(part));
    return shape ? shape->Name() : "";
  }
  // Three indices make a triangle. Only the first submesh is counted, and a mesh without one
  // throws.
  static std::size_t Triangles(const engine::Mesh& mesh) { return mesh.SubMeshes.at(0).size() / 3; }
  static std::size_t Triangles(const std::string& model) {
    return Triangles(*engine::Assets::Current().Load<engine::Mesh>("Model/Actor/" + model));
  }
  static std::size_t BakedTriangles(VornActorBase& actor) {
    return Triangles(*actor.BakedSkinnedMesh->SharedMesh);
  }
  // Returns what the camera would draw, without shadows.
  std::vector<engine::DrawItem> Drawn() const {
    engine::DrawList list;
    const engine::CameraView view(*Camera);
    list.Gather(view);
    // Only the solid items are returned. A body that is drawn see-through therefore counts as not
    // drawn, and the tests of hiding rely on that.
    return list.Solid;
  }
};

TEST_F(DressingTest, PutsThePlayersThingsOverTheClasss) {
  // The weapon belongs to one class and the uniform to another, so the result shows which of the
  // two decides. Two of the slots hold things that cannot be worn there and must be left out
  // without spoiling the rest.
  auto& actor = Add({.WeaponId = BroomAndLid,
                     .GenderId = 2,
                     .Wears = {{&Look::UniformId, FencerUniform},
                               {&Look::UniformColorId, 5},
                               {&Look::HairStyleId, Pigtails},
                               {&Look::HairColorId, 3},
                               {&Look::HeadTopId, StrawHat},
                               {&Look::HeadMidId, Glasses},
                               {&Look::HeadLowId, Wings},      // an item of another kind
                               {&Look::UpperBackId, 999'999},  // an unknown item
                               {&Look::LowerBackId, Kite}}});
  ASSERT_TRUE(Dress());
  EXPECT_EQ(ShapeName(actor, C_Root_Jnt), "UniformFencer5Female");
  EXPECT_EQ(Worn(actor, L_Weapon_Skt), "PotLid");
  // The hat hides the upper hair.
  EXPECT_EQ(BakedTriangles(actor), Triangles("UniformFencerFemale") + Triangles("FaceFemale") +
                                       Triangles("HairPigtailsLower") + Triangles("KiteTail") +
                                       Triangles("StrawHat") + Triangles("RoundGlasses"));
  // Only the unknown number is reported. The wings in the slot for the lower head are dropped
  // silently.
  EXPECT_THAT(Problems, ElementsAre(testing::HasSubstr("999999")));
}

TEST_F(DressingTest, ReplacesPiecesOfASuitByWhatThePlayerWearsThere) {
  // These parts stay visible in each case. The upper hair is kept apart because the hood of the
  // suit covers it.
  const std::size_t body =
      Triangles("DinosaurPyjamasMale") + Triangles("FaceMale") + Triangles("HairShortAndNeatLower");
  const std::size_t hood = Triangles("DinosaurPyjamasMaleHood");
  const std::size_t upperHair = Triangles("HairShortAndNeatUpper");
  const std::size_t back = Triangles("DinosaurPyjamasMaleBack");
  const std::size_t tail = Triangles("DinosaurPyjamasMaleTail");
  // Each case names the slot to fill and the triangles expected on top of the body. With the cat
  // ears the hood goes and the upper hair comes out, while back and tail of the suit stay.
  const struct {
    EquipmentSubType SubType;
    int32_t Look::*Slot;
    int32_t Item;
    std::size_t Expected;
  } cases[] = {
      {EquipmentSubType::UpperHead, &Look::HeadTopId, CatEars,
       upperHair + Triangles("CatEars") + back + tail},
      {EquipmentSubType::Back, &Look::UpperBackId, OwlWings, hood + Triangles("OwlWings") + tail},
      {EquipmentSubType::Tail, &Look::LowerBackId, Kite, hood + back + Triangles("KiteTail")},
  };
  for (const auto& [subType, slot, item, expected] : cases) {
    auto& actor = Add({.Wears = {{&Look::BodyId, Dinosaur}, {slot, item}}});
    ASSERT_TRUE(Dress());
    EXPECT_EQ(BakedTriangles(actor), body + expected) << item;
    // Item 0 empties the slot and brings the piece of the suit back. The merged mesh is brought up
    // to date by the BakeTexture that follows. For the cat ears this means that the hood returns
    // and the upper hair vanishes again.
    Actors().Editor().ModiflyActorShapeIfNeeds(actor, subType, 0, 1);
    Actors().Editor().BakeTexture(actor);
    EXPECT_EQ(BakedTriangles(actor), body + hood + back + tail) << "without " << item;
    Actors().ReturnShapeToPool(&actor);
  }
}

TEST_F(DressingTest, KeepsEveryVertexOnItsJointAndItsColour) {
  auto& actor = Add({.Wears = {{&Look::HeadTopId, PartyHat}}});
  ASSERT_TRUE(Dress());
  const engine::SkinnedMeshRenderer& baked = *actor.BakedSkinnedMesh;
  const engine::Mesh& merged = *baked.SharedMesh;
  // Reads the red, green and blue bytes of the pixel under a uv, with four bytes to a pixel. In a
  // texture of 4 by 4 the uv (0.5, 0.25) gives pixel 1 * 4 + 2 = 6 and so the bytes 24 to 26. Both
  // coordinates must be below 1, or the index leaves its row.
  const auto colour = [](const engine::Renderer& renderer, engine::Vector2 uv) {
    const engine::Texture& texture = *renderer.SharedMaterial()->MainTexture;
    const int pixel = int(uv.y * texture.Height()) * texture.Width() + int(uv.x * texture.Width());
    return std::vector(&texture.Pixels().at(pixel * 4), &texture.Pixels().at(pixel * 4 + 3));
  };
  std::size_t next = 0;
  // The running index next walks through the merged vertices while the loops walk through the
  // parts. The sockets must therefore be listed in the order in which the parts were merged, or
  // unrelated vertices would be compared.
  for (const eAttachDummy part : {C_Head_Skt, C_Head01_Jnt, C_Root_Jnt}) {
    for (const auto& skin : actor.Shape().GetShapes(uint32_t(part))) {
      const engine::Mesh& mesh = *skin->SharedMesh;
      for (std::size_t i = 0; i < mesh.Vertices.size(); ++i, ++next) {
        const Ref<Object> bone = baked.Bones.at(merged.BoneWeights.at(next).Bones[0]);
        // Bones are compared by name, since the merged mesh numbers them differently from the
        // part. Only the first bone of a vertex is looked at.
        ASSERT_EQ(bone->Name(), mesh.BoneNames[mesh.BoneWeights[i].Bones[0]]);
        // The bone has to belong to the skeleton of this actor, or the part would not move with
        // it.
        ASSERT_TRUE(bone->IsBelow(actor.GetObject()));
        // The uvs themselves differ, because the merged mesh points into the atlas. What must
        // agree is the colour found there.
        ASSERT_EQ(colour(baked, merged.Uvs[next]), colour(*skin, mesh.Uvs[i])) << mesh.Path();
      }
    }
  }
  // The solid hat is the last part of the merged mesh. It must be where it would be if it were
  // attached to its socket.
  const auto hat = actor.Equip().GetEquipItem("C_Head_Skt")->Child(0);
  const auto& hatMesh = *hat->GetComponent<engine::MeshRenderer>()->SharedMesh;
  const uint16_t bone = merged.BoneWeights.back().Bones[0];
  // This is the skinning matrix of one bone: the bind pose takes a vertex from the mesh to the
  // bone, and the bone takes it to the world.
  const auto toWorld = baked.Bones[bone]->LocalToWorld() * merged.BindPoses[bone];
  EXPECT_LT(Distance(toWorld.MultiplyPoint(merged.Vertices.back()),
                     hat->ToWorld(hatMesh.Vertices.back())),
            0.001f);
  // The indices of the hat are shifted by the number of vertices before it, which is what next
  // holds now. With 100 vertices before it, index 5 of the hat would become 105.
  EXPECT_EQ(merged.SubMeshes[0].back(), next + hatMesh.SubMeshes[0].back());
}

// Tests all looks of the tables, each with the most complex items added.
TEST_F(DressingTest, DrawsEveryStudentInThreeCallsAndFewTriangles) {
  std::vector<Player> players;
  for (const auto& [id, row] : Tables().GetMasterDataDict<data::ClassEquipment>()) {
    players.push_back({.WeaponId = row->EquipmentId});
  }
  for (const auto& [id, row] : Tables().GetMasterDataDict<data::ObjectColor>()) {
    const bool isHair = row->AssetPath.find("/Hair/") != std::string::npos;
    // A row of the table colours either hair or a uniform, and its path tells which. Hair is
    // combined with the mascot suit, while uniforms go without a suit, which would replace them.
    players.push_back(
        {.WeaponId = BroomAndLid,
         .Wears = {{isHair ? &Look::HairStyleId : &Look::UniformId, row->ObjectId},
                   {isHair ? &Look::HairColorId : &Look::UniformColorId, row->ColorId},
                   {&Look::BodyId, isHair ? MascotSuit : 0}}});
  }
  // The player is taken by value, so the items added here do not pile up in the list.
  for (Player player : players) {
    player.Wears.insert(player.Wears.end(), {{&Look::HeadMidId, Snorkel},
                                             {&Look::HeadLowId, Gum},
                                             {&Look::UpperBackId, OwlWings},
                                             {&Look::LowerBackId, Balloon}});
    // The gender of the copy is itself the counter. Each gender gets another hat, so that the hat
    // that hides the upper hair and the one that may not are both drawn.
    for (player.GenderId = 1; player.GenderId <= 2; ++player.GenderId) {
      player.Wears.push_back({&Look::HeadTopId, player.GenderId == 1 ? StrawHat : PartyHat});
      auto& actor = Add(player);
      ASSERT_TRUE(Dress());
      std::size_t triangles = 0;
      for (const engine::DrawItem& item : Drawn()) triangles += Triangles(*item.Mesh);
      // One call is for the merged body and one or two are for the pieces of the weapon.
      EXPECT_THAT(Drawn().size(), testing::AnyOf(2, 3)) << player.WeaponId;
      EXPECT_LE(triangles, 2500) << player.WeaponId;
      // The body has to go before the next one comes, or both would be counted as drawn.
      Actors().ReturnShapeToPool(&actor);
    }
  }
  EXPECT_THAT(Problems, IsEmpty());
}

TEST_F(DressingTest, HasEveryJointThatItsClipsMove) {
  std::vector<ActorRef> actors;
  for (const auto& [id, row] : Tables().GetMasterDataDict<data::ClassEquipment>()) {
    actors.push_back(&Add({.Id = row->EquipmentId, .WeaponId = row->EquipmentId}));
  }
  for (const auto& [id, row] : Tables().GetMasterDataDict<data::CharacterMonster>()) {
    actors.push_back(&AddMonster(id, id, {}));
  }
  ASSERT_TRUE(Dress());
  for (const ActorRef& actor : actors) {
    // Laying the first moment of each clip onto the skeleton is enough to look up the joints it
    // moves. A joint that is not there would show up in Problems.
    engine::Rig rig(actor->AC->Anim()->GetObject());
    for (const auto& state : actor->AC->Anim()->Controller()->States) rig.Lay(state.Clip, 0);
  }
  EXPECT_THAT(Problems, IsEmpty());
}

TEST_F(DressingTest, ServesOneOrderAFrameAndOnlyTheLatestOfABody) {
  std::vector<int> done;
  const auto note = [&](int order, ActorRef reused = nullptr) {
    // The order is captured by value, because the callback runs long after this parameter is gone.
    // The list is captured by reference and must outlive the loading.
    return battle::ActorLoad{.ReuseBase = reused,
                             .OnBaked = [&, order](ActorRef) { done.push_back(order); }};
  };
  auto& first = Add({.Id = 1}, note(1));  // still loading
  auto& second = Add({.Id = 2}, note(2));
  auto& third = Add({.Id = 3}, note(3));
  Add({.Id = 4}, note(4));
  // This order reuses the body of order 2 and so replaces it before it was served. Orders 1 and 3
  // fall away as well, since their bodies are returned while they wait. That leaves 4, 5 and 6.
  Add({.Id = 2, .WeaponId = Foil}, note(5, &second));
  Actors().ReturnShapeToPool(&third);
  Actors().ReturnShapeToPool(&first);
  Add({.Id = 1, .WeaponId = Foil}, note(6));
  // The limit makes a queue that never empties fail the test instead of hanging it.
  for (int frame = 0; frame < 100 && Actors().IsLoading(); ++frame) {
    const std::size_t before = done.size();
    Step();
    EXPECT_LE(done.size(), before + 1);
  }
  EXPECT_THAT(done, ElementsAre(4, 5, 6));
  EXPECT_EQ(Worn(second, R_Weapon_Skt), "Foil");

  Add({.Id = 7}, note(7));
  // The reset discards order 7 for good, yet the queue must still accept and serve order 8.
  Actors().ResetActorLoadRoutine();
  EXPECT_FALSE(Actors().IsLoading());
  Add({.Id = 8}, note(8));
  ASSERT_TRUE(Dress());
  EXPECT_THAT(done, ElementsAre(4, 5, 6, 8));
}

TEST_F(DressingTest, MissingAndDamagedPartsAreSkipped) {
  // The tables and assets are damaged before the bodies are ordered, so that loading meets the
  // damage: a hair without a model, a weapon without a model and a face with a texture too large
  // for the atlas.
  Tables().GetMasterData<data::ObjectColor>(12)->AssetPath = "Nowhere";
  using Item = data::VornActorItemObject;
  data::CatalogAssetManager::Get<data::Equipment, Item>(Foil)->ModelHandR = "NoSuchModel";
  auto& lacking = Add({.Id = 1,
                       .WeaponId = Foil,
                       .Wears = {{&Look::HairStyleId, Pigtails}, {&Look::HairColorId, 3}}});
  engine::Assets::Current().Load<engine::Material>("Material/Actor/FaceFemale")->MainTexture =
      engine::New<engine::Texture>(2048, 2048);
  bool isBaked = false;
  Add({.Id = 2, .GenderId = 2}, {.OnBaked = [&](ActorRef) { isBaked = true; }});
  // This order waits behind the failing one and shows that a failure does not block the queue.
  auto& sound = Add({.Id = 3});
  ASSERT_TRUE(Dress());
  // A hair that cannot be loaded is replaced by a plain one instead of leaving the head bald.
  EXPECT_EQ(ShapeName(lacking, C_Head_Skt), "HairShortAndNeat1");
  EXPECT_TRUE(lacking.BakedSkinnedMesh && sound.BakedSkinnedMesh);
  EXPECT_FALSE(isBaked) << "its face does not fit into the atlas";
}

TEST_F(DressingTest, APooledBodyKeepsNothingOfItsLastUse) {
  auto& first = Add({.WeaponId = LadleAndCart,
                     .Wears = {{&Look::HeadTopId, StrawHat}, {&Look::LowerBackId, Kite}}});
  ASSERT_TRUE(Dress());
  // The body is left see-through and dying on purpose, so that the next user would notice any
  // trace of it.
  first.OnHidingLook(true);
  first.AC->SetBoolean(AnimationType::Die, true);
  Pass(0.2);
  // A weak pointer does not keep the atlas alive. It expires only if the returned body and
  // everything else let go of the texture.
  const std::weak_ptr atlas = first.BakedSkinnedMesh->SharedMaterial()->MainTexture.Pointer();
  Actors().ReturnShapeToPool(&first);
  EXPECT_TRUE(atlas.expired());
  EXPECT_THAT(Drawn(), IsEmpty());

  auto& second = Add({.Id = 2, .WeaponId = LadleAndCart});
  // The rest proves something only if the pool really hands out the same body again.
  ASSERT_EQ(&second, &first);
  ASSERT_TRUE(Dress());
  Step();
  EXPECT_EQ(Drawn().size(), 3) << "body, ladle and cart, none of them seen through";
  // Hat and kite are gone, and the upper hair that the hat had covered is back.
  EXPECT_EQ(BakedTriangles(second), Triangles("UniformTraderMale") + Triangles("FaceMale") +
                                        Triangles("HairShortAndNeatLower") +
                                        Triangles("HairShortAndNeatUpper"));
  EXPECT_EQ(second.AC->Anim()->CurrentState(), "Idle");
}

TEST_F(DressingTest, BodiesWithTheSameNumberHaveTheirOwnTextures) {
  const auto textureOf = [](VornActorBase& actor) {
    return actor.BakedSkinnedMesh->SharedMaterial()->MainTexture;
  };
  auto& member = Add({.Id = 8});
  ASSERT_TRUE(Dress());
  auto& preview = Add({.Id = 8, .GenderId = 2});
  ASSERT_TRUE(Dress());
  ASSERT_NE(&member, &preview);
  // An atlas kept by the number of the actor would be shared here, and the second look would
  // overwrite the first.
  EXPECT_NE(textureOf(member), textureOf(preview));
}

TEST_F(DressingTest, ShowsWhatHappenedBeforeTheBodyCame) {
  auto& actor = Add({.Side = framework::ZarnCharacterType::Self});
  // Both states are set while there is no body yet. They have to be remembered and applied once it
  // arrives.
  actor.ApplyIncapacitated(true);
  actor.SetHiding(true);
  ASSERT_TRUE(Dress());
  Step();
  EXPECT_EQ(actor.AC->Anim()->CurrentState(), "Down");
  EXPECT_THAT(Drawn(), IsEmpty()) << "body and weapon are seen through";
  actor.SetHiding(false);
  EXPECT_EQ(Drawn().size(), 2);
  auto& trickster = Add({.Id = 2, .Side = framework::ZarnCharacterType::Enemy});
  trickster.SetInvisibility(true);
  ASSERT_TRUE(Dress());
  // The two items are body and weapon of the first actor, who is no longer hiding.
  EXPECT_EQ(Drawn().size(), 2) << "the other one is invisible";
  auto& fallen = Add({.Id = 3});
  fallen.ApplyDead(nullptr);
  ASSERT_TRUE(Dress());
  // The head is low without any time passing after Dress, so the fall is not played again for
  // somebody who fell earlier.
  EXPECT_LT(SocketOf(fallen, C_Head_Skt)->Position().y, 0.5F) << "he lies there already";
}

TEST_F(DressingTest, WhoeverHidesIsSeenToStrikeButNotToCharge) {
  auto& actor = Add({.WeaponId = Foil});
  ASSERT_TRUE(Dress());
  actor.SetHiding(true);
  battle::CoreSkill::ShowCharge(actor, *battle::VornSkillManager::GetSkillObject(Bullseye), {});
  // Hiding ends before the animation is looked at. A charge that had merely been invisible would
  // still be running now, so Idle means that it was never started.
  actor.SetHiding(false);
  Pass(0.1);
  EXPECT_EQ(actor.AC->Anim()->CurrentState(), "Idle");

  actor.SetInvisibility(true);
  actor.ActorSkill().UseSkill(nullptr, EquipmentSubType::None, Thrust, 1, {});
  actor.SetInvisibility(false);
  Pass(0.1);
  EXPECT_EQ(actor.AC->Anim()->CurrentState(), "Attack1");
}

TEST_F(DressingTest, EditsSingleSlots) {
  auto& actor = Add({.WeaponId = Foil, .GenderId = 2, .Wears = {{&Look::HeadTopId, StrawHat}}});
  ASSERT_TRUE(Dress());
  battle::AppearanceEditor& editor = Actors().Editor();
  // The quality is lowered before the edits, so the next bake already has to use the smaller
  // atlas.
  framework::Settings()->Data.QualityLevel = framework::QualityLevelType::Low;
  Actors().UpdateQualityLevel();

  editor.SetBody(actor, MascotSuit);
  EXPECT_EQ(actor.BakedSkinnedMesh->SharedMaterial()->MainTexture->Width(), 512);
  EXPECT_TRUE(actor.Equip().GetEquipItem("R_Weapon_Skt")->IsBelow(actor.GetObject()))
      << "the weapon has moved over to the new skeleton";
  // These three calls change shapes without baking, and one BakeTexture then merges them all. Hat
  // and suit are taken off, which brings back the fencer uniform and makes room for both halves of
  // the pigtails.
  editor.ModiflyActorShapeIfNeeds(actor, EquipmentSubType::UpperHead, 0, 2);
  editor.UpdateShape(actor, EquipmentSubType::UpperBody, 0, 2, 0);
  editor.UpdateShape(actor, EquipmentSubType::UpperHead, Pigtails, 2, 4);
  editor.BakeTexture(actor);
  const std::size_t bald = Triangles("UniformFencerFemale") + Triangles("FaceFemale");
  EXPECT_EQ(BakedTriangles(actor),
            bald + Triangles("HairPigtailsLower") + Triangles("HairPigtailsUpper"));
  // The setters bake on their own, so the mesh can be counted at once. Here -1 stands for no hair,
  // while 0 is already a style.
  editor.SetHairStyle(actor, -1);
  EXPECT_EQ(BakedTriangles(actor), bald);
  editor.SetHairStyle(actor, 0);
  EXPECT_EQ(ShapeName(actor, C_Head_Skt), "HairBob1");
  editor.SetUniform(actor, 16);
  EXPECT_EQ(ShapeName(actor, C_Root_Jnt), "UniformFencer5Female");
  editor.SetWeapon(actor, 4);
  EXPECT_EQ(Worn(actor, R_Weapon_Skt), "Bow");

  // The class is derived from the weapon in this dictionary. Something that is no weapon, such as
  // a hat, gives -1.
  actor.CurrentEquipmentDict[EquipmentSubType::Weapon] = Foil;
  EXPECT_EQ(editor.GetClassID(actor), 1);
  actor.CurrentEquipmentDict[EquipmentSubType::Weapon] = StrawHat;
  EXPECT_EQ(editor.GetClassID(actor), -1);
  EXPECT_THAT(Problems, IsEmpty());
  // An unknown uniform throws, whereas the next call puts up with an unknown item. Both come after
  // the check of Problems, since unknown items may be reported there.
  EXPECT_ANY_THROW(editor.SetUniform(actor, 999'999));
  EXPECT_NO_THROW(editor.ModiflyActorShapeIfNeeds(actor, EquipmentSubType::Back, 999'999, 2));
}

TEST_F(DressingTest, CopiesPartsOntoTheSkeletonWhereTexturesCannotBeMerged) {
  // Without copying between textures there is no atlas, so each part stays a renderer of its own.
  engine::SetCanCopyTextures(false);
  auto& actor = Add({.Wears = {{&Look::HeadTopId, StrawHat}}});
  ASSERT_TRUE(Dress());
  Actors().Editor().SetBody(actor, MascotSuit);
  Step();
  EXPECT_FALSE(actor.BakedSkinnedMesh);
  EXPECT_TRUE(actor.GetActorScript<engine::CapsuleCollider>());
  EXPECT_EQ(Drawn().size(), 6) << "suit and its tail, face, lower hair, hat and ruler";
  for (const auto& skin : actor.Shape().GetShapes()) {
    // Since nothing is merged, each part has to be bound to the bones of the actor instead of to
    // those it was loaded with.
    for (const Ref<Object>& bone : skin->Bones) EXPECT_TRUE(bone->IsBelow(actor.GetObject()));
  }
  // Dressing the same body again must remove the old parts. Any that stayed would raise the six
  // draws that are expected below.
  Add({.WeaponId = Foil}, {.ReuseBase = &actor});
  ASSERT_TRUE(Dress());
  EXPECT_EQ(ShapeName(actor, C_Root_Jnt), "UniformFencerMale");
  EXPECT_EQ(Drawn().size(), 6) << "uniform and cape, face, both halves of the hair, foil";
  EXPECT_THAT(Problems, IsEmpty());
}

TEST_F(DressingTest, IsHeardRunningFallingAndGettingUp) {
  auto& actor = Add({});
  ASSERT_TRUE(Dress());
  const auto source = actor.GetObject().GetComponent<engine::AudioSource>();
  const auto isHeard = [&] {
    // Stopping first discards a sound that still rings, so only one that starts within the next 30
    // frames counts.
    source->Stop();
    bool wasPlaying = false;
    for (int frame = 0; frame < 30; ++frame) Step(), wasPlaying |= source->IsPlaying();
    return wasPlaying;
  };
  EXPECT_FALSE(isHeard());
  actor.SetMoveAnimation(true);
  EXPECT_TRUE(isHeard());
  actor.SetMoveAnimation(false);
  actor.ApplyIncapacitated(true);
  // The fall is heard at once, before any frame has passed.
  EXPECT_TRUE(source->IsPlaying());
  // This lets the sound of the fall come to its end. Lying there must then be silent.
  Pass(1.2);
  EXPECT_FALSE(isHeard());
  actor.ApplyIncapacitated(false);
  EXPECT_TRUE(isHeard());
}

TEST_F(DressingTest, PosesOnlyWhatIsSeen) {
  auto& seen = Add({.Id = 1});
  auto& unseen = Add({.Id = 2, .At = {35, 0, 0}});
  ASSERT_TRUE(Dress());
  const auto swings = [&](VornActorBase& actor) {
    actor.SetMoveAnimation(true);
    // A few frames bring the actor into the run, after which a single one has to move the leg if
    // the actor is posed.
    for (int frame = 0; frame < 3; ++frame) Draw();
    const Object& leg = *actor.AC->Anim()->GetObject().Find("C_Root_Jnt/R_Leg01_Jnt");
    const engine::Quaternion before = leg.LocalRotation();
    Draw();
    // The state advances for both actors. Only the posing of the joints is saved for the one out
    // of view.
    EXPECT_EQ(actor.AC->Anim()->CurrentState(), "Run");
    return leg.LocalRotation() != before;
  };
  EXPECT_TRUE(swings(seen));
  EXPECT_FALSE(swings(unseen));
}

TEST_F(DressingTest, LendsAWeaponToAnotherSocketForASkill) {
  auto& actor = Add({.WeaponId = BroomAndLid});
  ASSERT_TRUE(Dress());
  // The objects themselves are kept, because a lookup by socket would no longer find the broom
  // once it has moved.
  const Ref<Object> broom = actor.Equip().GetEquipItem("R_Weapon_Skt");
  const Ref<Object> lid = actor.Equip().GetEquipItem("L_Weapon_Skt");
  const auto state = [&] { return std::pair(broom->Parent()->Name(), lid->IsActive()); };
  // The loan lasts from 0.2 to 1.2 seconds, and the checks fall at 0.1, 1.1 and 1.3. In between
  // the broom sits in the left hand and the lid is switched off to make room for it.
  actor.SetActivateEquipment({.MainAttachPath = R_Weapon_Skt,
                              .SubAttachPath = L_Weapon_Skt,
                              .StartTime = 0.2f,
                              .Duration = 1},
                             0);
  Pass(0.1);
  EXPECT_THAT(state(), testing::Pair("R_Weapon_Skt", true));
  Pass(1);
  EXPECT_THAT(state(), testing::Pair("L_Weapon_Skt", false));
  Pass(0.2);
  EXPECT_THAT(state(), testing::Pair("R_Weapon_Skt", true));
}

}  // namespace
}  // namespace presentation
