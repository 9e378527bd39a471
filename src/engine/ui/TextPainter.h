#pragma once

#include "engine/text/TextLayout.h"
#include "engine/ui/GraphicMesh.h"

namespace engine {

// Adds a laid-out text, its box's upper left corner at the origin. Tags may give parts of it other
// colours than this one; its opacity counts for all.
void AddText(GraphicMesh& mesh, const TextLayout& layout, Vector2 origin, float pixelsPerUnit,
             const Color& color);

// The same letters in one colour, grown by so many pixels: what lies behind a text.
void AddTextShape(GraphicMesh& mesh, const TextLayout& layout, Vector2 origin, float pixelsPerUnit,
                  const Color& color, int growth);

}  // namespace engine
