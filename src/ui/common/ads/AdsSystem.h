#pragma once

#include <string>
#include <vector>

#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"

namespace ui {

// Where a picture advertisement can stand; also the place of its entry in the document.
ENUM(AdsPlacement, int32_t, FeatureBanner, LoadingScreen, SchoolPassBannerAds, CommunityHall);

struct AdsSource {
  std::string Place;  // the folder of the pictures
  std::vector<std::string> AdsSourceNames;
  float TimeChange = 0;  // seconds that each picture stays; 0: the first one stays
  FIELDS(Place, AdsSourceNames, TimeChange, AS("place", Place),
         AS("ads_source_names", AdsSourceNames), AS("time_change", TimeChange))
};

// The document that tells which pictures there are. Its keys are written as the members here or as
// the columns of tables.
struct AdsSystem {
  std::string AdsServerPath;
  std::vector<AdsSource> AdsSources;
  FIELDS(AdsServerPath, AdsSources, AS("ads_server_path", AdsServerPath),
         AS("ads_sources", AdsSources))

  // None where nothing is to be shown there.
  const AdsSource* Find(AdsPlacement placement) const;
  std::string AddressOf(const AdsSource& source, std::size_t picture) const;
};

}  // namespace ui
