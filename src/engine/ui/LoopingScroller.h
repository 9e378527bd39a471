#pragma once

#include <vector>

#include "engine/content/Asset.h"
#include "engine/core/Component.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {

// One place of a looping scroller: derive from it to show what it is given.
class LoopingCell : public Component {
 public:
  virtual void ScrollCellContent(const Shared<Asset>& /*content*/) {}
};

// A row of any length, shown with a few cells that are used again and again. It stops at whole
// cells, and may begin anew behind the last one.
class LoopingScroller : public Component {
 public:
  Ref<Object> CellTemplate;
  bool IsLooping = true;
  float Seconds = 0.35f;  // that a cell takes to come
  std::vector<Shared<Asset>> Contents;

  // Shows the contents from the first one on.
  void Refill();
  // Moves the row by so many cells: 1 brings the next one.
  void MoveBy(int cells);
  void Next() { MoveBy(1); }
  void Previous() { MoveBy(-1); }
  int Index() const;  // The entry in the middle; -1 without any.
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
    int Place = 0;  // in the endless row
  };
  float CellWidth() const;
  int Wrap(int place) const;
  float Limit(float place) const;
  void Release();
  void PlaceCells();

  std::vector<Cell> m_Cells;
  float m_Place = 0;  // How far the row has scrolled, in cells.
  float m_Target = 0;
  float m_DragStart = 0;
  int m_Finger = -1;  // that drags
};

}  // namespace engine
