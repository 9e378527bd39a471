/*
 * Keeps the accounts in a map by user id and stores them as one JSON list. The constructor reads
 * the list, Of creates missing entries in memory, and nothing reaches the disk until Save is
 * called.
 */
#include "Profiles.h"

#include "engine/content/Json.h"
#include "engine/device/Files.h"
#include "engine/reflect/Describe.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace peer {

// Not by its short name, which is that of a design table.
REGISTER_CLASS(Profile::Item, "Peer.ProfileItem");
REGISTER_CLASS(Profile::Letter, "Peer.ProfileLetter");
REGISTER_CLASS(Profile::Report, "Peer.ProfileReport");
REGISTER_RECORD(Profile);

Profiles::Profiles(std::string file) : m_File(std::move(file)) {
  const auto text = m_File.empty() ? std::nullopt : engine::ReadWholeFile(m_File);
  std::vector<Profile> stored;
  if (text) engine::ReadJson(*text, stored);
  // If the list contains a user id twice, the later entry wins.
  for (const Profile& profile : stored) m_Profiles[profile.UserId] = profile;
}

Profile& Profiles::Of(int32_t userId) {
  constexpr int32_t ShortHair = 2301;
  constexpr int32_t Bob = 2304;
  // Finds or creates the entry in one lookup. The returned reference stays valid when other
  // accounts are added, because map nodes do not move.
  const auto [entry, isNew] = m_Profiles.try_emplace(userId);
  Profile& profile = entry->second;
  if (isNew) {
    const bool isBoy = userId % 2 != 0;
    profile.UserId = userId;
    profile.Name = "Student " + std::to_string(userId);
    profile.Gender = int32_t(isBoy ? net::CharacterGender::Male : net::CharacterGender::Female);
    profile.HairStyleId = isBoy ? ShortHair : Bob;
  }
  return profile;
}

// Rewrites the whole file with every profile, not just the changed one.
void Profiles::Save() const {
  if (m_File.empty()) return;
  std::vector<Profile> stored;
  for (const auto& [userId, profile] : m_Profiles) stored.push_back(profile);
  engine::ReplaceFile(m_File, engine::WriteJson(stored), engine::FileAccess::OwnerOnly);
}

}  // namespace peer
