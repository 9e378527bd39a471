#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <regex>

#include "engine/audio/AudioClip.h"
#include "engine/device/Files.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

// Returns the loudest value in decibels. 0 is the maximum of a sound file.
double PeakOf(std::span<const int16_t> values) {
  int peak = 1;
  for (const int16_t value : values) peak = std::max(peak, std::abs(int(value)));
  return 20 * std::log10(peak / 32767.0);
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
    std::vector<int16_t> values(frames * clip->Channels());
    clip->Open()->Read(values.data(), frames);
    EXPECT_GT(PeakOf(values), -20);
    EXPECT_LT(PeakOf(values), -0.1);
    if (isMusic) continue;
    const std::size_t perSecond = clip->Rate() * clip->Channels();
    EXPECT_GT(PeakOf(std::span(values).first(perSecond / 15)), -35);
    EXPECT_LT(PeakOf(std::span(values).last(values.size() / 20)), -30);
  }
}

TEST(Sounds, EverySkillOnAButtonHasOne) {
  const std::regex sound("Sfx=\"([^\"]+)\"");
  for (const auto& skill :
       nlohmann::json::parse(ReadWholeFile("content/MasterData/Skill.json").value())) {
    if (!skill.contains("sequence") || skill["sequence"] > 100) continue;
    const std::string asset =
        ReadWholeFile("content/" + skill["asset_path"].get<std::string>() + ".xml").value();
    std::sregex_iterator next(asset.begin(), asset.end(), sound), end;
    EXPECT_TRUE(next != end) << skill["name"];
    for (; next != end; ++next)
      EXPECT_TRUE(fs::exists("content/" + next->str(1) + ".wav")) << next->str(1);
  }
}

}  // namespace
}  // namespace engine
