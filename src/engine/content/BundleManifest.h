#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/reflect/Fields.h"

namespace engine {

// One bundle and those whose content its own refers to.
struct BundleEntry {
  std::string Name;
  std::vector<std::string> Needs;
  FIELDS(Name, Needs)
};

// The list of all bundles:
//   <BundleManifest><Bundles><item Name="ui/shop" Needs="ui/common,fonts.hd"/></Bundles></...>
class BundleManifest : public Asset {
 public:
  // Direct and indirect ones, each once, in the order in which they are met.
  std::vector<std::string> AllDependencies(std::string_view bundle) const;
  // Names of the form "base.variant", in order.
  std::vector<std::string> AllWithVariant() const;

  std::vector<BundleEntry> Bundles;
  FIELDS(Bundles)
};

}  // namespace engine
