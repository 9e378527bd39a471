/*
 * Draws small scenes and compares colours in the finished frame. The fixture sets up a camera, Add
 * places a thing with a material of its own, Step draws the frame, and At looks up the colour at a
 * position in metres. The tests go through depth and transparency, layers, materials, skinned
 * figures, outlines, lines, sprites, particles, boards, hidden areas, filters and textures as
 * targets. Most things are squares of 1 m, so the expected colour at a position can be worked out
 * by hand.
 */
#include <gtest/gtest.h>

#include <cstring>

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/CanvasPicture.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/ImageFilter.h"
#include "engine/graphics/LineRenderer.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/OutlineBehind.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/graphics/PostProcess.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/ui/GraphicMesh.h"

namespace engine {
namespace {

// A camera that looks along +z. At a distance of 10 m, it sees an area of 20 m by 10 m.
class SceneTest : public testing::Test {
 protected:
  void SetUp() override {
    m_Camera = Object::Create("Camera")->AddComponent<Camera>();
    m_Camera->GetObject().SetPosition({0, 0, -10});
    m_Camera->IsOrthographic = true;
    m_Camera->Background = CameraBackground::Color;
    m_Camera->BackgroundColor = Color::Black;
  }

  template <class T = MeshRenderer>
  Ref<T> Add(const Vector3& position, const Color& color, Shader shader = Shader::Unlit) {
    Ref<T> renderer = Object::Create("Thing")->AddComponent<T>();
    renderer->GetObject().SetPosition(position);
    Shared<Material> material = New<Material>();
    material->Color = color;
    material->Shader = shader;
    renderer->SetSharedMaterial(material);
    // The shape is set for plain mesh renderers only. Types derived from MeshRenderer fail this
    // exact comparison, so their tests set it themselves.
    if constexpr (std::is_same_v<T, MeshRenderer>) renderer->Shape = MeshShape::Quad;
    return renderer;
  }

  // Returns the colour at a position on the plane z = 0 in the last frame.
  Color At(float x, float y) {
    const Shared<Texture> frame = Graphics::Current().ReadFrame();
    // One metre is 10 pixels and row 0 is the lowest, so (-2, 0) is column 80 in row 50. The
    // positions must be within -10 to 10 and -5 to 5, without the upper ends.
    const std::size_t column = std::size_t((x + 10) * 10), row = std::size_t((y + 5) * 10);
    const uint8_t* pixel = &frame->Pixels()[(row * 200 + column) * 4];
    return Color::FromBytes(pixel[0], pixel[1], pixel[2], pixel[3]);
  }

