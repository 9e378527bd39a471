#pragma once

#include <vector>

#include "ui/social/modes/VornMapSelectionCell.h"

namespace ui {

// The maps on the game-mode screen. It contains the maps of all modes, and shows those of one.
class MapList : public engine::Component {
 public:
  engine::Callback<int32_t> OnMapSelected;  // id of the mode-map row; 0 for the random map

  // Creates a cell for each map of the mode. The pictures are loaded later.
  void AddMapsOf(int32_t modeId);
  void Show(int32_t modeId, int32_t chosenModeMapId, bool offersRandom);
  engine::Shared<engine::Sprite> PictureOf(int32_t modeMapId) const;

  FIELDS(m_MapSelectionTemplate)

 private:
  struct Entry {
    int32_t ModeId = 0;
    engine::Ref<VornMapSelectionCell> Cell;
  };

  void Select(int32_t modeMapId) { OnMapSelected(modeMapId); }

  // Also used as the cell of the random map.
  engine::Ref<VornMapSelectionCell> m_MapSelectionTemplate;
  std::vector<Entry> m_Cells;
};

}  // namespace ui
