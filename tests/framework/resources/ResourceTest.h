/*
 * Lets resource tests run the asset-bundle system on zip files in a folder that lives as long as
 * the fixture. A test packs its bundles there and then calls LoadManifest, which packs and loads a
 * manifest that names them. Requests advance only with the frames that Step runs, so results are
 * checked after it.
 */
#pragma once

#include "../../engine/content/ContentTest.h"
#include "../../engine/content/ZipFile.h"
#include "engine/text/Strings.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"

namespace framework {

// Reads the bundles from the folder for patches, which a test fills.
class PatchedResourceSystem : public ZarnResourceSystem {
 public:
  std::string GetLocalAssetPath(const std::string& name) const override {
    return PatchFolder + "/" + name;
  }
  std::string GetAssetBundlePath(const std::string& name) const override { return Server + name; }
  uint32_t GetAssetBundleCrc(const std::string& /*name*/) const override { return Checksum; }

  std::string PatchFolder;
  std::string Server;
  uint32_t Checksum = 0;
};

// The asset-bundle service with some bundles and with packed content.
class ResourceTest : public engine::ContentTest {
 protected:
  ResourceTest() {
    m_System = m_Services->AddComponent<PatchedResourceSystem>();
    m_System->PatchFolder = m_Patches;
    m_System->Init(nullptr);
  }
  ~ResourceTest() override { std::filesystem::remove_all(m_Patches); }

  // Hides the base method in order to refresh the assets after each file, so a test can load the
  // file straight away.
  void Write(const std::string& path, const std::string& text) {
    ContentTest::Write(path, text);
    engine::Assets::Current().Refresh();
  }
  // Creates a bundle that contains one text with the same name.
  void Pack(const std::string& name, const std::string& text = "bundled") {
    // The stem drops the folder and the last extension: "fx/fire.bundle" holds fire.txt.
    const std::string asset = std::filesystem::path(name).stem();
    PackFiles(name, {{asset + ".txt", text}});
  }
  void PackFiles(const std::string& name, const std::vector<engine::PackedFile>& files) {
    const std::string file = m_Patches + "/" + name;
    std::filesystem::create_directories(std::filesystem::path(file).parent_path());
    engine::PackZip(file, files);
  }
  // Loads a list of bundles and their dependencies, such as "shop:common,fonts ui.hd".
  void LoadManifest(const std::string& bundles) {
    std::string xml = "<BundleManifest><Bundles>";
    for (std::string_view bundle : engine::Split(bundles, " ")) {
      // Without a colon, find returns npos, and min turns that into the length, so the whole word
      // is the name. "shop:common,fonts" gives Name 'shop' and Needs 'common,fonts'.
      const std::size_t colon = std::min(bundle.find(':'), bundle.size());
      // The check on colon matters because substr throws if it starts beyond the end, as colon + 1
      // would for a plain "fonts".
      xml += "<item Name='" + std::string(bundle.substr(0, colon)) + "' Needs='" +
             std::string(colon < bundle.size() ? bundle.substr(colon + 1) : "") + "'/>";
    }
    PackFiles("Platform", {{"AssetBundleManifest.xml", xml + "</Bundles></BundleManifest>"}});
    m_System->InitManifest("Platform");
    Step(2);
  }
  void Step(int frames) {
    for (int i = 0; i < frames; ++i) m_Application.Step(0.02);
  }

  std::string m_Patches = MakeFolder();
  engine::Ref<engine::Object> m_Services = engine::Object::Create("Services");
  engine::Ref<PatchedResourceSystem> m_System;
};

}  // namespace framework
