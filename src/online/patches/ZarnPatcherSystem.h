#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>

#include "framework/resources/ZarnPatcherConfig.h"
#include "online/patches/PatchFolder.h"
#include "online/patches/ZarnPatcherDownload.h"

namespace online {

// Keeps the files on this device up to date with the patch host. AnalyzePatch determines which
// files are missing. PatchDownload downloads them, and continues interrupted downloads.
// Only one operation runs at a time. The next one waits until it has ended, including the pending
// downloads of a run that was stopped.
class ZarnPatcherSystem : public framework::ZarnBaseSystem {
 public:
  using Progress = engine::Shared<ZarnPatcherDownload>;

  int32_t MaxThread = 10;   // The limit of parallel downloads.
  bool NeedUpdate = false;  // Whether files that the last analysis found are still missing.

  engine::Routine AnalyzePatch(Progress downInfo);
  // Returns at once, with Downloading set until the run has ended.
  void PatchDownload(Progress downloadInfo);
  void StopPatchDownload();
  // Downloads a single file that the last analysis found missing.
  engine::Routine DownloadFile(std::string name, Progress downloadInfo);
  // Checks all bundles found by AnalyzePatch, and downloads damaged ones again. A bundle that
  // cannot be repaired counts as an error, and is downloaded by the next PatchDownload.
  engine::Routine RecheckAllAsset();

  // Empties the download folder, so that the next analysis finds everything missing. While an
  // operation runs, it deletes nothing and returns false.
  bool DeleteEntireData();
  // Deletes the folders below a folder, but not the files that lie directly in it.
  static void DeleteChildFolder(const std::string& parentfolder);
  // Does the same to the download folder, except in Cache mode. Returns false while an operation
  // runs.
  bool DeleteChildFolderMode();

  framework::CacheMode ModeCache() const {
    return m_Config ? m_Config->modeCache : framework::CacheMode::Patch;
  }
  const Progress& DownloadInfo() const { return m_DownloadInfo; }
  uint32_t Version() const { return m_ServerVersion; }

  // These set the patch host, to the configured address or to that of the chosen server.
  void UpdatePatchServerPath();
  void UpdatePatchServerPath(const std::string& url);
  std::string GetAssetBundlePath(const std::string& bundleName) const;
  uint32_t GetAssetBundleCrc(const std::string& bundleName) const;  // 0: unchecked
  // Returns the download folder; empty without a configuration.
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
  // Starts an operation. It lasts until its Run is released. Returns null if another one is
  // running.
  std::shared_ptr<Run> TryBegin(const Progress& progress);
  engine::Routine Compare(std::shared_ptr<Run> run, std::string serverXml);
  engine::Routine DoPatchDownload(Progress downloadInfo);
  engine::Routine ReadManifest(std::shared_ptr<Run> run);
  // Both end normally even if the download fails, and count the error in the run.
  engine::Routine FetchOneOfMany(std::shared_ptr<Run> run, std::size_t index, std::string place);
  engine::Routine Fetch(std::shared_ptr<Run> run, std::size_t index);
  engine::Routine Repair(std::shared_ptr<Run> run, std::size_t index);
  engine::Routine Save(std::shared_ptr<Run> run);

  engine::Shared<framework::ZarnPatcherConfig> m_Config;
  Progress m_DownloadInfo;
  PatchFolder m_Folder;
  std::string m_Server;  // the patch host's folder for this platform
  uint32_t m_ServerVersion = 0;
  std::unordered_map<std::string, Bundle> m_Bundles;  // The bundles that needed downloading.
  std::weak_ptr<Run> m_Run;
  engine::RoutineHandle m_RoutineDownloading;
};

}  // namespace online
