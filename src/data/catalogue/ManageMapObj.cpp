/*
 * Registers the records of a map's layout and converts the coordinates between numbers and short
 * texts.
 */
#include "data/catalogue/ManageMapObj.h"

#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "framework/core/ZarnClassUtility.h"

namespace data::ManageMapObj {

REGISTER_RECORD(DataVector3);
REGISTER_RECORD(DataTrigger);
REGISTER_RECORD(DataObj);
REGISTER_RECORD(DataArea);
REGISTER_RECORD(DataUniqueItems);
REGISTER_RECORD(DataMap);

float DataVector3::Read(const std::string& text) {
  return framework::ZarnDatabaseUtility::ConvertFloatFromString(text);
}

std::string DataVector3::Write(float value) {
  // Each # drops a digit that is not needed, and the rest is rounded away: 2.0004 is stored as
  // "2".
  return engine::Format("{0:#.###}", value);
}

}  // namespace data::ManageMapObj
