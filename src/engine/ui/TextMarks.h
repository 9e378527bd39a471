#pragma once

#include "engine/ui/Graphic.h"

namespace engine {

class Label;

// The caret and the selection of a text field. Its object is a child of the label and covers it.
class TextMarks : public Graphic {
 public:
  TextMarks() { TakesTouches = false; }

  Ref<Label> Text;
  // In bytes of the visible text.
  uint32_t Begin = 0;
  uint32_t End = 0;
  uint32_t Caret = 0;
  float CaretShift = 0;
  bool ShowsCaret = false;

  void AddLook(Look& look) const override;

 protected:
  void Draw(GraphicMesh& mesh, const Rect& rect, float pixelsPerUnit) override;
};

}  // namespace engine
