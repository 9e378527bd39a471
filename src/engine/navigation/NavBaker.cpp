/*
 * Turns the floors and blocks of a NavGeometry into compressed layers for Detour's tile cache. The
 * constructor lays a grid of tiles over the bounds of the floors, and BakeTile handles one tile of
 * it. There, AddFloors fills a Field with pieces of floor, Connect links them, Recast takes away
 * the margin along edges, and AddBlock marks areas. Recast then splits the field into layers, and
 * Pack compresses each one. The order matters, since every step reads what the previous ones left
 * in the field.
 */
#include "engine/navigation/NavBaker.h"

#include <recastnavigation/DetourTileCacheBuilder.h>
#include <recastnavigation/Recast.h>

#include <algorithm>
#include <cstring>
#include <memory>
#include <stdexcept>

namespace engine {
namespace {

// Adding 0.5 rounds to the nearest whole cell. Plain truncation could lose a cell when the
// division ends just below a whole number.
constexpr int ClearCells = int(NavBaker::AgentHeight / NavBaker::CellHeight + 0.5f);
constexpr float MaxTiles = 1 << 14;
constexpr int StepCells = int(NavBaker::StepHeight / NavBaker::CellHeight + 0.5f);

// Run-length encoding as pairs of a count and a byte. Most cells of a tile are like their
// neighbours.
struct RunLengthCompressor : dtTileCacheCompressor {
  // The worst case is a run of 1 for every byte, which takes two bytes each.
  int maxCompressedSize(int size) override { return size * 2; }
  dtStatus compress(const unsigned char* bytes, int size, unsigned char* packed, int /*maxPacked*/,
                    int* packedSize) override {
    unsigned char* out = packed;
    // A count must fit into one byte, so longer runs are split: 300 equal bytes become the pairs
    // 255 and 45.
    for (int i = 0; i < size;) {
      const int start = i;
      while (i < size && i - start < 255 && bytes[i] == bytes[start]) ++i;
      *out++ = static_cast<unsigned char>(i - start);
      *out++ = bytes[start];
    }
    *packedSize = int(out - packed);
    return DT_SUCCESS;
  }
  dtStatus decompress(const unsigned char* packed, int packedSize, unsigned char* bytes,
                      int maxSize, int* size) override {
    *size = 0;
    for (int i = 0; i + 1 < packedSize; i += 2) {
      // Checked before writing, so that damaged data cannot write past the end of the buffer.
      if (*size + packed[i] > maxSize) return DT_FAILURE | DT_BUFFER_TOO_SMALL;
      std::memset(bytes + *size, packed[i + 1], packed[i]);
      *size += packed[i];
    }
    return DT_SUCCESS;
  }
};

// The cells of a tile with a border around it, because edges outside of the tile matter too.
struct Field : rcCompactHeightfield {
  // Recast works on plain pointers, so the vectors own the memory and the inherited pointers refer
  // to them. A copy would still point into the original.
  Field(const Vector3& corner, int borderCells) : Cells(Width(borderCells) * Width(borderCells)) {
    width = height = Width(borderCells);
    borderSize = borderCells;
    walkableHeight = ClearCells;
    walkableClimb = StepCells;
    cs = NavBaker::CellSize;
    ch = NavBaker::CellHeight;
    const float margin = borderSize * cs, size = width * cs;
    const Vector3 min = corner - Vector3(margin, 0, margin);
    // Heights are stored in 16 bits, so the field reaches 0xffff steps up from its lower corner.
    const Vector3 max = min + Vector3(size, 0xffff * ch, size);
    std::memcpy(bmin, &min, sizeof(bmin));
    std::memcpy(bmax, &max, sizeof(bmax));
    cells = Cells.data();
    Spans.reserve(Cells.size());
    Areas.reserve(Cells.size());
  }
  // Recast must not free the lists, because they belong to this object.
  ~Field() {
    cells = nullptr;
    spans = nullptr;
    areas = nullptr;
  }
  static int Width(int borderCells) { return NavBaker::TileCells + 2 * borderCells; }
  void Add(const rcCompactSpan& span, uint8_t area) {
    Spans.push_back(span);
    Areas.push_back(area);
    // Growing a vector can move its contents, so the pointers are renewed after every addition.
    spans = Spans.data();
    areas = Areas.data();
    spanCount = int(Spans.size());
  }

