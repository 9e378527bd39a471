#pragma once

#include <vector>

#include "ui/social/modes/VornMapSelectionCell.h"

namespace ui {

// The maps of all modes on the game-mode screen, of which it shows those of one.
class MapList : public engine::Component {
 public:
  engine::Callback<int32_t> OnMapSelected;  // with the mode-map id; 0 is the random map

  // Makes a cell for each map of the mode; their pictures come later.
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

  engine::Ref<VornMapSelectionCell> m_MapSelectionTemplate;  // itself the random map
  std::vector<Entry> m_Cells;
};

}  // namespace ui
