#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/reflect/Fields.h"

namespace engine {

// A bundle and the names of the bundles that its content refers to.
struct BundleEntry {
  std::string Name;
  std::vector<std::string> Needs;
  FIELDS(Name, Needs)
};

// The list of all bundles:
//   <BundleManifest><Bundles><item Name="ui/shop" Needs="ui/common,fonts.hd"/></Bundles></...>
class BundleManifest : public Asset {
 public:
  // The direct and the indirect dependencies, without repetition.
  std::vector<std::string> AllDependencies(std::string_view bundle) const;
  // The names of the form "base.variant", in the order of the list.
  std::vector<std::string> AllWithVariant() const;

  std::vector<BundleEntry> Bundles;
  FIELDS(Bundles)
};

}  // namespace engine
