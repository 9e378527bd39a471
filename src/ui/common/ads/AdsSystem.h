#pragma once

#include <string>
#include <vector>

#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"

namespace ui {

// The places for advertisements. The value is also the index of the entry in the document.
ENUM(AdsPlacement, int32_t, FeatureBanner, LoadingScreen, SchoolPassBannerAds, CommunityHall);

struct AdsSource {
  std::string Place;  // folder of the pictures
  std::vector<std::string> AdsSourceNames;
  std::vector<std::string> TextKeys;  // a localized text for each picture; may be omitted
  float TimeChange = 0;               // seconds that each picture is shown; 0: only the first one
  FIELDS(Place, AdsSourceNames, TextKeys, TimeChange, AS("place", Place),
         AS("ads_source_names", AdsSourceNames), AS("text_keys", TextKeys),
         AS("time_change", TimeChange))

  std::string TextOf(std::size_t picture) const;
};

// The document that lists the advertisements. Its keys are either the names of these members or
// those of table columns.
struct AdsSystem {
  std::string AdsServerPath;
  std::vector<AdsSource> AdsSources;
  FIELDS(AdsServerPath, AdsSources, AS("ads_server_path", AdsServerPath),
         AS("ads_sources", AdsSources))

  // None if there is no advertisement for this place.
  const AdsSource* Find(AdsPlacement placement) const;
  std::string AddressOf(const AdsSource& source, std::size_t picture) const;
};

}  // namespace ui
