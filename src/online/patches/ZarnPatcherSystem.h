#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>

#include "framework/resources/ZarnPatcherConfig.h"
#include "online/patches/PatchFolder.h"
#include "online/patches/ZarnPatcherDownload.h"

namespace online {

// Keeps the files on this device in step with the patch host's: AnalyzePatch finds out what is
// missing, PatchDownload fetches it and goes on where an earlier run has stopped.
//
// One operation works at a time; the next one waits for it, and for the files that a stopped run
// still has on their way.
class ZarnPatcherSystem : public framework::ZarnBaseSystem {
 public:
  using Progress = engine::Shared<ZarnPatcherDownload>;

  int32_t MaxThread = 10;   // files on their way at once
  bool NeedUpdate = false;  // the last analysis found files to download, and they have not all come

  engine::Routine AnalyzePatch(Progress downInfo);
  // Returns at once, with Downloading set until the run has ended.
  void PatchDownload(Progress downloadInfo);
  void StopPatchDownload();
  // A single file that the last analysis found missing.
  engine::Routine DownloadFile(std::string name, Progress downloadInfo);
  // Checks every bundle that the analyses have found, and fetches those again that are damaged.
  // One that cannot be repaired counts as an error and is left to the next download.
  engine::Routine RecheckAllAsset();

  // Empties the folder of downloads, so that the next analysis finds everything missing. False,
  // with nothing deleted, while an operation works.
  bool DeleteEntireData();
  // Deletes the folders below a folder, but not the files that lie directly in it.
  static void DeleteChildFolder(const std::string& parentfolder);
  // Does that to the folder of downloads, unless that is the cache. False as above.
  bool DeleteChildFolderMode();

  framework::CacheMode ModeCache() const { return m_Config ? m_Config->modeCache : framework::CacheMode::Patch; }
  const Progress& DownloadInfo() const { return m_DownloadInfo; }
  uint32_t Version() const { return m_ServerVersion; }

  // Where files come from: the configured address, or that of the chosen server.
  void UpdatePatchServerPath();
  void UpdatePatchServerPath(const std::string& url);
  std::string GetAssetBundlePath(const std::string& bundleName) const;
  uint32_t GetAssetBundleCrc(const std::string& bundleName) const;  // 0: unchecked
  // The folder that they go to; empty without a configuration.
  std::string GetPatchPath() const;

  void Init(engine::Shared<framework::ZarnBaseConfig> config) override;

 private:
  struct Run;
  struct Bundle {
    uint32_t Version = 0;
    uint32_t Crc = 0;
  };

  bool IsUse() const { return m_Config && m_Config->isUse; }
  bool IsWorking() const { return !m_Run.expired(); }
  // An operation, which lasts as long as anybody holds its state. None while another one works.
  std::shared_ptr<Run> TryBegin(const Progress& progress);
  engine::Routine Compare(std::shared_ptr<Run> run, std::string serverXml);
  engine::Routine DoPatchDownload(Progress downloadInfo);
  engine::Routine ReadManifest(std::shared_ptr<Run> run);
  // Both whatever comes of the file.
  engine::Routine FetchOneOfMany(std::shared_ptr<Run> run, std::size_t index, std::string place);
  engine::Routine Fetch(std::shared_ptr<Run> run, std::size_t index);
  engine::Routine Repair(std::shared_ptr<Run> run, std::size_t index);
  engine::Routine Save(std::shared_ptr<Run> run);

  engine::Shared<framework::ZarnPatcherConfig> m_Config;
  Progress m_DownloadInfo;
  PatchFolder m_Folder;
  std::string m_Server;  // the patch host's folder for this platform
  uint32_t m_ServerVersion = 0;
  std::unordered_map<std::string, Bundle> m_Bundles;  // those that had to be downloaded
  std::weak_ptr<Run> m_Run;
  engine::RoutineHandle m_RoutineDownloading;
};

}  // namespace online