  std::vector<rcCompactCell> Cells;
  std::vector<rcCompactSpan> Spans;
  std::vector<uint8_t> Areas;
};

// Calls the function for each cell whose middle is covered by the patch, with the height of the
// patch there.
template <class Visit>
void ForEachCell(const Field& field, const NavPatch& patch, Visit visit) {
  const Vector3 &a = patch.SideA, &b = patch.SideB;
  // The area of the patch seen from above, with a sign for its orientation. Dividing by it below
  // makes both orientations work.
  const float turn = a.x * b.z - a.z * b.x;
  if (std::fabs(turn) < 1e-6f) return;  // a vertical patch is only a line when seen from above
  const float perTurn = 1 / turn;
  const Vector3 min = patch.GetBounds().Min(), max = patch.GetBounds().Max();
  if (max.x < field.bmin[0] || max.z < field.bmin[2]) return;
  if (min.x > field.bmax[0] || min.z > field.bmax[2]) return;
  const auto cellAt = [&](float place, float start) {
    // Limited to the field, as patches may reach beyond it. The result can equal the width, which
    // the loops then treat as empty.
    return int(Clamp((place - start) / field.cs, 0.0f, float(field.width)));
  };
  const int endX = std::min(cellAt(max.x, field.bmin[0]) + 1, field.width);
  const int endZ = std::min(cellAt(max.z, field.bmin[2]) + 1, field.height);
  for (int z = cellAt(min.z, field.bmin[2]); z < endZ; ++z) {
    const float wayZ = field.bmin[2] + (float(z) + 0.5f) * field.cs - patch.Corner.z;
    for (int x = cellAt(min.x, field.bmin[0]); x < endX; ++x) {
      const float wayX = field.bmin[0] + (float(x) + 0.5f) * field.cs - patch.Corner.x;
      // Solves for the shares of both sides that lead from the corner to the middle of the cell.
      // With sides (4, 0, 0) and (0, 0, 2), the turn is 8, and a cell at (1, 1) gets 0.25 and 0.5.
      // Inside, both are from 0 to 1.
      const float alongA = (wayX * b.z - wayZ * b.x) * perTurn;
      const float alongB = (wayZ * a.x - wayX * a.z) * perTurn;
      // Without some slack, rounding could leave a gap between two patches that share an edge.
      constexpr float slack = 1e-4f;
      if (std::min(alongA, alongB) < -slack || std::max(alongA, alongB) > 1 + slack) continue;
      visit(z * field.width + x, patch.Corner.y + a.y * alongA + b.y * alongB);
    }
  }
}

// Adds the floors that have enough space above them to the cells.
void AddFloors(Field& field, const std::vector<NavGeometry::Floor>& floors) {
  struct Sample {
    int Cell;
    uint16_t Height;
    uint8_t Area;
    bool operator<(const Sample& other) const {
      return Cell != other.Cell ? Cell < other.Cell : Height < other.Height;
    }
  };
  std::vector<Sample> samples;
  samples.reserve(field.Cells.size());
  for (const NavGeometry::Floor& floor : floors) {
    const std::size_t known = samples.size();
    ForEachCell(field, floor.Patch, [&](int cell, float height) {
      const float level = Clamp((height - field.bmin[1]) / field.ch + 0.5f, 0.0f, 65535.0f);
      // Areas are shifted by one, because 0 is Recast's area for ground that cannot be walked on.
      samples.push_back({cell, uint16_t(level), uint8_t(int(floor.Area) + 1)});
    });
    // ForEachCell visits cells in rising order and each one once, so the new samples are already
    // sorted and a merge is enough.
    std::inplace_merge(samples.begin(), samples.begin() + std::ptrdiff_t(known), samples.end());
  }

  for (std::size_t i = 0; i < samples.size(); ++i) {
    const bool isTop = i + 1 == samples.size() || samples[i + 1].Cell != samples[i].Cell;
    // The next sample in the same cell is the ceiling of this one. The room is limited to 0xff,
    // because a span has 8 bits for it. Of two floors at the same height, the one later in the
    // list remains, as the other has no room.
    const int room = isTop ? 0xff : std::min(samples[i + 1].Height - samples[i].Height, 0xff);
    if (room < ClearCells) continue;
    rcCompactCell& cell = field.cells[samples[i].Cell];
    // Works because the samples are sorted by cell, so the spans of a cell follow each other
    // without gaps.
    if (cell.count == 0) cell.index = unsigned(field.spanCount);
    ++cell.count;
    rcCompactSpan span{};
    span.y = static_cast<unsigned short>(samples[i].Height);
    span.h = unsigned(room);
    field.Add(span, samples[i].Area);
  }
}

// Connects each piece of floor with the neighbours that can be reached with a step. False if a
// piece has no neighbours.
bool Connect(Field& field) {
  bool isWhole = true;
  const auto findStep = [&](const rcCompactSpan& from, int x, int z) {
    // The edge of the field is not an edge of the floor, so it leaves isWhole alone.
    if (x < 0 || z < 0 || x >= field.width || z >= field.height) return RC_NOT_CONNECTED;
    const rcCompactCell& cell = field.cells[z * field.width + x];
    // A connection holds the position within the neighbouring cell in 6 bits, and the highest
    // value means none.
    for (unsigned i = 0; i < std::min<unsigned>(cell.count, RC_NOT_CONNECTED); ++i) {
      const rcCompactSpan& to = field.spans[cell.index + i];
      // The height that is free on both sides. From 10 with room 20 to 12 with room 30, it is 30 -
      // 12 = 18 cells.
      const int room = std::min(from.y + from.h, to.y + to.h) - std::max(from.y, to.y);
      if (room >= ClearCells && std::abs(to.y - from.y) <= StepCells) return int(i);
    }
    isWhole = false;
    return RC_NOT_CONNECTED;
  };
  for (int z = 0; z < field.height; ++z) {
    for (int x = 0; x < field.width; ++x) {
      const rcCompactCell& cell = field.cells[z * field.width + x];
      for (unsigned i = cell.index; i < cell.index + cell.count; ++i) {
        for (int way = 0; way < 4; ++way) {
          const int step =
              findStep(field.spans[i], x + rcGetDirOffsetX(way), z + rcGetDirOffsetY(way));
          rcSetCon(field.spans[i], way, step);
        }
      }
    }
  }
  return isWhole;
}

void AddBlock(Field& field, const NavGeometry::Block& block) {
  ForEachCell(field, block.Patch, [&](int index, float) {
    const rcCompactCell& cell = field.cells[index];
    for (unsigned i = cell.index; i < cell.index + cell.count; ++i) {
      const float height = field.bmin[1] + field.spans[i].y * field.ch;
      // Ground that is already closed stays closed, so a block cannot open the margin along a wall
      // again.
      if (height < block.Bottom || height > block.Top || field.areas[i] == RC_NULL_AREA) continue;
      field.areas[i] =
          block.Area == NavArea::NotWalkable ? RC_NULL_AREA : uint8_t(int(block.Area) + 1);
    }
  });
}

std::vector<uint8_t> Pack(const rcHeightfieldLayer& layer, int column, int row, int index) {
  dtTileCacheLayerHeader header{};
  header.magic = DT_TILECACHE_MAGIC;
  header.version = DT_TILECACHE_VERSION;
  header.tx = column;
  header.ty = row;
  header.tlayer = index;
  std::memcpy(header.bmin, layer.bmin, sizeof(header.bmin));
  std::memcpy(header.bmax, layer.bmax, sizeof(header.bmax));
  header.hmin = static_cast<unsigned short>(layer.hmin);
  header.hmax = static_cast<unsigned short>(layer.hmax);
  header.width = static_cast<unsigned char>(layer.width);
  header.height = static_cast<unsigned char>(layer.height);
  header.minx = static_cast<unsigned char>(layer.minx);
  header.maxx = static_cast<unsigned char>(layer.maxx);
  header.miny = static_cast<unsigned char>(layer.miny);
  header.maxy = static_cast<unsigned char>(layer.maxy);
  unsigned char* bytes = nullptr;
  int size = 0;
  // Detour allocates the bytes, hence the copy and dtFree below. On failure, the result is an
  // empty list.
  if (dtStatusFailed(dtBuildTileCacheLayer(&NavBaker::Compressor(), &header, layer.heights,
                                           layer.areas, layer.cons, &bytes, &size))) {
    return {};
  }
  std::vector<uint8_t> packed(bytes, bytes + size);
  dtFree(bytes);
  return packed;
}

}  // namespace

NavBaker::NavBaker(const NavGeometry& geometry) : m_Geometry(geometry) {
  if (geometry.Floors.empty()) return;
  Bounds bounds = geometry.Floors.front().Patch.GetBounds();
  for (const NavGeometry::Floor& floor : geometry.Floors) {
    bounds.Encapsulate(floor.Patch.GetBounds());
  }
  // Rounded down to a step of the grid, so that level ground keeps its exact height.
  const Vector3 min = bounds.Min(), size = bounds.Size();
  m_Origin = {min.x, std::floor(min.y / CellHeight) * CellHeight, min.z};
  // A partly covered tile counts as a whole one: 2.3 tiles become 3.
  const float columns = std::ceil(size.x / TileSize), rows = std::ceil(size.z / TileSize);
  // Written as a negation so that a size that is not a number is rejected too.
  if (!(columns * rows <= MaxTiles)) {
    throw std::runtime_error("this ground is too large for a navigation mesh");
  }
  m_Columns = int(columns);
  m_Rows = int(rows);
}

std::vector<std::vector<uint8_t>> NavBaker::BakeTile(int column, int row) const {
  const int keepAway = int(std::lround(m_Geometry.AgentRadius / CellSize));
  // Erosion also eats keepAway cells inwards from the edge of the field. The border is wider than
  // that, so the tile's own cells are not affected.
  const int border = keepAway + 3;
  Field field(m_Origin + Vector3(column * TileSize, 0, row * TileSize), border);
  rcContext context(false);

  AddFloors(field, m_Geometry.Floors);
  if (field.spanCount == 0) return {};
  // Connect must run in any case, as it sets the links that the layers need, so it stands first.
  // If every piece has all its neighbours, there is no edge to keep away from.
  if (!Connect(field) && keepAway > 0) rcErodeWalkableArea(&context, keepAway, field);
  // Blocks come after the erosion, so no margin is added around them here.
  for (const NavGeometry::Block& block : m_Geometry.Blocks) AddBlock(field, block);

  std::unique_ptr<rcHeightfieldLayerSet, decltype(&rcFreeHeightfieldLayerSet)> layers(
      rcAllocHeightfieldLayerSet(), &rcFreeHeightfieldLayerSet);
  std::vector<std::vector<uint8_t>> packed;
  // No layers are returned if Recast fails, as for a tile without floor.
  if (!rcBuildHeightfieldLayers(&context, field, border, ClearCells, *layers)) return packed;
  for (int i = 0; i < layers->nlayers; ++i) {
    packed.push_back(Pack(layers->layers[i], column, row, i));
  }
  return packed;
}

dtTileCacheCompressor& NavBaker::Compressor() {
  // One shared object is enough, because it has no state. The tiles must be unpacked with the same
  // encoding.
  static RunLengthCompressor compressor;
  return compressor;
}

}  // namespace engine
