/*
 * Looks up the pictures and texts of an advertisement by its placement and builds their addresses.
 */
#include "ui/common/ads/AdsSystem.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"

namespace ui {

REGISTER_RECORD(AdsSource);
REGISTER_RECORD(AdsSystem);

std::string AdsSource::TextOf(std::size_t picture) const {
  return picture < TextKeys.size() ? data::LocalizeSystem::Get(TextKeys[picture], "") : "";
}

const AdsSource* AdsSystem::Find(AdsPlacement placement) const {
  const auto index = std::size_t(placement);
  // The pointer leads into AdsSources and is valid only while that list is unchanged. An entry
  // without pictures counts as none.
  return index < AdsSources.size() && !AdsSources[index].AdsSourceNames.empty() ? &AdsSources[index]
                                                                                : nullptr;
}

std::string AdsSystem::AddressOf(const AdsSource& source, std::size_t picture) const {
  // The caller must keep `picture` below the number of names, as it is not checked here.
  return AdsServerPath + "/" + source.Place + "/" + source.AdsSourceNames[picture];
}

}  // namespace ui
