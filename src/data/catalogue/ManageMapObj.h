#pragma once

#include <string>
#include <vector>

#include "engine/reflect/Fields.h"

// The records in which a map's layout is stored: areas, the objects in them, and their triggers.
namespace data::ManageMapObj {

// A vector whose numbers are written as short texts with at most three decimals: ".5", "-1.235",
// and "" for 0.
struct DataVector3 {
  std::string strX, strY, strZ;
  FIELDS(strX, strY, strZ)

  float x() const { return Read(strX); }
  float y() const { return Read(strY); }
  float z() const { return Read(strZ); }
  void SetX(float value) { strX = Write(value); }
  void SetY(float value) { strY = Write(value); }
  void SetZ(float value) { strZ = Write(value); }

 private:
  static float Read(const std::string& text);
  static std::string Write(float value);
};

struct DataTrigger {
  DataVector3 pos, rotate, scale, center, size;
  FIELDS(pos, rotate, scale, center, size)
};

struct DataObj {
  std::string nameAsset;
  DataVector3 pos, rotate, scale;
  std::vector<DataTrigger> sTrig;
  FIELDS(nameAsset, pos, rotate, scale, sTrig)
};

struct DataArea {
  std::string nameAsset;
  std::vector<DataObj> objs;
  FIELDS(nameAsset, objs)
};

struct DataUniqueItems {
  std::string uName;
  int32_t uniqueSameNameCount = 0;
  FIELDS(uName, uniqueSameNameCount)
};

struct DataMap {
  int32_t idMap = 0;
  int32_t areaCount = 0;
  int32_t objCount = 0;
  std::vector<std::string> uniqueItems;
  std::vector<DataArea> dataArea;
  FIELDS(idMap, areaCount, objCount, uniqueItems, dataArea)
};

}  // namespace data::ManageMapObj
