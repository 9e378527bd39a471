/*
 * Answers questions about the listed bundles: what a bundle needs, directly or through others, and
 * which names contain a dot.
 */
#include "engine/content/BundleManifest.h"

#include <algorithm>

#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_RECORD(BundleEntry);
REGISTER_CLASS(BundleManifest, "Engine.BundleManifest");

std::vector<std::string> BundleManifest::AllDependencies(std::string_view bundle) const {
  std::vector<std::string> all{std::string(bundle)};
  // The list grows while it is walked, so an index is used, which stays valid when the vector
  // reallocates. Each name is added once, so circles end: if a needs b, and b needs a and c, the
  // result for a is b, c.
  for (std::size_t i = 0; i < all.size(); ++i) {
    const auto entry = std::find_if(Bundles.begin(), Bundles.end(),
                                    [&](const BundleEntry& known) { return known.Name == all[i]; });
    // An unlisted name stays in the result, but adds nothing further.
    if (entry == Bundles.end()) continue;
    for (const std::string& needed : entry->Needs) {
      if (std::find(all.begin(), all.end(), needed) == all.end()) all.push_back(needed);
    }
  }
  all.erase(all.begin());
  return all;
}

std::vector<std::string> BundleManifest::AllWithVariant() const {
  std::vector<std::string> names;
  for (const BundleEntry& entry : Bundles) {
    if (entry.Name.find('.') != std::string::npos) names.push_back(entry.Name);
  }
  return names;
}

}  // namespace engine