  Application m_Application{{.IsHeadless = false, .WindowWidth = 200, .WindowHeight = 100}};
  Application::Scope m_Scope{m_Application};
  Ref<Camera> m_Camera;
};

// A macro keeps the line of the test and the text of the expression in the failure message. Its
// locals hide outer names, so the arguments must not mention an a or b of the test. Alpha is not
// compared.
#define EXPECT_COLOR(actual, expected)      \
  {                                         \
    const Color a = actual, b = expected;   \
    EXPECT_NEAR(a.r, b.r, 0.01) << #actual; \
    EXPECT_NEAR(a.g, b.g, 0.01) << #actual; \
    EXPECT_NEAR(a.b, b.b, 0.01) << #actual; \
  }

TEST_F(SceneTest, NearThingsHideFarOnesAndSomeLetThemThrough) {
  Add({-2, 0, 1}, Color::Red);
  Add({-2, 0, 0}, Color::Green);
  // The nearer square is added first, so the order must come from the distance. White over black
  // gives 0.5 for each part, and blue over that gives (0.25, 0.25, 0.75). The order of creation
  // would give (0.5, 0.5, 0.75) instead.
  Add({0, 0, 0}, {0, 0, 1, 0.5f}, Shader::Transparent);
  Add({0, 0, 1}, {1, 1, 1, 0.5f}, Shader::Transparent);
  // Added before the opaque square behind it, yet it must be drawn later to have green to add to.
  Add({2, 0, 0}, Color::Red, Shader::Additive);
  Add({2, 0, 1}, Color::Green);
  m_Application.Step(0.02);
  EXPECT_COLOR(At(-2, 0), Color::Green);
  EXPECT_COLOR(At(0, 0), Color(0.25f, 0.25f, 0.75f));
  EXPECT_COLOR(At(2, 0), Color::Yellow);
}

TEST_F(SceneTest, AFrameDrawnStraightToTheWindowIsTheSameAndCanBeReadAtItsEnd) {
  Add({-2, 0, 1}, Color::Red);
  Add({-2, 0, 0}, Color::Green);
  Add({2, 2, 0}, {0, 0, 1, 0.5f}, Shader::Transparent);
  Graphics& graphics = Graphics::Current();
  std::vector<uint8_t> pixels;
  // Reads the frame from within the draw phase, where it is still available even if frames are not
  // kept. The vector outside carries the pixels to the lambda below.
  m_Application.AddStep(Phase::Draw, [&] { pixels = graphics.ReadFrame()->Pixels(); });
  const auto draw = [&](bool keepsFrames) {
    graphics.KeepsFrames = keepsFrames;
    m_Application.Step(0.02);
    return pixels;
  };
  // Every round expects another picture, so that a remaining old one cannot pass.
  for (const bool isHighQuality : {false, true, false}) {
    graphics.IsHighQuality = isHighQuality;
    m_Camera->BackgroundColor.b += 0.25f;
    const std::vector<uint8_t> direct = draw(false);
    EXPECT_TRUE(direct == draw(true)) << isHighQuality;
  }
}

TEST_F(SceneTest, CamerasShowTheirLayers) {
  Ref<MeshRenderer> actor = Add({0, 0, 0}, Color::Red);
  actor->GetObject().SetLayer(LayerIndex("Actor"));
  Add({2, 0, 0}, Color::Green);
  m_Camera->HideLayer("Actor");
  m_Application.Step(0.02);
  EXPECT_COLOR(At(0, 0), Color::Black);
  EXPECT_COLOR(At(2, 0), Color::Green);

  Ref<Camera> second = Object::Copy(&m_Camera->GetObject())->GetComponent<Camera>();
  // The greater depth lets the second camera draw after the first. As it clears the depth alone,
  // the green square of the first picture stays.
  second->Depth = 1;
  second->Background = CameraBackground::DepthOnly;
  // The copy also took over the mask that hides this layer, so the mask is replaced.
  second->CullingMask = LayerMask({"Actor"});
  m_Application.Step(0.02);
  EXPECT_COLOR(At(0, 0), Color::Red);
  EXPECT_COLOR(At(2, 0), Color::Green);
}

TEST_F(SceneTest, MaterialsAreSharedOwnedAndOverridden) {
  Ref<MeshRenderer> a = Add({-2, 0, 0}, Color::Red), b = Add({0, 0, 0}, Color::Red),
                    c = Add({2, 0, 0}, Color::Red);
  b->SetSharedMaterial(a->SharedMaterial());
  c->SetSharedMaterial(a->SharedMaterial());
  // Gives b a copy of the shared material before the change, so a stays red. The overrides of c
  // leave the material alone and lie on top of it.
  b->OwnMaterial()->SetColor("_Color", Color::Blue);
  c->Overrides.SetColor("_Color", Color::Green);
  m_Application.Step(0.02);
  EXPECT_COLOR(At(-2, 0), Color::Red);
  EXPECT_COLOR(At(0, 0), Color::Blue);
  EXPECT_COLOR(At(2, 0), Color::Green);

  Shared<Material> other = New<Material>(*a->SharedMaterial());
  other->Color = Color::White;
  c->SetSharedMaterial(other);
  // A second call must return the copy already made and not create another one.
  EXPECT_EQ(b->OwnMaterial(), b->SharedMaterial());
  m_Application.Step(0.02);
  // The overrides belong to the renderer and outlast the change to a white material.
  EXPECT_COLOR(At(2, 0), Color::Green);
}

TEST_F(SceneTest, SkinFollowsItsBones) {
  Ref<SkinnedMeshRenderer> skin = Add<SkinnedMeshRenderer>({0, 0, 0}, Color::Red);
  // The mesh from GetMesh is shared with other users, so the bones go into a clone.
  skin->SharedMesh = GetMesh(MeshShape::Quad).Clone();
  // The two upper corners follow the second bone.
  skin->SharedMesh->BoneWeights = {{{0}, {1}}, {{1}, {1}}, {{1}, {1}}, {{0}, {1}}};
  skin->SharedMesh->BindPoses.resize(2);
  Ref<Object> hand = Object::Create("Hand");
  skin->Bones = {&skin->GetObject(), hand};
  // The upper corners move from y = 0.5 to 3.5 while the lower ones stay, so the square is
  // stretched. It covers y = 3 but not 3.8.
  hand->SetPosition({0, 3, 0});
  m_Application.Step(0.02);
  EXPECT_COLOR(At(0, 3), Color::Red);
  EXPECT_COLOR(At(0, 3.8f), Color::Black);
}

TEST_F(SceneTest, AFigureIsOutlinedBehindATreeButNotBehindItsNeighbour) {
  Ref<SkinnedMeshRenderer> figure = Add<SkinnedMeshRenderer>({0, 0, 0}, Color::Red);
  figure->SharedMesh = GetMesh(MeshShape::Quad).Clone();
  // All four corners follow the only bone, the figure's own object, so the square stays in place.
  figure->SharedMesh->BoneWeights.assign(4, {{0}, {1}});
  figure->SharedMesh->BindPoses.resize(1);
  figure->Bones = {&figure->GetObject()};
  const auto look = New<Material>();
  look->Shader = Shader::Unlit;
  look->Color = Color::Blue;
  figure->GetObject().AddComponent<OutlineBehind>()->Look = look;
  m_Application.Step(0.02);
  EXPECT_COLOR(At(0, 0), Color::Red);

  // Stands between camera and figure. On the layer it starts with, it simply hides the figure;
  // after the move to layer 5 the blue look shows through.
  Ref<MeshRenderer> cover = Add({0, 0, -3}, Color::Green);
  m_Application.Step(0.02);
  EXPECT_COLOR(At(0, 0), Color::Green);
  cover->GetObject().SetLayer(5);
  m_Application.Step(0.02);
  EXPECT_COLOR(At(0, 0), Color::Blue);
}

TEST_F(SceneTest, LinesSpritesAndParticlesTurnToTheCamera) {
  Ref<LineRenderer> line = Object::Create("Line")->AddComponent<LineRenderer>();
  line->Points = {{-5, -2, 0}, {5, -2, 0}};
  line->StartWidth = line->EndWidth = 0.6f;
  line->StartColor = line->EndColor = Color::Green;

  Ref<SpriteRenderer> sprite = Object::Create("Sprite")->AddComponent<SpriteRenderer>();
  sprite->Sprite = New<Sprite>();
  sprite->Sprite->Picture = New<Texture>(2, 1);
  sprite->Sprite->Picture->Pixels() = {255, 0, 0, 255, 0, 0, 255, 255};
  sprite->Sprite->Picture->IsSmooth = false;
  // Two pixels at one per unit make the sprite 2 m wide, red to the left of x = 0 and blue to the
  // right.
  sprite->Sprite->PixelsPerUnit = 1;

  Ref<ParticleSystem> spark = Object::Create("Spark")->AddComponent<ParticleSystem>();
  spark->GetObject().SetPosition({0, 3, 0});
  // A square that turned with its object would reach only 0.5 m sideways. The check at x = 0.8
  // passes only if the particle faces the camera.
  spark->GetObject().SetEulerAngles({0, 120, 0});
  spark->Burst = 1;
  // Without speed and radius, the particle stays exactly at the object.
  spark->Speed = {};
  spark->Size = {2, 2};
  spark->Radius = 0;
  spark->Picture = New<Texture>(1, 1);
  spark->Picture->Pixels() = {255, 255, 0, 255};
  m_Application.Step(0.02);
  EXPECT_COLOR(At(0, -2), Color::Green);
  EXPECT_COLOR(At(-0.5f, 0), Color::Red);
  EXPECT_COLOR(At(0.5f, 0), Color::Blue);
  EXPECT_COLOR(At(0.8f, 3.8f), Color::Yellow);

  line->Points.clear();
  // Clear removes the living particle, and Stop keeps new ones from following.
  spark->Clear();
  spark->Stop();
  m_Application.Step(0.02);
  EXPECT_COLOR(At(0, -2), Color::Black);
  EXPECT_COLOR(At(0, 3), Color::Black);
}

TEST_F(SceneTest, BoardsStandAmongOtherThings) {
  Add({-2, 0, -1}, Color::Red);
  Add({2, 0, 1}, Color::Red);
  CanvasPicture board;
  board.IsInWorld = true;
  // At this scale the triangle has its tip at (-3, 0) and its far side at x = 3, from y = -2 to 2.
  // It lies at z = 0, between the two red squares.
  board.ToWorld = Matrix4::TRS({}, Quaternion::Identity, Vector3::One * 0.1f);
  const uint32_t green = Color::Green.Packed();
  board.Vertices = {{{-30, 0}, {}, green}, {{30, 20}, {}, green}, {{30, -20}, {}, green}};
  board.Indices = {0, 1, 2};
  board.Batches = {{.IndexCount = 3}};
  DrawCanvas(board);
  m_Application.Step(0.02);
  EXPECT_COLOR(At(-2, 0), Color::Red);
  EXPECT_COLOR(At(0, 0), Color::Green);
  EXPECT_COLOR(At(2, 0), Color::Green);
  // At x = -2 the triangle reaches only a third of a metre up, and the red square half a metre.
  EXPECT_COLOR(At(-2, 1), Color::Black);
}

// Counts how often the renderer is asked to draw. Draw is const, so the counter has to be mutable.
struct CountedRenderer : MeshRenderer {
  mutable int Frames = 0;
  void Draw(DrawList& list) const override {
    ++Frames;
    MeshRenderer::Draw(list);
  }
};

TEST_F(SceneTest, TheWorldIsDrawnWhereTheInterfaceLetsItThrough) {
  const Ref<CountedRenderer> wall = Add<CountedRenderer>({0, 0, 1}, Color::Green);
  wall->Shape = MeshShape::Quad;
  // Larger than the view of 20 m by 10 m, so the wall is visible wherever nothing covers it.
  wall->GetObject().SetLocalScale({30, 30, 1});
  Add({4, 0, 0}, Color::Red, Shader::Additive);
  const auto show = [&](const Rect& panel, const Color& color) {
    CanvasPicture canvas;
    canvas.Size = {200, 100};
    GraphicMesh mesh;
    mesh.AddRect(panel, color.Packed());
    canvas.Vertices = mesh.Vertices();
    canvas.Indices = mesh.Indices();
    canvas.Batches = {{.IndexCount = 6}};
    DrawCanvas(canvas);
    m_Application.Step(0.02);
    // Returns the count of this frame and resets it for the next call.
    return std::exchange(wall->Frames, 0);
  };
  for (const bool isHighQuality : {true, false}) {
    Graphics::Current().IsHighQuality = isHighQuality;
    // One unit is one pixel here, so the panel covers x from -5 to 3 m and y from -3 to 3 m.
    // Although the world is visible on all sides of it, the wall must be asked to draw just once.
    EXPECT_EQ(show({-50, -30, 80, 60}, Color::Blue), 1);
    // These points lie half a pixel from the edges, in the first pixel on either side. A gap or an
    // overlap of one pixel would show.
    for (const Vector2 inside : {Vector2(-4.95f, -2.95f), Vector2(2.95f, 2.95f)})
      EXPECT_COLOR(At(inside.x, inside.y), Color::Blue);
    for (const Vector2 outside :
         {Vector2(-5.05f, 0), Vector2(3.05f, 0), Vector2(0, 3.05f), Vector2(0, -3.05f)})
      EXPECT_COLOR(At(outside.x, outside.y), Color::Green);
    EXPECT_COLOR(At(4, 0), Color::Yellow);  // must not be drawn twice
  }

  EXPECT_EQ(show({-100, -50, 200, 100}, Color::Blue), 0) << "all of it is hidden";
  EXPECT_COLOR(At(-10, -5), Color::Blue);
  // A half transparent panel hides nothing, so the wall has to be drawn again and is mixed with
  // the blue.
  EXPECT_EQ(show({-100, -50, 200, 100}, {0, 0, 1, 0.5f}), 1);
  EXPECT_COLOR(At(-10, -5), Color(0, 0.5f, 0.5f));
}

// Reduces the picture to a smaller size and enlarges it again.
struct Coarse : Component, ImageFilter {
  void OnPicture(const Texture& source, const Texture& target) override {
    // 200 by 100 pixels become 20 by 10, so each small pixel stands for 1 m. The division is in
    // whole numbers, so a source needs at least 10 pixels each way.
    const Shared<Texture> small = TemporaryPicture(source.Width() / 10, source.Height() / 10);
    CopyPicture(source, *small);
    CopyPicture(*small, target);
  }
};

TEST_F(SceneTest, FiltersAndEffectsChangeTheCamerasPicture) {
  Add({0, 0, 0}, Color::Red)->GetObject().SetLocalScale({4, 4, 4});
  Ref<Coarse> coarse = m_Camera->GetObject().AddComponent<Coarse>();
  m_Application.Step(0.02);
  EXPECT_COLOR(At(0, 0), Color::Red);
  // The square ends at x = 2, so red at 2.2 can come only from the filter.
  EXPECT_GT(At(2.2f, 0).r, 0.1f) << "blurred";

  coarse->SetEnabled(false);
  Ref<PostProcessLayer> layer = m_Camera->GetObject().AddComponent<PostProcessLayer>();
  Ref<PostProcessVolume> volume = Object::Create("Volume")->AddComponent<PostProcessVolume>();
  volume->Effects = {New<AmbientOcclusion>(), New<ColorGrading>()};
  volume->Find<ColorGrading>()->Saturation = 0;
  m_Application.Step(0.02);
  // Without saturation, pure red turns into a grey of its brightness, 0.3. The ambient occlusion
  // must leave the flat square as it is.
  EXPECT_COLOR(At(0, 0), Color(0.3f, 0.3f, 0.3f));
  layer->SetEnabled(false);
  m_Application.Step(0.02);
  EXPECT_COLOR(At(0, 0), Color::Red);
  layer->SetEnabled(true);
  // The occlusion remains active, so this also shows that it does not alter the colour on its own.
  volume->Find<ColorGrading>()->IsActive = false;
  m_Application.Step(0.02);
  EXPECT_COLOR(At(0, 0), Color::Red);
}

TEST_F(SceneTest, CamerasDrawIntoTexturesThatOthersShow) {
  Ref<MeshRenderer> screen = Add({3, 0, 0}, Color::White);
  Add({0, 0, 0}, Color::Red);
  Ref<Camera> monitor = Object::Copy(&m_Camera->GetObject())->GetComponent<Camera>();
  // The target is square, so this camera sees 0.8 m each way, all of it inside the red square.
  monitor->OrthographicSize = 0.4f;
  monitor->Target = screen->SharedMaterial()->MainTexture = New<Texture>(16, 16);
  m_Application.Step(0.02);
  // One step is enough, so the monitor must have drawn before the main camera shows its texture.
  EXPECT_COLOR(At(3, 0), Color::Red);

  screen->SharedMaterial()->Color = Color::Green;
  // The screen now stands in front of the monitor, which draws into the texture the screen shows.
  // The green tint removes all red, whereas the red square behind would give 255.
  screen->GetObject().SetPosition({0, 0, -1});
  monitor->DrawNow();
  // Fetches the drawn picture from the device, so that Pixels holds it.
  Graphics::Current().ReadTexture(*monitor->Target);
  EXPECT_EQ(monitor->Target->Pixels()[0], 0);

  // Textures and meshes can be destroyed while they are in use.
  screen->GetObject().SetPosition({3, 0, 0});
  screen->SharedMaterial()->MainTexture = nullptr;
  monitor->GetObject().Destroy();
  screen->GetObject().DestroyNow();
  m_Application.Step(0.02);
  EXPECT_COLOR(At(3, 0), Color::Black);
}

}  // namespace
}  // namespace engine
