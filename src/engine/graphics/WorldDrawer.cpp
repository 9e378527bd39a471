/*
 * Renders the items that one camera sees with OpenGL ES. Draw gathers and sorts them, uploads the
 * matrices, the flat vertices and the scene values once, and then repeats the same draw calls for
 * each opening, clipped by the scissor. Items refer to their matrices by position alone:
 * m_NextMatrix walks through the buffer in the order in which FillMatrices has filled it.
 * Neighbouring items with the same mesh part and material share one draw call. m_Program holds the
 * program that Use selected last, so that culling and mixing are set only when it changes.
 */
#include "engine/graphics/WorldDrawer.h"

#include <GLES3/gl3.h>

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/CanvasPicture.h"
#include "engine/graphics/GlobalShaderValues.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/MeshOnDevice.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/graphics/SeenScene.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/graphics/TextureOnDevice.h"

namespace engine {
namespace {

// Converts a color to linear light with a gamma of 2.2, so 0.5 becomes about 0.22, and with a
// strength of 2 about 0.44. Negative parts count as 0, because a power of them would not be a
// number.
Vector4 ToLight(const Color& color, float strength = 1) {
  const auto part = [&](float value) { return std::pow(std::max(value, 0.0f), 2.2f) * strength; };
  return {part(color.r), part(color.g), part(color.b), 0};
}

// Draws only to the depth buffer. A transparent character then shows only its front, and not the
// limbs behind.
template <class Draw>
void DrawDepthOnly(Draw draw) {
  glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
  glDepthMask(GL_TRUE);
  draw();
  // Depth writing stays off afterwards, as DrawAll wants it for the SeenThrough items. The normal
  // draw that follows passes the test where its depth equals the one written here, thanks to
  // GL_LEQUAL.
  glDepthMask(GL_FALSE);
  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
}

// Draws only where something nearer is already in the depth buffer, so whatever hides the item
// must be drawn before it. Afterwards depth writing is on, as it is for the Solid items.
template <class Draw>
void DrawBehind(Draw draw) {
  glDepthFunc(GL_GREATER);
  glDepthMask(GL_FALSE);
  draw();
  glDepthMask(GL_TRUE);
  glDepthFunc(GL_LEQUAL);
}

}  // namespace

WorldDrawer::WorldDrawer(CanvasDrawer& canvases)
    : m_Canvases(canvases),
      m_Flat(sizeof(FlatVertex),
             {{PlacePosition, 3, TriangleBuffer::Kind::Floats, offsetof(FlatVertex, Position)},
              {PlaceUv, 2, TriangleBuffer::Kind::Floats, offsetof(FlatVertex, Uv)},
              {PlaceColor, 4, TriangleBuffer::Kind::ByteParts, offsetof(FlatVertex, Color)}}) {
  // The flat vertices have no normal of their own, so this constant one, pointing up, serves for
  // them.
  glVertexAttrib3f(PlaceNormal, 0, 1, 0);
  glBindBuffer(GL_UNIFORM_BUFFER, m_Scene.Id());
  // Only reserves the memory. FillScene replaces the contents later with glBufferSubData, which
  // cannot change the size.
  glBufferData(GL_UNIFORM_BUFFER, sizeof(SceneValues), nullptr, GL_DYNAMIC_DRAW);
}

void WorldDrawer::Draw(const Camera& camera, const std::vector<const CanvasPicture*>& canvases,
                       std::span<const Rect> openings) {
  const CameraView view(camera);
  m_List.Gather(view);
  for (const CanvasPicture* canvas : canvases) {
    if (canvas->IsInWorld) m_List.AddCanvas(*canvas);
  }
  // Sorting must come after the last item is added and before FillMatrices, because the matrices
  // follow the sorted order.
  m_List.Sort();
  FillMatrices();
  m_Flat.Fill(m_List.FlatVertices, m_List.FlatIndices);
  FillScene(view);
  m_Matrices.Bind(MaterialShaders::UnitMatrices);

  glEnable(GL_DEPTH_TEST);
  glDepthFunc(GL_LEQUAL);
  glFrontFace(GL_CW);
  m_IsFine = Graphics::Current().IsHighQuality;
  glEnable(GL_SCISSOR_TEST);
  for (const Rect& part : openings) {
    glScissor(GLint(part.x), GLint(part.y), GLsizei(part.width), GLsizei(part.height));
    DrawAll(camera);
  }
  glDisable(GL_SCISSOR_TEST);
  glDisable(GL_CULL_FACE);
  glDisable(GL_DEPTH_TEST);
}

void WorldDrawer::DrawAll(const Camera& camera) {
  // Each opening goes through the same lists again, so the walk through the matrices restarts at
  // 1, behind the identity matrix. Without a remembered program, the first Use sets all its state
  // anew.
  m_Program = nullptr;
  m_NextMatrix = 1;
  DrawItems(m_List.Solid);
  if (camera.Background == CameraBackground::Sky) m_Sky.Draw(camera);
  glEnable(GL_BLEND);
  // Transparent items are tested against the depth of the solid ones, but do not hide each other.
  glDepthMask(GL_FALSE);
  DrawItems(m_List.SeenThrough);
  // The Solid items of the next opening must write depth again, and glClear obeys this mask too.
  glDepthMask(GL_TRUE);
  glDisable(GL_BLEND);
}

// The order must be the same as in DrawItems.
void WorldDrawer::FillMatrices() {
  m_Matrices.Clear();
  m_Matrices.Add(Matrix4::Identity);  // for items that are already in world coordinates
  for (const std::vector<DrawItem>* items : {&m_List.Solid, &m_List.SeenThrough}) {
    for (const DrawItem& item : *items) {
      // With one ToWorld item and then a skin that adds 20 bones, the first matrix is at 1 and the
      // bones are at 2 to 21.
      if (item.ToWorld) m_Matrices.Add(*item.ToWorld);
      if (item.Skin) item.Skin->AddBones(m_Matrices);
    }
  }
}

void WorldDrawer::FillScene(const CameraView& view) {
  const RenderSettings& settings = RenderSettings::Current();
  const std::vector<Light*>& lights = SeenScene::Current().Lights();
  SceneValues values;
  values.ToClip = view.ToClip;
  values.Eye = Vector4(view.Position, float(Time::Now()));
  // Without a light, a fixed direction and a warm white stand in for the sun. Otherwise only the
  // first light counts, and ToSun points against the direction in which it shines.
  if (lights.empty()) {
    values.ToSun = Vector4(Vector3(-0.4f, 0.8f, -0.45f).Normalized());
    values.SunLight = ToLight({1, 0.96f, 0.88f});
  } else {
    values.ToSun = Vector4(-lights.front()->GetObject().Forward());
    values.SunLight = ToLight(lights.front()->Color, lights.front()->Intensity);
  }
  values.SkyLight = ToLight(settings.AmbientFrom(Vector3::Up));
  values.SideLight = ToLight(settings.AmbientFrom(Vector3::Forward));
  values.GroundLight = ToLight(settings.AmbientFrom(Vector3::Down));
  values.FogColor = {settings.FogColor.r, settings.FogColor.g, settings.FogColor.b,
                     settings.Fog ? float(settings.FogMode) : 0};
  values.FogRange = {settings.FogDensity, settings.FogStart, settings.FogEnd, 0};
  values.Visitor = GetGlobalShaderVector("_Position");
  // Here w is a flag: 0 if the whole vector is zero, otherwise 1, whatever w was before.
  values.Visitor.w = values.Visitor == Vector4() ? 0 : 1;
  glBindBufferBase(GL_UNIFORM_BUFFER, MaterialShaders::SceneBlock, m_Scene.Id());
  // The struct is copied byte for byte, so its layout must match the uniform block in the shaders.
  glBufferSubData(GL_UNIFORM_BUFFER, 0, sizeof values, &values);
}

void WorldDrawer::DrawItems(const std::vector<DrawItem>& items) {
  for (std::size_t i = 0; i < items.size();) i += DrawItemsAlike(items, i);
}

// Draws as many items as possible with one draw call. Returns their number.
std::size_t WorldDrawer::DrawItemsAlike(const std::vector<DrawItem>& items, std::size_t first) {
  const DrawItem& item = items[first];
  if (item.Canvas) {
    m_Canvases.Draw(*item.Canvas, item.Canvas->Batches,
                    m_List.View().ToClip * item.Canvas->ToWorld);
    // The items after a canvas need blending again, and a null m_Program makes the next Use select
    // its program again.
    glEnable(GL_BLEND);
    m_Program = nullptr;
    return 1;
  }
  Use(item);
  if (item.Mesh == nullptr) {
    // Matrix 0 is the identity. m_NextMatrix stays where it is, so such an item must have neither
    // ToWorld nor Skin, or all later matrices would be off.
    glUniform1i(m_Program->FirstMatrix, 0);
    m_Flat.Select();
    TriangleBuffer::Draw(item.FirstIndex, item.IndexCount);
    return 1;
  }
  std::size_t count = 1;
  const auto isAlike = [&](const DrawItem& other) {
    return other.Mesh == item.Mesh && other.Part == item.Part && other.Material == item.Material &&
           other.ToWorld && !other.Overrides && other.IsMirrored == item.IsMirrored;
  };
  // Overrides are uniforms, which hold for a whole draw call, so an item that has them is drawn
  // alone. Only direct neighbours are merged, which keeps the sorted order.
  if (item.ToWorld && !item.Overrides) {
    while (first + count < items.size() && isAlike(items[first + count])) ++count;
  }
  const MeshOnDevice& mesh = BindMesh(*item.Mesh);
  if (item.Part < mesh.Parts.size()) {
    glUniform1i(m_Program->FirstMatrix, m_NextMatrix);
    if (item.Skin) glUniform1i(m_Program->BonesPerVertex, mesh.BonesPerVertex);
    // A mirrored item turns the corner order of its triangles around. Without the switch, culling
    // would remove the sides that face the camera.
    glFrontFace(item.IsMirrored ? GL_CCW : GL_CW);
    const auto& part = mesh.Parts[item.Part];
    const auto draw = [&] { TriangleBuffer::Draw(part.FirstCorner, part.Count, count); };
    if (item.Material->Shader == Shader::Toon && item.Material->IsTransparent())
      DrawDepthOnly(draw);
    item.IsOutline ? DrawBehind(draw) : draw();
  }
  // Also advances if the mesh lacks the part and nothing was drawn, because the matrices are in
  // the buffer anyway. From 1, three merged items lead to 4, and a skin with 20 bones then leads
  // to 24.
  m_NextMatrix += item.Skin ? int(item.Skin->Bones.size()) : int(count);
  return count;
}

void WorldDrawer::Use(const DrawItem& item) {
  const Material& material = *item.Material;
  const MaterialShaders::Program& program =
      m_Shaders.Get({.Kind = material.Shader,
                     .IsSkinned = item.Skin != nullptr,
                     .HasPicture = item.Picture || material.MainTexture,
                     .IsFine = m_IsFine,
                     .IsOutline = item.IsOutline});
  // Programs are compared by address, so Get must return the same object for the same options.
  if (&program != m_Program) {
    m_Program = &program;
    program.Shaders.Use();
    // Relies on the order of the Shader values: Transparent and those after it show both sides.
    const bool isTwoSided =
        material.Shader == Shader::Cutout || material.Shader >= Shader::Transparent;
    isTwoSided ? glDisable(GL_CULL_FACE) : glEnable(GL_CULL_FACE);
    SelectMixing(material.Shader == Shader::Additive);
  }
  // Overrides change this copy and leave the material alone.
  ShaderValues values = material;
  if (item.Overrides) item.Overrides->PutOver(values);
  // Uploads the struct as an array of vectors, so Color must be its first member and its size a
  // multiple of Vector4.
  glUniform4fv(program.Values, sizeof values / sizeof(Vector4), &values.Color.r);
  // Surfaces are larger than their texture, so it is repeated.
  const bool isRepeated = item.Mesh && material.Shader != Shader::Explored;
  BindTexture(MaterialShaders::UnitPicture,
              item.Picture ? item.Picture : material.MainTexture.Get(), isRepeated);
}

}  // namespace engine
