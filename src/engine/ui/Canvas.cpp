/*
 * Keeps canvases fitted to the screen, arranges and paints their elements, and finds the elements
 * under a touch. CanvasList runs in the layout phase and updates its canvases from back to front.
 * Each one fits itself first, then updates its tree, and arranges and repaints the elements only
 * if the tree's look differs from the one last shown. The resulting pictures stay in the canvas
 * and are handed to Graphics in every frame, whether repainted or not.
 */
#include "engine/ui/Canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Application.h"
#include "engine/device/Window.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/reflect/Describe.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasPainter.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/RectTransform.h"

namespace engine {

REGISTER_CLASS(Canvas, "Engine.Canvas");

namespace {

// Boards in the world can be seen from any distance, so their letters are drawn larger than needed.
constexpr float WorldPixelsPerUnit = 2;

Vector2 ToLocal(const Object& object, const Vector3& world, CanvasMode mode) {
  if (mode == CanvasMode::World) {
    const Vector3 local = object.ToLocal(world);
    return {local.x, local.y};
  }
  // Inverts only the x and y part of the matrix. With scale 2 and position (100, 50), the world
  // point (110, 60) becomes (5, 5).
  const Matrix4& m = object.LocalToWorld();
  const float a = m.At(0, 0), b = m.At(1, 0), c = m.At(0, 1), d = m.At(1, 1);
  const float size = a * d - b * c;
  // An element scaled to nothing has no inverse; a point far away keeps it from being hit.
  if (size == 0) return {-1e9f, -1e9f};
  const float x = world.x - m.At(0, 3), y = world.y - m.At(1, 3);
  return {(d * x - c * y) / size, (a * y - b * x) / size};
}

// Whether a touch reaches the element at this position: no parent hides it or lets touches through.
bool IsReachable(const std::vector<UiNode>& nodes, std::size_t index, const Vector3& world,
                 CanvasMode mode) {
  bool isRaised = false;
  for (int i = int(index); i >= 0; i = nodes[std::size_t(i)].Parent) {
    const UiNode& node = nodes[std::size_t(i)];
    if (node.IsHidden || (node.Group != nullptr && !node.Group->TakesTouches)) return false;
    const bool isCut = node.Clip != nullptr || node.Mask != nullptr;
    if (isCut && !isRaised && !node.Rect->GetRect().Contains(ToLocal(*node.Owner, world, mode))) {
      return false;
    }
    // Set after the check, so a raised element is still cut by its own clip but not by those of
    // its parents. CanvasPainter drops the inherited clip in the same way. Hidden parents and
    // groups still count.
    isRaised = isRaised || node.IsRaised;
  }
  return true;
}

}  // namespace

Vector2 Canvas::Size() const {
  return RectOf(GetObject()).Size();
}

bool Canvas::ScreenToWorld(Vector2 screenPoint, Vector3& world) const {
  if (Mode == CanvasMode::Overlay) {
    world = {screenPoint.x, screenPoint.y, 0};
    return true;
  }
  const Ref<Camera> camera = Camera::Main();
  if (!camera) return false;
  const Ray ray = camera->ScreenToRay(screenPoint);
  const Vector3 normal = GetObject().Forward();
  const float slope = Dot(normal, ray.direction);
  // The ray runs almost parallel to the board, and the division below would give a huge or
  // infinite distance.
  if (std::fabs(slope) < 1e-5f) return false;
  const float distance = Dot(normal, GetObject().Position() - ray.origin) / slope;
  world = ray.At(distance);
  // A negative distance means that the board lies behind the start of the ray. The world point is
  // set even then, so callers must look at the result.
  return distance >= 0;
}

void Canvas::AddHits(Vector2 screenPoint, std::vector<Ref<Object>>& hits) {
  Vector3 world;
  if (!ScreenToWorld(screenPoint, world)) return;
  m_Tree.Update(GetObject());
  const std::vector<UiNode>& nodes = m_Tree.Nodes();
  // CanvasPainter draws the nodes in ascending order, so going backwards yields the front elements
  // first.
  for (std::size_t i = nodes.size(); i-- > 0;) {
    const UiNode& node = nodes[i];
    if (node.Graphic == nullptr || !node.Graphic->TakesTouches) continue;
    const Vector2 point = ToLocal(*node.Owner, world, Mode);
    if (!node.Rect->GetRect().Contains(point) || !node.Graphic->IsHit(point)) continue;
    // Comes last because it walks up through all parents, which is needed only for elements that
    // were hit.
    if (IsReachable(nodes, i, world, Mode)) hits.push_back(node.Owner);
  }
}

void Canvas::OnEnable() {
  const Ref<Object> parent = GetObject().Parent();
  // A canvas inside another one stays out of the list, so it is neither fitted to the screen nor
  // updated by itself.
  if (parent && parent->GetComponentInParent<Canvas>(true)) return;
  FitScreen();
  Pointers::Current();  // created here, so that visible elements can be touched
  CanvasList::Current().Add(*this);
}

void Canvas::OnDisable() {
  CanvasList::Current().Remove(*this);
}

void Canvas::AddLook(Look& look) const {
  // Meshes are made for a certain resolution, so a change of it must count as a change of the look
  // even if no element changes.
  look.Add(m_PixelsPerUnit);
}

void Canvas::FitScreen() {
  if (Mode == CanvasMode::World) {
    m_PixelsPerUnit = WorldPixelsPerUnit;
    return;
  }
  const Vector2 screen = Window::Current().Size();
  const Ref<CanvasScaler> scaler = GetObject().GetComponent<CanvasScaler>();
  m_PixelsPerUnit = scaler ? scaler->PixelsPerUnit(screen) : 1;
  RectTransform& rect = RectOf(GetObject());
  rect.SetPivot({0.5f, 0.5f});
  // A screen of 1920 x 1080 at 1.5 pixels per unit gives 1280 x 720 units. The scale below turns
  // them back into pixels, and the centre goes to (960, 540).
  rect.SetSize(screen / m_PixelsPerUnit);
  GetObject().SetLocalScale(Vector3::One * m_PixelsPerUnit);
  GetObject().SetLocalPosition({screen.x / 2, screen.y / 2, 0});
}

void Canvas::Update() {
  FitScreen();
  m_Tree.Update(GetObject());
  const bool hasChanged = m_Tree.GetLook() != m_Shown;
  if (hasChanged) {
    Guard([&] { m_Tree.Arrange(); });
    // Read again in case arranging has altered the look; the value from before would then count as
    // a change in the next frame.
    m_Shown = m_Tree.GetLook();
  }
  // The layout above is done without a display too; only painting is left out.
  if (Application::Current().IsHeadless()) return;
  // More than one picture means that there are particles, which move while the look stays the
  // same. In that case only their pictures are painted again.
  if (hasChanged || m_Pictures.size() > 1) {
    CanvasPainter painter(m_Pictures, Size(), m_PixelsPerUnit, Mode == CanvasMode::Overlay,
                          Window::Current().Size());
    painter.Paint(m_Tree, GetObject(), !hasChanged);
  }
  for (std::size_t i = 0; i < m_Pictures.size(); ++i) {
    CanvasPicture& picture = m_Pictures[i];
    picture.SortingOrder = SortingOrder;
    picture.Layer = GetObject().Layer();
    picture.IsInWorld = Mode == CanvasMode::World;
    picture.ToWorld = GetObject().LocalToWorld();
    // The painter puts each particle system between two pictures of graphics, so the odd indices
    // are particles. Their content changes without the look, so the look is not passed for them.
    const bool hasParticles = i % 2 == 1;
    Graphics::Current().AddCanvas(picture, hasParticles ? 0 : m_Shown);
  }
}

CanvasList::CanvasList() {
  Application::Current().AddStep(Phase::Layout, [this] { Update(); });
}

CanvasList& CanvasList::Current() {
  return Local<CanvasList>();
}

void CanvasList::Remove(Canvas& canvas) {
  std::erase(m_Canvases, Ref<Canvas>(&canvas));
}

const std::vector<Ref<Canvas>>& CanvasList::InOrder() {
  const auto key = [](const Ref<Canvas>& canvas) {
    // Boards in the world come before all overlays, whatever their sorting order.
    return canvas->Mode == CanvasMode::World ? INT_MIN : canvas->SortingOrder;
  };
  // Insertion sort, because the list is short and almost sorted. It allocates nothing, and keeps
  // the order of equal elements.
  for (std::size_t i = 1; i < m_Canvases.size(); ++i) {
    for (std::size_t k = i; k > 0 && key(m_Canvases[k]) < key(m_Canvases[k - 1]); --k) {
      std::swap(m_Canvases[k], m_Canvases[k - 1]);
    }
  }
  return m_Canvases;
}

void CanvasList::Update() {
  GlyphAtlas::Current().Trim();
  // An update may change the list, so its size and order are taken again in each round, and the
  // Ref is a copy instead of a reference into the vector.
  for (std::size_t i = 0; i < InOrder().size(); ++i) {
    const Ref<Canvas> canvas = m_Canvases[i];
    Guard([&] { canvas->Update(); });
  }
}

}  // namespace engine
