/*
 * Measures the sound files themselves, and follows the names of sounds from the tables through the
 * XML assets to the files. PeakOf does the measuring, while Rows and TextOf read their sources
 * from disk without starting the game. The paths are relative, so the tests have to run in the
 * folder that holds content.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <regex>

#include "engine/audio/AudioClip.h"
#include "engine/device/Files.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

// Returns the loudest value in decibels. 0 is the maximum of a sound file.
double PeakOf(std::span<const int16_t> values) {
  // Starting at 1 keeps zero out of the logarithm. Pure silence gives about -90 dB.
  int peak = 1;
  // The value is widened first, since -32768 has no positive counterpart in 16 bits.
  for (const int16_t value : values) peak = std::max(peak, std::abs(int(value)));
  return 20 * std::log10(peak / 32767.0);
}

nlohmann::json Rows(const std::string& table) {
  return nlohmann::json::parse(ReadWholeFile("content/MasterData/" + table + ".json").value());
}

std::string TextOf(const std::string& asset) {
  return ReadWholeFile("content/" + asset + ".xml").value();
}

TEST(Sounds, AreAudibleUnclippedAndNeitherLateNorCutOff) {
  for (const auto& file : fs::recursive_directory_iterator("content/Sound")) {
    const bool isMusic = file.path().extension() == ".ogg";
    if (!isMusic && file.path().extension() != ".wav") continue;
    SCOPED_TRACE(file.path());
    const std::string bytes = ReadWholeFile(file.path()).value();
    const auto clip = isMusic ? AudioClip::FromVorbis(bytes) : AudioClip::FromWave(bytes);
    ASSERT_TRUE(clip);
    const int frames = int(clip->Length() * float(clip->Rate()));
    // A frame holds one value for each channel.
    std::vector<int16_t> values(frames * clip->Channels());
    clip->Open()->Read(values.data(), frames);
    // As sample values, the two limits are about 3277 and 32392.
    EXPECT_GT(PeakOf(values), -20);
    EXPECT_LT(PeakOf(values), -0.1);
    if (isMusic) continue;
    const std::size_t perSecond = clip->Rate() * clip->Channels();
    // The first fifteenth of a second must already be audible, which is 5880 values for 44100 Hz
    // in stereo. The last twentieth of the clip must have faded below -30 dB.
    EXPECT_GT(PeakOf(std::span(values).first(perSecond / 15)), -35);
    EXPECT_LT(PeakOf(std::span(values).last(values.size() / 20)), -30);
  }
}

TEST(Sounds, EverySkillOnAButtonHasOne) {
  const std::regex sound("Sfx=\"([^\"]+)\"");
  for (const auto& skill : Rows("Skill")) {
    if (!skill.contains("sequence") || skill["sequence"] > 100) continue;
    const std::string asset = TextOf(skill["asset_path"]);
    std::sregex_iterator next(asset.begin(), asset.end(), sound), end;
    // One sound is enough, but each one that is named has to exist. The names have no ending, so
    // .wav is added.
    EXPECT_TRUE(next != end) << skill["name"];
    for (; next != end; ++next)
      EXPECT_TRUE(fs::exists("content/" + next->str(1) + ".wav")) << next->str(1);
  }
}

TEST(Sounds, WhatIsPutOnOrUsedInAMatchHasOne) {
  const std::regex sound("ItemSound=\"([^\"]+)\"");
  for (const char* table : {"Equipment", "Item"}) {
    for (const auto& row : Rows(table)) {
      const std::string path = row.value("asset_path", "");
      const bool isWorn = path.starts_with("ScriptableObject/Weapon/") ||
                          path.starts_with("ScriptableObject/Equipment/") ||
                          path.starts_with("ScriptableObject/Relic/");
      // Food has the sound of eating.
      const bool isUsed = row.value("type", "") == "Usable" && row["sub_type"] != "Food";
      if (!isWorn && !isUsed) continue;
      const std::string asset = TextOf(path);
      std::smatch found;
      ASSERT_TRUE(std::regex_search(asset, found, sound)) << path;
      EXPECT_TRUE(fs::exists("content/" + found.str(1) + ".wav")) << path;
    }
  }
}

// Auras renew their statuses all the time, and speed plates lie side by side.
TEST(Sounds, WhatIsGivenAgainAndAgainHasNone) {
  std::map<int, nlohmann::json> effects;
  for (const auto& row : Rows("Effect")) effects[row["id"]] = row;
  int count = 0;
  for (const auto& skill : Rows("Skill")) {
    const bool isRenewed =
        TextOf(skill["asset_path"]).find("Reset=\"true\"") != std::string::npos ||
        skill.value("code", "") == "AFX_IncreaseMSPD";
    if (!isRenewed) continue;
    // Looks at the first level of the skill only. The effect's group names the asset, so a group
    // "Slow" would lead to "StatusSlow".
    for (const auto& given : skill["skill_levels"][0]["skill_effects"]) {
      const std::string group = effects[given["effect_id"]]["group"];
      EXPECT_EQ(TextOf("ScriptableObject/StatusEffect/Status" + group).find("StatusSFX"),
                std::string::npos)
          << skill["name"];
      ++count;
    }
  }
  // Without this, the test would pass if no skill were recognized as renewed.
  EXPECT_GE(count, 2);
}

}  // namespace
}  // namespace engine
