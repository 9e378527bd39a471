#pragma once

#include "engine/text/TextLayout.h"
#include "engine/ui/GraphicMesh.h"

namespace engine {

// Adds a text whose upper left corner is at the origin. Tags can change the colour of parts. The
// opacity of this colour applies to all parts.
void AddText(GraphicMesh& mesh, const TextLayout& layout, Vector2 origin, float pixelsPerUnit,
             const Color& color);

// Adds the letters in one colour and larger by some pixels, as an outline or shadow behind the
// text.
void AddTextShape(GraphicMesh& mesh, const TextLayout& layout, Vector2 origin, float pixelsPerUnit,
                  const Color& color, int growth);

}  // namespace engine
