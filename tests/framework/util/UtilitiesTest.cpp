/*
 * Checks small helpers that share no state: a hash for lists of numbers, grid and scale
 * arithmetic, a list with an index, an event that waits for its operations, and the conversion of
 * text to enum values. Most checks compare a call with a value worked out by hand. The event test
 * depends on its order, because each Invoke and each Done changes what the next one may do.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/core/Application.h"
#include "framework/util/IntArrayComparer.h"
#include "framework/util/ListIndexer.h"
#include "framework/util/MathHelper.h"
#include "framework/util/OperationEvent.h"
#include "framework/util/TransformExtensions.h"
#include "net/protocol/ConvertToEnum.h"

namespace framework {
namespace {

using engine::Object;
using engine::Ref;
using engine::Vector2;

TEST(IntArrayComparerTest, IsTheHashOfAMapWhoseKeysAreLists) {
  // The hash starts at 17 and multiplies by 23 before adding each number: (17 * 23 + 1) * 23 + 2 =
  // 9018. The order of the numbers therefore matters.
  EXPECT_EQ(IntArrayComparer::GetHashCode({1, 2}), 9018);
  std::unordered_map<std::vector<int32_t>, int, IntArrayComparer, IntArrayComparer> prizes;
  prizes[{1, 2}] = 5;
  EXPECT_EQ((prizes[{1, 2}]), 5);
  EXPECT_FALSE(prizes.contains({2, 1}));
}

TEST(MathHelperTest, TheSpiralFillsItsSquare) {
  // The spiral starts with index 1 in the centre. Index 9 completes the square of 3 by 3, and 10
  // begins the next ring.
  const std::pair<int, Vector2> cells[] = {{0, {0, -1}}, {1, {0, 0}},  {2, {1, 0}},
                                           {3, {1, 1}},  {9, {1, -1}}, {10, {2, -1}}};
  for (const auto& [index, cell] : cells) {
    EXPECT_EQ(MathHelper::GetSpiralPositionByIndex(index), cell) << index;
  }
  std::set<std::pair<float, float>> seen;
  for (int i = 1; i <= 25; ++i) {
    const Vector2 cell = MathHelper::GetSpiralPositionByIndex(i);
    EXPECT_TRUE(std::abs(cell.x) <= 2 && std::abs(cell.y) <= 2);
    seen.insert({cell.x, cell.y});
  }
  // 25 different cells within a distance of 2 fill the 5 by 5 square, each exactly once.
  EXPECT_EQ(seen.size(), 25u);
  // The result is the whole quotient without its sign: 7 / 2 gives 3.
  EXPECT_EQ(MathHelper::GetDivideTime(-7, 2), 3);
  EXPECT_THROW(MathHelper::GetDivideTime(1, 0), std::invalid_argument);
}

TEST(TransformExtensionsTest, ScalesInTheWorldAndSortsByDistance) {
  engine::Application application;
  engine::Application::Scope scope(application);
  Ref<Object> a = Object::Create("A"), b = Object::Create("B", a), c = Object::Create("C", b);
  a->SetLocalScale({2, 4, 2});
  TransformExtensions::SetScale(*c, {1, 1, 1});
  // The parents scale by (2, 4, 2), so a world scale of 1 needs the inverse as local scale.
  EXPECT_EQ(c->LocalScale(), engine::Vector3(0.5f, 0.25f, 0.5f));
  EXPECT_EQ(TransformExtensions::GetPath(*c), "A/B/C");
  Ref<engine::Component> near = a->AddComponent<engine::Component>();
  Ref<engine::Component> far = b->AddComponent<engine::Component>();
  b->SetPosition({5, 0, 0});
  const DistanceComparer comparer{{1, 0, 0}};
  // Seen from (1, 0, 0), near is 1 away and far is 4. A null sorts before any component.
  EXPECT_EQ(comparer.Compare(near, far), -1);
  EXPECT_EQ(comparer.Compare(near, nullptr), 1);
  EXPECT_EQ(comparer.Compare(nullptr, nullptr), 0);
}

TEST(ListIndexerTest, KeepsListAndIndexInStep) {
  const engine::List<std::string> names{"a", "bb"};
  ListIndexer<std::size_t, std::string> byLength(names,
                                                 [](const std::string& n) { return n.size(); });
  byLength.Add("ccc");
  byLength[2] = "xx";
  // ListIndexer works on the same storage as names, although names is const here. Assigning by key
  // 2 replaces "bb" in its place.
  EXPECT_EQ(names[1] + names[2], "xxccc");
  EXPECT_THROW(byLength.Add("yyy"), std::invalid_argument);
  // The key 3 is already taken by "ccc". Add must throw before it touches the list, or list and
  // index would differ.
  EXPECT_EQ(names.Count(), 3);
  EXPECT_THROW(byLength[9], std::out_of_range);
}

TEST(OperationEventTest, GoesOnWhenAllHaveEnded) {
  std::string log;
  OperationEvent::Done late;
  OperationEvent event([&] { log += "all "; },
                       [&](OperationEvent::Done done) {
                         log += "pre ";
                         done();
                       });
  event.Invoke();
  EXPECT_EQ(log, "pre all ");
  // Keeps its Done instead of calling it, so the test decides when this operation ends.
  event.Add([&](OperationEvent::Done done) { late = done; });
  event.Add(
      [&](OperationEvent::Done done) {
        log += "first ";
        done();
      },
      true);
  event.Invoke();
  EXPECT_EQ(log, "pre all pre first ");
  late();
  EXPECT_EQ(log, "pre all pre first all ");
  EXPECT_THROW(late(), std::logic_error);

  // A second call arrives before all operations have ended. This happens if the connection breaks
  // during a logout.
  log.clear();
  event.Invoke();
  const OperationEvent::Done earlier = late;
  event.Invoke();
  earlier();
  // The earlier Done has completed the second round, so "all" is logged once for two calls. The
  // later Done is then one too many and throws.
  EXPECT_THROW(late(), std::logic_error);
  EXPECT_EQ(log, "pre first pre first all ");
  event.Invoke();
  event.Clear();
  // Clear also drops the round that was waiting, so its Done is no longer accepted.
  EXPECT_THROW(late(), std::logic_error);
}

TEST(ConvertToEnumTest, TakesNumbersAndExactNames) {
  using net::ConvertToEnum;
  using net::ItemGroupType;
  // A number is taken as it is, even 99, which is not checked against the known values. Names must
  // match in case, and an unknown one gives Empty.
  const std::pair<const char*, ItemGroupType> cases[] = {{"3", ItemGroupType::Fashion},
                                                         {"Fashion", ItemGroupType::Fashion},
                                                         {"fashion", ItemGroupType::Empty},
                                                         {"0", ItemGroupType::Empty},
                                                         {"99", ItemGroupType(99)}};
  for (const auto& [text, kind] : cases) EXPECT_EQ(ConvertToEnum::ToItemGroupType(text), kind);
  EXPECT_EQ(ConvertToEnum::ToObjectType(""), ObjectType::EmptyObject);
}

}  // namespace
}  // namespace framework
