/*
 * Checks the built-in mesh shapes and the reader for model files. Each shape is fetched, its
 * triangles are tested for their direction, and its box is compared with the expected size. The
 * reader gets short texts, and either the resulting mesh or the message of the exception is
 * examined.
 */
#include "engine/graphics/Mesh.h"

#include <gmock/gmock.h>

#include "engine/core/Application.h"
#include "engine/graphics/MeshShapes.h"
#include "engine/graphics/ObjReader.h"

namespace engine {
namespace {

using testing::ElementsAre;

// Checks that the triangles are clockwise when seen from outside, and that the normals point
// outwards.
void ExpectClosedBody(const Mesh& mesh) {
  for (std::size_t i = 0; i < mesh.SubMeshes[0].size(); i += 3) {
    const uint32_t* corner = &mesh.SubMeshes[0][i];
    const Vector3 a = mesh.Vertices[corner[0]], b = mesh.Vertices[corner[1]],
                  c = mesh.Vertices[corner[2]];
    // This product points to the side from which the corners appear clockwise, because the
    // coordinates are left-handed.
    const Vector3 front = Cross(b - a, c - a);
    // The sum of the corners points from the origin to the triangle, so the body must lie around
    // the origin. For the flat shapes this product is zero, and the comparison with the normal
    // decides. The small tolerance lets such zero results and very thin triangles pass.
    EXPECT_GE(Dot(front, a + b + c), -1e-6f) << "triangle " << i / 3;
    EXPECT_GE(Dot(front, mesh.Normals[corner[0]]), -1e-6f) << "triangle " << i / 3;
  }
}

TEST(MeshTest, SimpleBodiesShowTheirOutside) {
  Application application;
  Application::Scope scope(application);
  const struct {
    MeshShape Shape;
    Vector3 Size;
  } cases[] = {{MeshShape::Cube, {1, 1, 1}},    {MeshShape::Sphere, {1, 1, 1}},
               {MeshShape::Capsule, {1, 2, 1}}, {MeshShape::Cylinder, {1, 2, 1}},
               {MeshShape::Plane, {10, 0, 10}}, {MeshShape::Quad, {1, 1, 0}}};
  for (const auto& [shape, size] : cases) {
    SCOPED_TRACE(EnumText(shape));
    const Shared<Mesh> mesh = GetMesh(shape);
    ExpectClosedBody(*mesh);
    EXPECT_LT((mesh->Box.Size() - size).Length(), 0.02f);
  }
}

TEST(MeshTest, ReadsModelFilesWithPartsAndBones) {
  Application application;
  Application::Scope scope(application);
  const Shared<Mesh> mesh = ObjReader::Read(R"(
# a square and a triangle
bone Hips 0 1 0
v 0 0 0
v 1 0 0
v 1 1 0
bone Head 0 2 0
v 0 1 0
vt 0 0
vt 1 1
usemtl Skin
f 1/1 2/2 3/2 4/1
usemtl Hair
f -4 -3 -2
)");
  // The reader mirrors x and therefore swaps the last two corners of each triangle: the square 1 2
  // 3 4 becomes 0 2 1 and 0 3 2. Negative numbers count back from the latest vertex, so with four
  // vertices -4 is the first one. The second part gets mesh vertices of its own, 4 to 6.
  EXPECT_THAT(mesh->SubMeshes, ElementsAre(ElementsAre(0, 2, 1, 0, 3, 2), ElementsAre(4, 6, 5)));
  EXPECT_EQ(mesh->Vertices[1], Vector3(-1, 0, 0));
  EXPECT_EQ(mesh->Uvs[1], Vector2(1, 1));
  EXPECT_EQ(mesh->Normals[0], Vector3(0, 0, 1));
  EXPECT_THAT(mesh->BoneNames, ElementsAre("Hips", "Head"));
  EXPECT_EQ(mesh->BoneWeights[3].Bones[0], 1);
  // A bind pose takes a point of the model into the space of its bone, so the place of the bone
  // itself becomes zero.
  EXPECT_EQ(mesh->BindPoses[1].MultiplyPoint({0, 2, 0}), Vector3::Zero);

  const std::pair<const char*, const char*> broken[] = {
      {"v 0 x 0", "line 1: \"x\" is no number"},
      {"v 0 0 0\nf 1 2 3", "line 2: \"2\" is not there"},
      {"f", "line 1"}};
  for (const auto& [text, message] : broken) {
    EXPECT_THAT([text = text] { ObjReader::Read(text); },
                testing::ThrowsMessage<std::runtime_error>(testing::StartsWith(message)));
  }
}

}  // namespace
}  // namespace engine
