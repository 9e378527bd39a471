#pragma once

#include <utility>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Object.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"

namespace ui {

class BridgeUI;

// A scrolling grid of item cells, any number of them, which only has those in sight. It stands
// beside a ScrollRect whose content is anchored "stretch-top" and has no layout, and beside a
// VornScrollRect.
class ItemGrid : public engine::Component {
 public:
  engine::Ref<engine::Object> CellTemplate;
  engine::Vector2 CellSize{84, 84};
  engine::Vector2 Spacing{8, 8};
  engine::Vector2 Padding{6, 6};
  // Fills the cell of a slot: when it comes into sight, and again at each Show. The cell keeps
  // nothing of another slot but its looks.
  engine::Callback<BridgeUI&, int> OnFill;

  // A cell for each of these slots, in this order. Only so many of the first are listed; the
  // panel keeps the others empty, whatever they hold.
  void Show(std::vector<int> slots, int listedCount);
  bool IsListed(int slot) const;
  // Does nothing for a slot out of sight.
  void Refresh(int slot);
  void ScrollToTop();
  // Marks the cell of one slot; -1 for none.
  void SetSelected(int slot);
  const std::vector<int>& Order() const { return m_Order; }
  // By slot; none for those out of sight.
  const std::vector<engine::Ref<BridgeUI>>& Cells() const { return m_Cells; }

  void OnLateUpdate() override { PlaceCells(); }

  FIELDS(CellTemplate, CellSize, Spacing, Padding)

 private:
  using Range = std::pair<int, int>;  // The first place, and the one behind the last.

  int Columns() const;
  Range InSight() const;
  void PlaceCells();
  void PlaceCell(int place);
  BridgeUI& TakeCell(int slot);
  void ReturnCell(int slot);

  std::vector<int> m_Order;   // the slot at each place
  std::vector<int> m_Places;  // the place of each slot, or -1
  int m_ListedCount = 0;
  std::vector<engine::Ref<BridgeUI>> m_Cells;
  std::vector<engine::Ref<BridgeUI>> m_Spare;
  Range m_InSight;
  int m_Columns = 0;
  int m_Selected = -1;
};

}  // namespace ui
