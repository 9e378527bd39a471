#pragma once

#include <cstdint>

namespace bench {

// What the program has sent to the graphics device so far.
struct DrawingCount {
  int64_t Calls = 0;
  int64_t Bytes = 0;  // of triangles, matrices and pictures
};
DrawingCount CountDrawing();

}  // namespace bench
