/*
 * Checks the square grid that sorts the map into cells, and the register of parties. Cells are
 * numbered column by column along x, so an id is the x index times the cells per side plus the z
 * index. Most of the expected ids below follow from that rule.
 */
#include "battle/world/grid/CellGrid.h"

#include <gtest/gtest.h>

#include <cmath>
#include <vector>

#include "battle/world/grid/Parties.h"

namespace battle {
namespace {

using Ids = std::vector<int32_t>;

TEST(CellGrid, PointsOutsideTheMapBelongToItsBorder) {
  CellGrid grid;
  EXPECT_EQ(grid.CellAt(1, 1), nullptr);
  grid.Build(95, 10);

  const struct {
    float X, Z;
    int32_t Cell;
  } cases[] = {{94.9F, 5, 72}, {-3, 200, 8}, {9.99F, 10, 1}, {1e30F, NAN, 72}};
  // A map of 95 with cells of 10 has 9 per side. The point 94.9, 5 would be in column 9, is held
  // to 8 and gives 8 * 9 + 0 = 72. NAN counts as index 0.
  for (const auto& [x, z, cell] : cases) EXPECT_EQ(grid.CellAt(x, z)->UID, cell) << x << ", " << z;
}

TEST(CellGrid, ACircleTakesTheCellsThatItTouches) {
  const struct {
    int32_t CellSize;
    float X, Z, Radius;
    Ids Cells;
  } cases[] = {
      {10, 15, 15, 4.9F, {5}},
      {10, 15, 15, 5, {1, 4, 5, 6, 9}},  // edges, but no corners
      {10, 15, 39, 2, {7}},              // must not continue in the next column
      {5, 7.5F, 7.5F, 2.9F, {9}},        // half of an odd number is rounded down
  };
  // With 4 cells per side, 15, 15 is cell 5. In the third case the circle reaches z = 41, and an
  // index of 4 would wrongly give cell 8.
  for (const auto& [cellSize, x, z, radius, expected] : cases) {
    CellGrid grid;
    grid.Build(40, cellSize);
    Ids cells;
    grid.ForCellsInCircle(x, z, radius,
                          [&](const VornMapCell& cell) { cells.push_back(cell.UID); });
    EXPECT_EQ(cells, expected) << x << ", " << z << " within " << radius;
  }
}

TEST(CellGrid, TheNeighboursOfACellEndAtTheEdge) {
  CellGrid grid;
  grid.Build(40, 10);
  Ids cells;
  grid.ForCellsAround(grid.CellById(7),
                      [&](const VornMapCell& cell) { cells.push_back(cell.UID); });
  // Cell 7 is column 1, row 3, the last row. Only rows 2 and 3 of columns 0 to 2 remain.
  EXPECT_EQ(cells, (Ids{2, 3, 6, 7, 10, 11}));
}

TEST(CellGrid, AThingIsInOneCellOfItsOwnKind) {
  CellGrid grid;
  grid.Build(40, 10);
  // Placing something that was not registered is refused.
  EXPECT_FALSE(grid.Place(GridKind::User, 7, 1, 1));
  for (GridKind kind : {GridKind::User, GridKind::Monster}) {
    grid.Register(kind, 7);
    grid.Place(kind, 7, 1, 1);
  }

  // Moves the user from cell 0 to cell 1, while the monster with the same number stays behind.
  grid.Place(GridKind::User, 7, 1, 11);
  EXPECT_EQ(grid.CellById(0).Ids(GridKind::User), Ids{});
  EXPECT_EQ(grid.CellById(1).Ids(GridKind::User), Ids{7});
  grid.Remove(GridKind::User, 7);
  EXPECT_EQ(grid.CellById(1).Ids(GridKind::User), Ids{});
  EXPECT_EQ(grid.CellById(0).Ids(GridKind::Monster), Ids{7});
}

TEST(Parties, WhoLeavesOrIsCleanedUpIsInNoParty) {
  Parties parties;
  parties.Set(5, {7, 8, 9}, {});
  parties.Add(6, 10);
  EXPECT_TRUE(parties.AreTogether(7, 7));
  EXPECT_FALSE(parties.AreTogether(7, 10));

  parties.KeepOnly(Ids{7, 8, 10});
  EXPECT_EQ(parties.MembersWith(7), (Ids{7, 8}));
  // Someone without a party is not even together with himself.
  EXPECT_FALSE(parties.AreTogether(9, 9));

  parties.Set(6, {}, Ids{10});
  EXPECT_EQ(parties.MembersWith(10), Ids{});
  // Party 6 has lost its last member and is gone, so only party 5 is left.
  EXPECT_EQ(parties.All().Count(), 1);
}

}  // namespace
}  // namespace battle
