#pragma once

#include <vector>

#include "engine/content/Asset.h"
#include "engine/core/Component.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {

// A cell of a looping scroller. Derived classes show the entry that they get.
class LoopingCell : public Component {
 public:
  virtual void ScrollCellContent(const Shared<Asset>& /*content*/) {}
};

// Shows a list of any length with a few cells that are reused. It always stops at a whole cell. The
// list can repeat endlessly.
class LoopingScroller : public Component {
 public:
  Ref<Object> CellTemplate;
  bool IsLooping = true;
  float Seconds = 0.35f;  // for moving by one cell
  std::vector<Shared<Asset>> Contents;

  // Shows the list again from its first entry.
  void Refill();
  // Scrolls by a number of cells. 1 shows the next one.
  void MoveBy(int cells);
  void Next() { MoveBy(1); }
  void Previous() { MoveBy(-1); }
  int Index() const;  // entry in the middle; -1 if the list is empty
  bool IsDragging() const { return m_Finger >= 0; }

  void OnCreate() override;
  void OnLateUpdate() override;
  void OnDisable() override;
  void OnDragBegin(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;

  FIELDS(CellTemplate, IsLooping, Seconds, Contents)
  OPERATIONS(&LoopingScroller::Next, &LoopingScroller::Previous)

 private:
  struct Cell {
    Ref<Object> Shown;
    int Place = 0;  // position in the endless list
  };
  float CellWidth() const;
  int Wrap(int place) const;
  float Limit(float place) const;
  void Release();
  void PlaceCells();

  std::vector<Cell> m_Cells;
  float m_Place = 0;  // scrolled distance, in cells
  float m_Target = 0;
  float m_DragStart = 0;
  int m_Finger = -1;  // finger that drags; -1: none
};

}  // namespace engine
