#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Label;
}

namespace ui {

class CellList;
class CharacterPreview;
struct Wardrobe;

// Pages through the levels of a piece of fashion that is crafted from others, each over the look of
// the class that is being dressed.
class VornPreviewFashion : public engine::Component {
 public:
  // Opens the preview. The wardrobe must stay until it closes.
  void Preview(int32_t itemId, const Wardrobe& wardrobe);
  void NextLevel() { PreviewItem(m_Current + 1); }
  void PrevLevel() { PreviewItem(m_Current - 1); }
  void Close() { GetObject().SetActive(false); }

  FIELDS(m_Title, m_Level, m_PrevButton, m_NextButton, m_Pages, m_Character)
  OPERATIONS(&VornPreviewFashion::NextLevel, &VornPreviewFashion::PrevLevel,
             &VornPreviewFashion::Close)

 private:
  void PreviewItem(int level);

  engine::Ref<engine::Label> m_Title;
  engine::Ref<engine::Label> m_Level;
  engine::Ref<engine::Object> m_PrevButton;
  engine::Ref<engine::Object> m_NextButton;
  engine::Ref<CellList> m_Pages;  // one toggle for each level
  engine::Ref<CharacterPreview> m_Character;
  const Wardrobe* m_Wardrobe = nullptr;
  std::vector<int32_t> m_Levels;  // The items, the first level first.
  int m_Current = 0;              // Which of them is shown.
};

}  // namespace ui
