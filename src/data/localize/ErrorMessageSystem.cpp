#include "data/localize/ErrorMessageSystem.h"

#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "data/tables/MapTables.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "framework/core/ZarnFramework.h"

namespace data {

REGISTER_CLASS(ErrorMessageSystem, "Zarn.Vorn.Localize.ErrorMessageSystem");

namespace {

// Searches the table each time, because it changes with the language, and errors are rare.
std::string TextOf(int32_t code) {
  const auto database = framework::ZarnFramework::GetSystem<DatabaseSystem>();
  const auto table = database ? database->GetMasterDataDict<ErrorCode>() : nullptr;
  if (table) {
    for (const auto& [id, row] : table) {
      if (row->ResponseCode == code) return row->LocalizeValue;
    }
  }
  return LocalizeSystem::Get("UNKNOWN_ERROR");
}

}  // namespace

std::string ErrorMessageSystem::Get(int32_t code) const {
  const std::string text = TextOf(code);
  if (!GameConfigModel::IsLoaded()) return text;
  switch (GameConfigModel::I().ErrorCodeDisplay) {
    case DisplayMode::Short:
      return text + engine::Format("({0})", code);
    case DisplayMode::Long:
      return text + engine::Format("\n(Error Code : {0})", code);
    default:
      return text;
  }
}

}  // namespace data
