/*
 * Checks a registry that keeps table objects under the full name of their class and gives them out
 * by type, along with the list of files that each table keeps. Tables are entered directly into
 * the dictionary, and SysRelease clears and removes them all.
 */
#include "data/masterdata/ZarnTableSystem.h"

#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "engine/core/Object.h"

namespace data {
namespace {

class RiddleTable : public ZarnBaseTable {
 public:
  void DataClear() override { ++Cleared; }
  int Cleared = 0;
};
class JokeTable : public RiddleTable {};

TEST(ZarnTableSystemTest, HandsOutTablesByClassUntilReleased) {
  engine::Application application;
  engine::Application::Scope scope(application);
  const auto system = engine::Object::Create("Services")->AddComponent<ZarnTableSystem>();
  system->Init();
  EXPECT_FALSE(system->GetTable<RiddleTable>());

  const auto riddles = engine::New<RiddleTable>();
  system->Tables.Set(framework::FullNameOf(typeid(RiddleTable)), riddles);
  // The name fits JokeTable but the object is only a RiddleTable, so asking for the derived class
  // must give null.
  system->Tables.Set(framework::FullNameOf(typeid(JokeTable)), riddles);
  EXPECT_EQ(system->GetTable<RiddleTable>(), riddles);
  EXPECT_FALSE(system->GetTable<JokeTable>());  // the file contains no valid table

  system->SysRelease();
  // The one object was entered under two names, so it is cleared once for each entry.
  EXPECT_EQ(riddles->Cleared, 2);
  EXPECT_TRUE(system->Tables.IsEmpty());
}

TEST(ZarnTableSystemTest, TablesKnowTheirFiles) {
  RiddleTable table;
  // Without a name the file is stored under the empty string. The third call therefore overwrites
  // the flag of the first, and two entries remain.
  table.FileAdd(false).FileAdd("More", false).FileAdd(true);
  ASSERT_EQ(table.Files().Count(), 2);
  EXPECT_TRUE(table.Files()[""]);
  EXPECT_FALSE(table.Files()["More"]);
}

}  // namespace
}  // namespace data
