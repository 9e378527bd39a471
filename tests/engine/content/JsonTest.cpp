/*
 * Checks that a described record survives the way through ReadJson and WriteJson, and that odd or
 * broken text has a fixed outcome. JsonRow gathers the kinds of value under test. Its numbers,
 * flag, name and enum start at values other than zero, so a test can tell a member that was left
 * alone from one that was reset. Read() serves texts that must be accepted, while the tests of odd
 * values and refused texts call ReadJson themselves.
 */
#include "engine/content/Json.h"

#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"

namespace engine {
namespace {

ENUM(Kind, int32_t, Active, Passive, Aura = 5);

struct JsonPart {
  std::string Code = "none";
  int Level = 1;
  FIELDS(AS("code", Code), AS("level", Level))
};

struct JsonRow {
  int Id = 7;
  int8_t Small = 7;
  uint64_t Big = 7;
  float Rate = 0.5f;
  bool IsOn = true;
  std::string Name = "old";
  Kind Sort = Kind::Passive;
  DateTime Date = DateTime::FromUnixSeconds(0);
  Vector2 Place;
  List<int> Numbers;
  List<List<float>> Ranges;
  Shared<JsonPart> Part;
  // Starts as an existing empty list, unlike Numbers, so that a null which is ignored can be told
  // from a null which is taken.
  List<Shared<JsonPart>> Parts = List<Shared<JsonPart>>::New();
  Dict<int, JsonPart> ByLevel;
  FIELDS(AS("id", Id), Small, Big, Rate, IsOn, Name, Sort, Date, Place, Numbers, Ranges, Part,
         Parts, ByLevel)
};

REGISTER_RECORD(JsonPart);
REGISTER_RECORD(JsonRow);

// A failed read is reported by EXPECT_TRUE and the row still returned; ASSERT_TRUE only works in
// functions that return void.
JsonRow Read(const std::string& text, const JsonOptions& options = {}) {
  JsonRow row;
  EXPECT_TRUE(ReadJson(text, row, options)) << text;
  return row;
}

TEST(JsonTest, NestedRecordsListsAndMapsComeBackAsTheyWereWritten) {
  // The members stand in the order of FIELDS, because WriteJson must give back exactly this text.
  // Big is the largest uint64_t, which a double cannot hold, and key 9 stands before key 2 to show
  // that the map is not sorted.
  const std::string text =
      R"({"id":-3,"Small":-128,"Big":18446744073709551615,"Rate":0.1,"IsOn":false,)"
      R"("Name":"a \"b\"\n\u0001\\ ก","Sort":5,"Date":"2021-02-03T04:05:06.007","Place":[1,-2.5],)"
      R"("Numbers":[1,2],"Ranges":[[1,2.5],[]],"Part":{"code":"x","level":2},)"
      R"("Parts":[null,{"code":"y","level":3}],"ByLevel":{"9":{"code":"z","level":4},)"
      R"("2":{"code":"none","level":1}}})";
  const JsonRow row = Read(text);
  EXPECT_EQ(row.ByLevel[9].Code, "z");
  EXPECT_EQ(WriteJson(row), text);
  EXPECT_EQ(WriteJson(List<Shared<JsonPart>>{nullptr}), "[null]");
  // A list that was never made is written as null, while the empty list within Ranges stays [].
  EXPECT_EQ(WriteJson(List<int>()), "null");
}

TEST(JsonTest, AnInvalidValueDoesNotAffectTheOthers) {
  struct Case {
    std::string Member;
    std::function<bool(const JsonRow&)> IsRight;
  };
  // A number that does not fit becomes zero: 200 is too large for int8_t, so Small is 0, neither
  // the default 7 nor a wrapped -56. Id stays 7 if an object stands in place of its number or if
  // the name differs in case.
  const Case cases[] = {
      {R"("id":"12")", [](const JsonRow& row) { return row.Id == 12; }},
      {R"("id":"x")", [](const JsonRow& row) { return row.Id == 0; }},
      {R"("id":3.0)", [](const JsonRow& row) { return row.Id == 3; }},
      {R"("id":3.5)", [](const JsonRow& row) { return row.Id == 0; }},
      {R"("id":99999999999)", [](const JsonRow& row) { return row.Id == 0; }},
      {R"("Id":3)", [](const JsonRow& row) { return row.Id == 7; }},
      {R"("Rate":1e300)", [](const JsonRow& row) { return row.Rate == 0; }},
      {R"("id":{"id":[1,{}]})", [](const JsonRow& row) { return row.Id == 7; }},
      {R"("Small":200)", [](const JsonRow& row) { return row.Small == 0; }},
      {R"("Rate":"1.5")", [](const JsonRow& row) { return row.Rate == 1.5f; }},
      {R"("IsOn":0)", [](const JsonRow& row) { return !row.IsOn; }},
      {R"("IsOn":"1")", [](const JsonRow& row) { return row.IsOn; }},
      {R"("IsOn":"True")", [](const JsonRow& row) { return row.IsOn; }},
      {R"("IsOn":"no")", [](const JsonRow& row) { return !row.IsOn; }},
      {R"("Name":12.50)", [](const JsonRow& row) { return row.Name == "12.50"; }},
      {R"("Sort":"Aura")", [](const JsonRow& row) { return row.Sort == Kind::Aura; }},
      {R"("Sort":"aura")", [](const JsonRow& row) { return row.Sort == Kind::Active; }},
      {R"("Sort":"5")", [](const JsonRow& row) { return row.Sort == Kind::Active; }},
      {R"("Sort":77)", [](const JsonRow& row) { return row.Sort == Kind(77); }},
      {R"("Date":"2021-02-03 04:05:06")", [](const JsonRow& row) { return row.Date.Hour() == 4; }},
      {R"("Date":"soon")", [](const JsonRow& row) { return row.Date == DateTime(); }},
      {R"("Numbers":{})", [](const JsonRow& row) { return row.Numbers == nullptr; }},
      {R"("Numbers":["4",null,[]])", [](const JsonRow& row) { return row.Numbers[0] == 4; }},
      {R"("Parts":null)", [](const JsonRow& row) { return row.Parts == nullptr; }},
      {R"("Part":[])", [](const JsonRow& row) { return row.Part == nullptr; }},
      {R"("Place":[1,2,3,4])", [](const JsonRow& row) { return row.Place == Vector2(1, 2); }},
      {R"("Unknown":[{"id":5}])", [](const JsonRow& row) { return row.Id == 7; }},
  };
  for (const Case& odd : cases) {
    List<JsonRow> rows;
    // The first case reads [{"id":"12","Big":5},{"id":8}]. Big and the second row show that
    // reading goes on at the right place after the odd value.
    ASSERT_TRUE(ReadJson("[{" + odd.Member + ",\"Big\":5},{\"id\":8}]", rows)) << odd.Member;
    EXPECT_TRUE(odd.IsRight(rows[0])) << odd.Member;
    EXPECT_EQ(rows[0].Big, 5u) << odd.Member;
    EXPECT_EQ(rows[1].Id, 8) << odd.Member;
  }
}

TEST(JsonTest, ZeroAndNoneLeaveTheDefaultWhenAsked) {
  const std::string text =
      R"({"id":0,"Rate":0.0,"IsOn":false,"Name":null,"Parts":null,"Small":"0"})";
  const JsonRow kept = Read(text, {.KeepsDefaults = true});
  EXPECT_EQ(kept.Id, 7);
  EXPECT_EQ(kept.Rate, 0.5f);
  EXPECT_TRUE(kept.IsOn);
  EXPECT_EQ(kept.Name, "old");
  EXPECT_TRUE(kept.Parts);
  // A zero in quotes does not count as zero here, so it replaces the 7 despite KeepsDefaults.
  EXPECT_EQ(kept.Small, 0);
  const JsonRow taken = Read(text);
  EXPECT_EQ(taken.Id, 0);
  EXPECT_FALSE(taken.IsOn);
  EXPECT_EQ(taken.Name, "");
}

TEST(JsonTest, WhatIsNoJsonIsRefused) {
  Application application;
  Application::Scope scope(application);
  Local<Log>().PrintsToConsole = false;
  // The last text opens 100000 lists, so the reader has to give up on deep nesting before it
  // exhausts the stack.
  for (const std::string& text :
       {std::string(), std::string("{\"id\":1"), std::string("{} x"), std::string(100000, '[')}) {
    JsonRow row;
    EXPECT_FALSE(ReadJson(text, row)) << text.substr(0, 10);
  }
}

}  // namespace
}  // namespace engine
