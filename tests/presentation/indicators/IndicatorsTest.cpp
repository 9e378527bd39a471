/*
 * Checks the ground shapes shown while a skill is aimed, first the mesh builder alone and then the
 * whole aiming path in a running client arena. The fixture places an own character and an enemy,
 * sets up a camera and lets Aim start and drag a skill. The tests then look up the resulting
 * objects by name below the combat object and read their meshes, materials and positions. Input
 * takes effect in later steps, so a Run or Step comes between an input and its check.
 */
#include "../../battle/ArenaTest.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/MeshRenderer.h"
#include "presentation/indicators/ProceduralPririmitiveMeshDrawer.h"

namespace presentation {
namespace {

using engine::Color;
using engine::Vector2;
using engine::Vector3;
using testing::ElementsAre;
using Drawer = ProceduralPririmitiveMeshDrawer;

TEST(MeshDrawer, AnArrowKeepsItsEndsUntilItIsTooShortForThem) {
  const SlicedImage image{100, 400, 50, 100};
  engine::Mesh mesh;
  // The pivot 0.5, 0 centres the width and starts the length at zero, so x runs from -1 to 1 and z
  // from 0 to 10. Eight vertices are four rows of two. The inner rows lie at z 9 and z 2, which
  // leaves ends of 1 and 2 units.
  Drawer::DrawRactangle(mesh, 2, 10, image, Color::White, {0.5f, 0});
  ASSERT_EQ(mesh.Vertices.size(), 8u);
  EXPECT_EQ(std::pair(mesh.Vertices[2], mesh.Uvs[2]),
            std::pair(Vector3(-1, 0, 9), Vector2(0, 0.75f)));
  EXPECT_EQ(std::pair(mesh.Vertices[5], mesh.Uvs[5]),
            std::pair(Vector3(1, 0, 2), Vector2(1, 0.125f)));
  // A length of 3 is just both ends together, 1 + 2, so no middle remains and a single quad is
  // built. Using the same mesh again shows that the earlier eight vertices are replaced, not added
  // to.
  Drawer::DrawRactangle(mesh, 2, 3, image, Color::White, {0.5f, 0});
  EXPECT_THAT(mesh.Vertices, ElementsAre(Vector3(-1, 0, 3), Vector3(1, 0, 3), Vector3(1, 0, 0),
                                         Vector3(-1, 0, 0)));
}

TEST(MeshDrawer, ASectorOpensForwardAndItsBorderIsTheSameFromBothSides) {
  engine::Mesh mesh;
  Drawer::DrawSimpleCircle(mesh, 2, 180, 3, Color::White);
  EXPECT_TRUE(ApproximatelyEqual(mesh.Vertices[1], {2, 0, 0}));
  EXPECT_TRUE(ApproximatelyEqual(mesh.Vertices[2], {0, 0, 2}));
  // Each submesh is a fan of two triangles around its own centre, 0 or 4. The second has separate
  // vertices, so its texture coordinates can differ from those of the fill.
  EXPECT_THAT(mesh.SubMeshes,
              ElementsAre(ElementsAre(0, 2, 1, 0, 3, 2), ElementsAre(4, 6, 5, 4, 7, 6)));
  // Vertices 5 and 7 are the two outer ends of the rim. Equal coordinates make both straight edges
  // look alike.
  EXPECT_EQ(mesh.Uvs[5], Vector2(1, 0.5f));
  EXPECT_EQ(mesh.Uvs[7], Vector2(1, 0.5f));
}

class IndicatorsTest : public battle::ArenaTest {
 protected:
  IndicatorsTest()
      : ArenaTest({.Plays = battle::Role::Client,
                   .MoreServices = {"Zarn.Vorn.Actor.ActorDresser", "Zarn.Vorn.Combat.SkillAiming",
                                    "Zarn.Vorn.Combat.SkillIndicatorSystem"},
                   .IsHeadless = false}) {
    // Own and Enemy are member initialisers, so both characters exist before this body runs. Steps
    // render nothing until Aim asks for a picture.
    engine::Graphics::Current().IsDrawing = false;
    Combat().IsOnBattle = true;
    const auto eye = engine::Object::Create("Camera");
    eye->SetPlacement({50, 9, 41.5f}, engine::Quaternion::Euler(44, 0, 0));
    engine::Camera& camera = *eye->AddComponent<engine::Camera>();
    camera.FieldOfView = 45;
    camera.Background = engine::CameraBackground::Color;
    camera.BackgroundColor = {0.56f, 0.8f, 0.42f};
    Run(1);
  }

