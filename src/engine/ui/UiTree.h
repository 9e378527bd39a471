#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Object.h"
#include "engine/ui/Look.h"

namespace engine {

class AspectRatioFitter;
class Canvas;
class CanvasGroup;
class ContentSizeFitter;
class Graphic;
class LayoutElement;
class LayoutGroup;
class ParticleSystem;
class RectMask;
class RectTransform;
class Selectable;
class SoftMask;

// The space that an element requests along one axis.
struct LayoutSize {
  float Min = 0;
  float Preferred = 0;
  float Flexible = 0;  // share of the remaining space
};

// An element with its components that affect layout and drawing.
struct UiNode {
  Object* Owner = nullptr;
  RectTransform* Rect = nullptr;
  int Parent = -1;
  int End = 0;  // index after the last node below this one
  engine::Graphic* Graphic = nullptr;
  CanvasGroup* Group = nullptr;
  RectMask* Clip = nullptr;
  SoftMask* Mask = nullptr;
  LayoutGroup* Layout = nullptr;
  LayoutElement* Wishes = nullptr;
  ContentSizeFitter* Fitter = nullptr;
  AspectRatioFitter* Aspect = nullptr;
  Selectable* Control = nullptr;
  ParticleSystem* Particles = nullptr;
  bool IsHidden = false;  // also hides everything below it
  bool IsRaised = false;  // in front of all others, and not clipped by its parents
  LayoutSize Sizes[2];    // as measured by the last Arrange
};

// Base of the components that UiTree has to know.
class UiComponent : public Component {
 public:
  // Stores the component in its node.
  virtual void Join(UiNode& node) = 0;
  // Adds all members that affect layout and drawing.
  virtual void AddLook(Look& look) const = 0;
};

// The active elements below an object, as a flat list in the order of drawing. The list is only
// built again if the objects have changed.
class UiTree {
 public:
  // True if the list was built again.
  bool Update(Object& root);
  // Changes with every visible change.
  uint64_t GetLook() const;
  // Makes layout groups and fitters arrange their elements.
  void Arrange();

  std::vector<UiNode>& Nodes() { return m_Nodes; }
  const std::vector<UiNode>& Nodes() const { return m_Nodes; }

 private:
  struct Raised {
    Ref<Canvas> Board;
    int Order = 0;
    int Parent = -1;
  };
  void Add(Object& object, int parent);
  void AddRaised();
  bool HasSameOrder() const;
  uint64_t GetPlaces() const;
  void Measure(int axis);
  void Place(int axis);

  Ref<Object> m_Root;
  uint32_t m_Version = 0;
  std::vector<UiNode> m_Nodes;
  std::vector<UiComponent*> m_Components;
  std::vector<Raised> m_Raised;
  bool m_HasLayout = false;
};

// Arranges everything below an element at once, so that the caller can read the sizes.
void RebuildLayout(RectTransform& rect);

}  // namespace engine
