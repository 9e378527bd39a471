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

// Shows the levels of a craftable piece of fashion, one per page, together with the look of the
// selected class.
class VornPreviewFashion : public engine::Component {
 public:
  // Opens the preview. Keeps a reference to the wardrobe until it closes.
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
  std::vector<int32_t> m_Levels;  // ids of the items, starting with the first level
  int m_Current = 0;              // index of the present level
};

}  // namespace ui
