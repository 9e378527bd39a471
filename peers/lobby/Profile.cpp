/*
 * Creates accounts and brings stored ones up to date. NewProfile sets the defaults and hands over
 * to Complete, which also accepts older profiles and can run repeatedly on the same one. Complete
 * gives out uniforms, builds one loadout per class from them and lets ChooseHair add the hair.
 * Item ids come from a counter in the profile, so the counter has to be right before anything is
 * given.
 */
#include "Profile.h"

#include "../Clock.h"
#include "Belongings.h"
#include "Tables.h"
#include "data/config/GameConfigModel.h"
#include "data/tables/ItemTables.h"
#include "engine/reflect/Describe.h"
#include "net/protocol/appearance/ClassType.h"

namespace peer {
namespace {

constexpr int32_t ShortHair = 2301;
constexpr int32_t Bob = 2304;

// Returns 0 for an empty list, so that the first id given afterwards is above 0.
int32_t LastIdOf(const auto& owned) {
  int32_t last = 0;
  for (const auto& each : owned) last = std::max(last, each.Id);
  return last;
}

}  // namespace

bool Profile::IsVip() const {
  return VipUntil > Clock::Now();
}

// The full names are used because design tables have the same short names.
REGISTER_CLASS(Profile::Item, "Peer.ProfileItem");
REGISTER_CLASS(Profile::Loadout, "Peer.ProfileLoadout");
REGISTER_CLASS(Profile::Letter, "Peer.ProfileLetter");
REGISTER_CLASS(Profile::Calendar, "Peer.ProfileCalendar");
REGISTER_CLASS(Profile::SeasonPass, "Peer.ProfileSeasonPass");
REGISTER_CLASS(Profile::Skill, "Peer.ProfileSkill");
REGISTER_CLASS(Profile::Booster, "Peer.ProfileBoost");
REGISTER_CLASS(Profile::Report, "Peer.ProfileReport");
REGISTER_RECORD(Profile);

Profile NewProfile(int32_t userId) {
  // Odd user ids become boys with short hair, even ones girls with a bob.
  const bool isBoy = userId % 2 != 0;
  Profile profile;
  profile.UserId = userId;
  profile.Name = "Student " + std::to_string(userId);
  profile.Gender = int32_t(isBoy ? net::CharacterGender::Male : net::CharacterGender::Female);
  profile.HairStyleId = isBoy ? ShortHair : Bob;
  Complete(profile);
  return profile;
}

void ChooseHair(Profile& profile, int32_t styleId, int32_t colorId) {
  // Players can choose again until they are in the hall, but they keep only the last choice.
  std::erase_if(profile.Items, [&](const Profile::Item& owned) {
    // This has to run before the new choice is stored, because the old item is found by the old
    // style and colour. For a new account, nothing matches.
    return owned.ObjectType == "Equipment" && owned.ItemId == profile.HairStyleId &&
           owned.ColorId == profile.HairColorId;
  });
  profile.HairStyleId = styleId;
  profile.HairColorId = colorId;
  Profile::Item hair = Goods("Equipment", styleId);
  hair.ColorId = colorId;
  const int32_t uid = Give(profile, hair)[0]->Id;
  for (Profile::Loadout& loadout : profile.Loadouts) {
    std::erase_if(loadout.SkinUids, [&](int32_t worn) {
      // Removes the previous hair from the loadout. Its item may already have been erased above,
      // so ids without an item or without a table row are removed too. The uniform stays.
      const Profile::Item* skin = FindThing(profile, worn);
      const auto row = skin ? FindRow<data::Equipment>(skin->ItemId) : nullptr;
      return !row || row->SubType == net::EquipmentSubType::UpperHead;
    });
    loadout.SkinUids.push_back(uid);
  }
}

void Complete(Profile& profile) {
  const bool hasSeenSchool = profile.OnboardingIndex > 0;
  // Runs once per profile. An old profile with index 1 jumps to the end of the tour, while a new
  // one with index 0 is only marked and goes through the tour.
  if (!std::exchange(profile.KnowsTour, true) && hasSeenSchool) {
    profile.OnboardingIndex = std::max(1, data::GameConfigModel::I().OnboardingCompleteStep);
  }
  // Goods in letters used to have an end date.
  for (Profile::Letter& letter : profile.Letters) {
    if (!letter.Gifts.empty()) letter.ExpireDate = 0;
  }
  // Phones know new items by their ids alone, whichever account they belong to.
  constexpr int32_t IdsOfAnAccount = 100'000, MostAccounts = 20'000;
  // Each account starts in its own block: user 7 at 700,000. User 20,007 shares that block,
  // because the remainder keeps the largest start, 1,999,900,000, within 32 bits. The maximum
  // prevents the counter from moving back.
  profile.LastItemId = std::max(profile.LastItemId, profile.UserId % MostAccounts * IdsOfAnAccount);
  // Existing loadouts show that the steps below have already run. Running them again would give
  // the uniforms a second time.
  if (!profile.Loadouts.empty()) {
    if (profile.Day == 0) profile.Day = int32_t(Clock::Today());
    return;
  }
  // Items that are already there keep their ids, so the counter must pass them before Give adds
  // more.
  profile.LastItemId = std::max(profile.LastItemId, LastIdOf(profile.Items));
  profile.LastLetterId = LastIdOf(profile.Letters);
  profile.ClassId = int32_t(net::ClassType::Freshman);
  for (const auto& row : RowsOf<data::Equipment>()) {
    const bool isUniform = row->Type == net::EquipmentType::Skin && row->CharacterClassId != 0;
    // The loadouts built so far are searched, so each class gets the first uniform that the table
    // lists for it.
    const bool isDressed =
        std::ranges::count(profile.Loadouts, row->CharacterClassId, &Profile::Loadout::ClassId) > 0;
    if (!isUniform || isDressed) continue;
    const int32_t uid = Give(profile, "Equipment", row->Id)[0]->Id;
    profile.Loadouts.push_back({.ClassId = row->CharacterClassId, .SkinUids = {uid}});
  }
  // A stored style that the table no longer has is replaced by short hair. This comes after the
  // loop, because ChooseHair can only dress loadouts that exist.
  const bool isKnown = bool(FindRow<data::Equipment>(profile.HairStyleId));
  ChooseHair(profile, isKnown ? profile.HairStyleId : ShortHair, profile.HairColorId);
}

}  // namespace peer