  // Gives null for an object that is missing or inactive, so Area may be called only while the
  // area is shown.
  engine::Ref<engine::Object> Shown(const char* name) {
    const auto object = Combat().GetObject().Find(name);
    return object && object->IsActive() ? object : nullptr;
  }
  engine::MeshRenderer& Area() { return *Shown("SkillArea")->GetComponent<engine::MeshRenderer>(); }

  void Aim(int index, Vector2 pull, const std::string& picture) {
    Combat().OnSkillStart(index, 1, false, {});
    Combat().OnSkillDrag(index, 1, pull);
    Run(0.3);
    const char* folder = std::getenv("UI_PICTURES");
    if (!folder) return;
    // Drawing is on for a single step, just enough to have a frame to save.
    engine::Graphics::Current().IsDrawing = true;
    Step();
    engine::SaveFrame(std::string(folder) + "/" + picture + ".png");
    engine::Graphics::Current().IsDrawing = false;
  }

  battle::VornActorCharacter& Own = AddCharacter(1, 1, {50, 0, 50}, 108);
  battle::VornActorCharacter& Enemy = AddCharacter(2, 2, {52.5f, 0, 51});
};

TEST_F(IndicatorsTest, ShapesFollowTheAimAndAreBuiltOnlyWhenTheyChange) {
  Aim(1, {0.5f, 0.2f}, "AimCircle");
  ASSERT_TRUE(Shown("SkillRange") && Shown("SkillArea"));
  // The pull 0.5, 0.2 points the same way as the offset from Own to Enemy, which is 2.5, 1.
  EXPECT_LT(Distance(Area().GetObject().Position(), Enemy.Position()), 0.1f);
  const uint32_t version = Area().SharedMesh->Version();
  const Color tint = Area().Materials[0]->Emission;

  Combat().OnSkillEnterCancel(true);
  Step();
  EXPECT_LT(Area().Materials[0]->Emission.g, tint.g);
  Combat().OnSkillCancel(1);
  Step();
  EXPECT_FALSE(Shown("SkillRange") || Shown("SkillArea"));
  Aim(1, {-0.5f, 0}, "AimCircleAgain");
  // The new aim points elsewhere, yet the version is unchanged: moving a shape must not rebuild
  // its mesh. The tint must also have recovered from the cancel state.
  EXPECT_EQ(Area().SharedMesh->Version(), version);
  EXPECT_EQ(Area().Materials[0]->Emission, tint);

  Aim(2, {1, 0.3f}, "AimCone");
  EXPECT_GT(Area().WorldBounds().Max().x, 53);
  Own.EquipEquipment(120);
  Aim(1, {1, 0.4f}, "AimLine");
  EXPECT_GT(Area().WorldBounds().Max().x, 55);
}

TEST_F(IndicatorsTest, AMarkerFollowsItsActorAndNeverGoesIntoThePoolWithIt) {
  bool isMarked = false;
  Enemy.OnActorSelected.Add(this, [&](bool isSelected) { isMarked = isSelected; });
  Combat().OnSkillStart(0, 1, false, {});
  Enemy.WarpTo({51, 0, 52}, {.TowardsActor = true, .KeepTargeting = true});
  Step();
  const auto marker = Shown("TargettingObjectPrefabEnemy");
  ASSERT_TRUE(marker && isMarked);
  EXPECT_EQ(marker->Position().XZ(), Enemy.Position().XZ());
  // The removed actor may be handed out again for the next character. A marker still attached to
  // it would then reappear at 70, 70.
  Remove(Enemy);
  AddCharacter(3, 2, {70, 0, 70});
  Step();
  EXPECT_FALSE(marker->IsActiveInScene());
}

}  // namespace
}  // namespace presentation
