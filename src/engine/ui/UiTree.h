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

// How much room an element wants along one axis.
struct LayoutSize {
  float Min = 0;
  float Preferred = 0;
  float Flexible = 0;  // its share of what is left over
};

// An element with those of its components that count for layout and drawing.
struct UiNode {
  Object* Owner = nullptr;
  RectTransform* Rect = nullptr;
  int Parent = -1;
  int End = 0;  // behind the last node below this one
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
  bool IsHidden = false;  // with all below it
  bool IsRaised = false;  // in front of all others, and not cut off by what lies above it
  LayoutSize Sizes[2];    // as the last arrangement has measured them
};

// A component that UiTree must know of.
class UiComponent : public Component {
 public:
  // Enters itself where it belongs.
  virtual void Join(UiNode& node) = 0;
  // What of it decides about layout and drawing.
  virtual void AddLook(Look& look) const = 0;
};

// The active elements below one object in the order of drawing, as a flat list that is made anew
// only when the objects have changed.
class UiTree {
 public:
  // True if it had to be made anew.
  bool Update(Object& root);
  // Changes whenever anything changes that can be seen.
  uint64_t GetLook() const;
  // Lets layout groups and fitters place and size their elements.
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

// Arranges everything below an element at once, for code that reads sizes in the same call.
void RebuildLayout(RectTransform& rect);

}  // namespace engine
