#pragma once

namespace engine {
class Camera;
}

namespace presentation {

// For a scene that is framed for 16:9. A narrower display sees more above and below, not less at
// the sides.
void KeepWidth(engine::Camera& camera);

}  // namespace presentation
