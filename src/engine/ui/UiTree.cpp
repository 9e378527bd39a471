#include "engine/ui/UiTree.h"

#include <algorithm>
#include <utility>

#include "engine/core/Application.h"
#include "engine/core/Guard.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/ui/AspectRatioFitter.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ContentSizeFitter.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/RectTransform.h"

namespace engine {

namespace {

constexpr int MaxRounds = 4;

// An element's children need not be elements: a character's body with all its bones may be one.
bool HoldsElements(const Object& object) {
  if (FindRect(object) != nullptr) return true;
  for (const Component* component : object.Components()) {
    if (dynamic_cast<const UiComponent*>(component) != nullptr ||
        dynamic_cast<const ParticleSystem*>(component) != nullptr) {
      return true;
    }
  }
  const std::vector<Object*>& children = object.Children();
  return std::any_of(children.begin(), children.end(),
                     [](const Object* child) { return HoldsElements(*child); });
}

}  // namespace

bool UiTree::Update(Object& root) {
  if (m_Root == &root && m_Version == root.TreeVersion() && HasSameOrder()) return false;
  m_Root = &root;
  m_Nodes.clear();
  m_Components.clear();
  m_HasLayout = false;
  m_Raised.clear();
  Add(root, -1);
  AddRaised();
  m_Version = root.TreeVersion();
  return true;
}

void UiTree::Add(Object& object, int parent) {
  const int index = int(m_Nodes.size());
  UiNode node;
  node.Owner = &object;
  node.Parent = parent;
  node.Rect = &RectOf(object);
  for (Component* component : object.Components()) {
    UiComponent* part = dynamic_cast<UiComponent*>(component);
    if (part == nullptr) {
      if (auto* particles = dynamic_cast<ParticleSystem*>(component)) node.Particles = particles;
    } else if (part->IsEnabled()) {
      part->Join(node);
      m_Components.push_back(part);
    } else if (dynamic_cast<Canvas*>(part) != nullptr) {
      node.IsHidden = true;
    }
  }
  m_HasLayout = m_HasLayout || node.Layout || node.Fitter || node.Aspect;
  m_Nodes.push_back(node);
  // The loop uses an index because RectOf may add a RectTransform. That changes the child's
  // components, not the list of children.
  for (std::size_t i = 0; i < object.ChildCount(); ++i) {
    Object& child = *object.Children()[i];
    if (!child.IsActive() || !HoldsElements(child)) continue;
    const Ref<Canvas> board = child.GetComponent<Canvas>();
    if (board) m_Raised.push_back({board, board->SortingOrder, index});
    if (!board || board->SortingOrder == 0) Add(child, index);
  }
  m_Nodes[std::size_t(index)].End = int(m_Nodes.size());
}

void UiTree::AddRaised() {
  // An element that is drawn on top may itself contain such elements, so the list grows in the
  // loop.
  for (std::size_t done = 0; done < m_Raised.size(); ++done) {
    const auto isLower = [](const Raised& a, const Raised& b) { return a.Order < b.Order; };
    // Takes the lowest order first and keeps equal ones in sequence. Unlike a stable sort, this
    // allocates no memory.
    const auto next = m_Raised.begin() + std::ptrdiff_t(done);
    const auto lowest = std::min_element(next, m_Raised.end(), isLower);
    std::rotate(next, lowest, lowest + 1);
    const Raised raised = m_Raised[done];
    if (raised.Order == 0) continue;
    const std::size_t index = m_Nodes.size();
    Add(raised.Board->GetObject(), raised.Parent);
    m_Nodes[index].IsRaised = true;
  }
}

bool UiTree::HasSameOrder() const {
  return std::all_of(m_Raised.begin(), m_Raised.end(), [](const Raised& raised) {
    return raised.Board && raised.Board->SortingOrder == raised.Order;
  });
}

uint64_t UiTree::GetLook() const {
  Look look;
  for (const UiNode& node : m_Nodes) {
    look.Add(node.Rect->GetRect()).Add(node.Owner->PlacementVersion()).Add(node.Owner->Layer());
    if (node.Particles == nullptr) continue;
    node.Particles->KeepFromCameras();  // cameras must not draw them, even if the canvas shows none
    look.Add(node.Particles->Count() > 0);  // visible ones are painted in every frame anyway
  }
  for (const UiComponent* component : m_Components) {
    Guard([&] { component->AddLook(look); });  // one that throws must not stop the others
  }
  return look.Value();
}

void UiTree::Arrange() {
  if (!m_HasLayout) return;
  // An element may stretch with another one that gets its size later in the same round, so the
  // layout repeats until nothing moves any more.
  uint64_t before = 0, now = GetPlaces();
  for (int round = 0; round < MaxRounds && now != before; ++round) {
    for (int axis : {0, 1}) {
      Measure(axis);
      Place(axis);
    }
    before = std::exchange(now, GetPlaces());
  }
}

uint64_t UiTree::GetPlaces() const {
  Look look;
  for (const UiNode& node : m_Nodes) {
    look.Add(node.Rect->GetRect()).Add(node.Rect->AnchoredPosition());
  }
  return look.Value();
}

void UiTree::Measure(int axis) {
  for (std::size_t i = m_Nodes.size(); i-- > 0;) {
    UiNode& node = m_Nodes[i];
    const LayoutGroup* above = node.Parent < 0 ? nullptr : m_Nodes[std::size_t(node.Parent)].Layout;
    const bool isFitted = node.Fitter != nullptr && node.Fitter->Fits(axis);
    if (!isFitted && (above == nullptr || !above->Controls(axis))) continue;
    LayoutSize size;
    if (node.Graphic != nullptr) size.Preferred = node.Graphic->PreferredSize(axis);
    if (node.Layout != nullptr) {
      const LayoutSize content = node.Layout->Measure(m_Nodes, int(i), axis);
      size.Min = content.Min;
      size.Preferred = std::max(size.Preferred, content.Preferred);
      size.Flexible = content.Flexible;
    }
    if (node.Wishes != nullptr) node.Wishes->Apply(axis, size);
    node.Sizes[axis] = size;
    if (!isFitted) continue;
    if (axis == 0) {
      node.Rect->SetWidth(size.Preferred);
    } else {
      node.Rect->SetHeight(size.Preferred);
    }
  }
}

void UiTree::Place(int axis) {
  for (std::size_t i = 0; i < m_Nodes.size(); ++i) {
    if (m_Nodes[i].Aspect != nullptr) m_Nodes[i].Aspect->Fit(*m_Nodes[i].Rect);
    if (m_Nodes[i].Layout != nullptr) m_Nodes[i].Layout->Place(m_Nodes, int(i), axis);
  }
}

void RebuildLayout(RectTransform& rect) {
  struct Scratch {
    UiTree Tree;
  };
  UiTree& tree = Local<Scratch>().Tree;
  tree.Update(rect.GetObject());
  tree.Arrange();
}

}  // namespace engine
