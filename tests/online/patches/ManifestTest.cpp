/*
 * Tests how the patcher keeps its list of files: reading and writing it, merging an offer of the
 * host, and refusing an offer with unusable entries. Offer and File build the host's XML, with
 * defaults that make entries of the same name equal, so a test states only what differs. The last
 * test covers the display of sizes and the names of platforms.
 */
#include <gtest/gtest.h>

#include "engine/text/Format.h"
#include "online/patches/ClientManifest.h"
#include "online/patches/ZarnPatcherPlatform.h"
#include "online/patches/ZarnPatcherSize.h"

namespace online {
namespace {

std::string Offer(const std::string& files) {
  return "<Patch Project='School' Action='1' Version='7' AppVersion='3'>" + files + "</Patch>";
}

std::string File(const std::string& path, const std::string& name, const std::string& state,
                 int version = 1, int byte = 10, uint32_t crc = 4294967295) {
  return engine::Format(
      "<File Path='{0}' Name='{1}' Version='{2}' Byte='{3}' Crc='{4}' State='{5}'/>", path, name,
      version, byte, crc, state);
}

TEST(ManifestTest, CanBeReadAgainAfterWriting) {
  // The text must come back character for character, including an escaped ampersand, a Thai name,
  // an empty path and a size above 32 bits.
  const std::string xml =
      "<?xml version=\"1.0\" encoding=\"utf-8\"?><!--Client Version 1 by Framework-->"
      "<Patch ToolVersion=\"1\" Project=\"A &amp; B\" Version=\"7\" Count=\"2\" Valid=\"false\">"
      "<File Path=\"\" Name=\"โรงเรียน\" Version=\"4294967295\" Byte=\"30000000000\" "
      "Crc=\"4294967295\" Valid=\"true\"/>"
      "<File Path=\"ui/hall\" Name=\"shop\" Version=\"2\" Byte=\"0\" Crc=\"0\" Valid=\"false\"/>"
      "</Patch>";
  EXPECT_EQ(ClientManifest::Read(xml).Write(), xml);
}

TEST(ManifestTest, MergesWhatTheHostOffers) {
  ClientManifest client;
  client.Merge(ServerManifest::Read(
      Offer(File("", "same", "Basic") + File("a", "changed", "Basic") + File("a", "old", "Basic") +
            File("", "dropped", "Basic") + File("", "late", "Basic"))));
  // As if all but one had been downloaded.
  for (PatchFile& file : client.Files) file.Valid = file.Name != "late";

  // "same" stays valid because nothing about its data changed, while "changed" has a new size and
  // checksum. "dropped" goes because it is no longer listed, and "odd" is left out for its
  // lower-case state. Paths are tidied: "a/" meets "a", and "/b//c" becomes "b/c".
  client.Merge(ServerManifest::Read(
      Offer(File("", "same", "Update") + File("a/", "changed", "Update", 1, 20, 5) +
            File("a", "old", "Delete") + File("/b//c", "new", "Basic", 1, 300) +
            File("", "late", "Basic") + File("", "odd", "basic") + File("x", "gone", "Delete"))));
  std::string left;
  for (const PatchFile& file : client.Files) {
    left += file.RelativeName() + (file.Valid ? "+ " : "- ");
  }
  EXPECT_EQ(left, "same+ a/changed- late- b/c/new- ");
  // The files marked "-" above: changed, late and new.
  EXPECT_EQ(client.MissingBytes(), 20 + 10 + 300);
  EXPECT_FALSE(client.Valid);
}

TEST(ManifestTest, RefusesWhatCannotBeUsed) {
  const std::string good = File("", "good", "Basic");
  EXPECT_EQ(ServerManifest::Read(Offer(good)).Files.size(), 1u);
  // Each bad entry follows a good one, so a single one must reject the whole offer, even if it
  // only asks to delete.
  for (const std::string& bad :
       {File("..", "x", "Basic"), File("a/../..", "x", "Delete"), File("", "..", "Delete"),
        File("/..", "x", "Basic"), File("C:", "x", "Basic"), File("a\\..", "x", "Basic"),
        File("", "../x", "Basic"), File("", "", "Delete"), File("", "patcherclient.xml", "Basic"),
        File("", "x", "Basic", -1), std::string("<File Name='x' Version='1' Byte='1' Crc='1'/>"),
        std::string("<File Path='' Name='x' Version='1' Byte='much' Crc='1'/>"),
        std::string("<File")}) {
    EXPECT_THROW(ServerManifest::Read(Offer(good + bad)), std::runtime_error) << bad;
  }
  EXPECT_THROW(ServerManifest::Read("<html/>"), std::runtime_error);
}

TEST(ManifestTest, NamesSizesAndPlatforms) {
  using Size = ZarnPatcherSize;
  EXPECT_EQ(Size::ByteToString(-5), "0 BT");
  EXPECT_EQ(Size::ByteToString(512), "512 BT");
  EXPECT_EQ(Size::ByteToString(1024), "1 KB");
  // 1536 / 1024 = 1.5; whole results show no decimals.
  EXPECT_EQ(Size::ByteToString(1536), "1.5 KB");
  EXPECT_EQ(Size::ByteToString(5 << 20), "5 MB");
  EXPECT_EQ(Size::ByteToString(1 << 30), "1 GB");
  EXPECT_EQ(ZarnPatcherPlatform::GetPlatformOS(11), "Android");
  EXPECT_EQ(ZarnPatcherPlatform::GetPlatformOS(13), "StandaloneLinux64");
}

}  // namespace
}  // namespace online
