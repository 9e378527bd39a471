/*
 * Checks that DataVector3 keeps a number as a short text and reads it back within half a
 * thousandth.
 */
#include <gtest/gtest.h>

#include "data/catalogue/ManageMapObj.h"

namespace data::ManageMapObj {
namespace {

TEST(MapLayout, NumbersAreKeptAsShortTextsToAThousandth) {
  // 1.23456 is rounded up to 1.235, and 0.0004 is rounded to zero, whose text is empty.
  const std::pair<float, const char*> cases[] = {
      {0.5F, ".5"}, {1.23456F, "1.235"}, {2, "2"},           {-0.25F, "-.25"},
      {0, ""},      {0.0004F, ""},       {1234.5F, "1234.5"}};
  for (const auto& [number, text] : cases) {
    DataVector3 vector;
    vector.SetY(number);
    EXPECT_EQ(vector.strY, text);
    EXPECT_NEAR(vector.y(), number, 0.0005);
  }
}

}  // namespace
}  // namespace data::ManageMapObj
