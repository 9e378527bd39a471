#pragma once

#include <utility>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Object.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"

namespace ui {

class BridgeUI;

// A scrolling grid with any number of item cells. It only creates the visible ones. Add it to the
// object of a VornScrollRect and a ScrollRect whose content is anchored "stretch-top" and has no
// layout.
class ItemGrid : public engine::Component {
 public:
  engine::Ref<engine::Object> CellTemplate;
  engine::Vector2 CellSize{84, 84};
  engine::Vector2 Spacing{8, 8};
  engine::Vector2 Padding{6, 6};
  // Fills the cell of a slot. Called when the cell becomes visible, and again by each Show. Cells
  // are reused, so everything must be set.
  engine::Callback<BridgeUI&, int> OnFill;

  // Shows cells for these slots, in this order. Only the first `listedCount` may contain items. The
  // panel keeps the others empty.
  void Show(std::vector<int> slots, int listedCount);
  bool IsListed(int slot) const;
  // Ignored if the slot is not visible.
  void Refresh(int slot);
  void ScrollToTop();
  // Marks the cell of a slot; -1 for none.
  void SetSelected(int slot);
  const std::vector<int>& Order() const { return m_Order; }
  // By slot. Cells that are not visible are none.
  const std::vector<engine::Ref<BridgeUI>>& Cells() const { return m_Cells; }

  void OnLateUpdate() override { PlaceCells(); }

  FIELDS(CellTemplate, CellSize, Spacing, Padding)

 private:
  using Range = std::pair<int, int>;  // first position, and the one after the last

  int Columns() const;
  Range InSight() const;
  void PlaceCells();
  void PlaceCell(int place);
  BridgeUI& TakeCell(int slot);
  void ReturnCell(int slot);

  std::vector<int> m_Order;   // slot at each position
  std::vector<int> m_Places;  // position of each slot, or -1
  int m_ListedCount = 0;
  std::vector<engine::Ref<BridgeUI>> m_Cells;
  std::vector<engine::Ref<BridgeUI>> m_Spare;
  Range m_InSight;
  int m_Columns = 0;
  int m_Selected = -1;
};

}  // namespace ui
