#include "data/catalogue/ManageMapObj.h"

#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"

namespace data::ManageMapObj {

REGISTER_RECORD(DataVector3);
REGISTER_RECORD(DataTrigger);
REGISTER_RECORD(DataObj);
REGISTER_RECORD(DataArea);
REGISTER_RECORD(DataUniqueItems);
REGISTER_RECORD(DataMap);

float DataVector3::Read(const std::string& text) {
  return engine::TryParseFloat(text).value_or(0);
}

std::string DataVector3::Write(float value) {
  return engine::Format("{0:#.###}", value);
}

}  // namespace data::ManageMapObj
