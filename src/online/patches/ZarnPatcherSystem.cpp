#include "online/patches/ZarnPatcherSystem.h"

#include <algorithm>
#include <filesystem>
#include <utility>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/core/Worker.h"
#include "engine/http/HttpRequest.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "online/patches/ZarnPatcherPlatform.h"
#include "online/patches/ZarnPatcherSymbol.h"

namespace online {

using engine::Routine;

REGISTER_CLASS(ZarnPatcherSystem, "Zarn.Core.Patcher.ZarnPatcherSystem");

namespace {

constexpr double ManifestSeconds = 30;
constexpr int SilentSeconds = 30;            // a line that has gone dead tells nobody
constexpr int64_t MinAnswerBytes = 1 << 16;  // Leaves room for an HTTP error page.

std::string PlatformFolder() {
  return ZarnPatcherPlatform::GetPlatformOS(
      framework::ZarnFrameWorkStatic::Current().PlatformRuntime);
}

template <class T>
std::string ProblemOf(const engine::Task<T>& task) {
  try {
    task->Result();
    return {};
  } catch (const std::exception& error) {
    return error.what();
  }
}

}  // namespace

struct ZarnPatcherSystem::Run {
  struct Request {
    std::shared_ptr<engine::HttpRequest> Http;
    double Byte = 0;
  };

  // Updates the progress, including the partial bytes of the downloads in flight.
  void ShowProgress() {
    Info->DownloadedByte = BytesDone;
    for (const Request& request : Requests) {
      Info->DownloadedByte += request.Byte * request.Http->Progress();
    }
    Info->DownloadedPercent = Bytes > 0 ? float(Info->DownloadedByte / Bytes) : 1;
  }
  void CountError(const std::string& problem) {
    ++Info->errorCount;
    Info->errorMsg = problem;
    engine::LogWarning("patch: " + problem);
  }

  Progress Info;
  ClientManifest Manifest;
  bool HasManifest = false;
  std::vector<Request> Requests;
  int FilesOnTheirWay = 0;
  double Bytes = 0;
  double BytesDone = 0;
  bool IsSaving = false;
  bool HasChanged = false;  // since the last save began
};

void ZarnPatcherSystem::Init(engine::Shared<framework::ZarnBaseConfig> config) {
  m_SystemName = "PatchSystem";
  m_Config = config.As<framework::ZarnPatcherConfig>();
  const bool isCache = ModeCache() == framework::CacheMode::Cache;
  const std::string folder = isCache ? "BundleCache" : ZarnPatcherSymbol::PatchDownload;
  m_Folder = PatchFolder(
      engine::Application::Current().PersistentFolder() + "/" + folder + "/" + PlatformFolder(),
      isCache);
  UpdatePatchServerPath();
  ZarnBaseSystem::Init(config);
}

void ZarnPatcherSystem::UpdatePatchServerPath() {
  UpdatePatchServerPath(m_Config ? m_Config->PatcherServerUrl : "");
}

void ZarnPatcherSystem::UpdatePatchServerPath(const std::string& url) {
  m_Server = url + "/" + PlatformFolder();
}

std::string ZarnPatcherSystem::GetAssetBundlePath(const std::string& bundleName) const {
  const auto found = m_Bundles.find(bundleName);
  if (found == m_Bundles.end()) return m_Server + "/" + bundleName;
  return engine::Format("{0}/{1}/{2}", m_Server, found->second.Version, bundleName);
}

uint32_t ZarnPatcherSystem::GetAssetBundleCrc(const std::string& bundleName) const {
  const auto found = m_Bundles.find(bundleName);
  return found == m_Bundles.end() ? 0 : found->second.Crc;
}

std::string ZarnPatcherSystem::GetPatchPath() const {
  return m_Config ? m_Folder.Path() : "";
}

std::shared_ptr<ZarnPatcherSystem::Run> ZarnPatcherSystem::TryBegin(const Progress& progress) {
  if (IsWorking()) return nullptr;
  auto run = std::make_shared<Run>();
  run->Info = progress;
  m_Run = run;
  return run;
}

Routine ZarnPatcherSystem::AnalyzePatch(Progress downInfo) {
  m_DownloadInfo = downInfo;
  if (!downInfo || !IsUse()) co_return;
  std::shared_ptr<Run> run;
  while (!(run = TryBegin(downInfo))) co_await engine::NextFrame();

  const auto request =
      engine::HttpRequest::Get(m_Server + "/" + ZarnPatcherSymbol::FILE_PATCHER_SERVER);
  for (double waited = 0; !request->IsDone() && waited <= ManifestSeconds;
       waited += engine::Time::UnscaledDelta()) {
    co_await engine::NextFrame();
  }
  if (!request->IsDone() || request->HasFailed()) {
    downInfo->error = true;
    downInfo->errorMsg = request->IsDone() ? request->Error() : "timeOut";
    request->Abort();
    co_return;
  }
  co_await Compare(run, request->Text());
}

Routine ZarnPatcherSystem::Compare(std::shared_ptr<Run> run, std::string serverXml) {
  const Progress info = run->Info;
  info->DownloadMesssage = "Download / Patch file check";
  // The task keeps the run alive, so no other operation can start until it has finished.
  const auto comparison = engine::StartTask(
      [run, folder = m_Folder, xml = std::move(serverXml)] { return folder.Compare(xml); });
  co_await comparison;
  if (comparison->HasFailed()) {
    info->error = true;
    info->errorMsg = ProblemOf(comparison);
    co_return;
  }
  const ClientManifest& manifest = comparison->Result();
  for (const PatchFile& file : manifest.Files) {
    if (!file.Valid) m_Bundles[file.RelativeName()] = {file.Version, file.Crc};
  }
  m_ServerVersion = manifest.Version;
  info->DownloadVersion = std::to_string(manifest.Version);
  info->DownloadMesssage = "Analyzing the Patch Files.";
  info->DownloadedAmount = manifest.MissingBytes();
  NeedUpdate = !manifest.Valid;
  if (NeedUpdate) co_return;
  info->Downloading = false;
  info->DownloadedPercent = 1;
}

void ZarnPatcherSystem::PatchDownload(Progress downloadInfo) {
  m_DownloadInfo = downloadInfo;
  downloadInfo->Downloading = true;
  m_RoutineDownloading = StartRoutine(DoPatchDownload(downloadInfo));
}

void ZarnPatcherSystem::StopPatchDownload() {
  if (!m_RoutineDownloading.IsRunning()) return;
  m_RoutineDownloading.Stop();
  m_DownloadInfo->Downloading = false;
}

Routine ZarnPatcherSystem::DoPatchDownload(Progress downloadInfo) {
  std::shared_ptr<Run> run;
  while (!(run = TryBegin(downloadInfo))) co_await engine::NextFrame();
  co_await ReadManifest(run);
  if (!run->HasManifest) {
    downloadInfo->Downloading = false;
    co_return;
  }
  std::vector<std::size_t> missing;
  for (std::size_t i = 0; i < run->Manifest.Files.size(); ++i) {
    if (!run->Manifest.Files[i].Valid) missing.push_back(i);
  }
  run->Bytes = run->Manifest.MissingBytes();
  downloadInfo->DownloadMesssage = engine::Format("Downloading - 0,{0}", missing.size());
  for (std::size_t i = 0; i < missing.size(); ++i) {
    while (run->FilesOnTheirWay >= std::max(MaxThread, 1)) {
      run->ShowProgress();
      co_await engine::NextFrame();
    }
    ++run->FilesOnTheirWay;
    StartRoutine(FetchOneOfMany(run, missing[i], engine::Format("{0}/{1}", i + 1, missing.size())));
  }
  while (run->FilesOnTheirWay > 0 || run->IsSaving) {
    run->ShowProgress();
    co_await engine::NextFrame();
  }
  run->ShowProgress();
  run->Manifest.Valid = downloadInfo->errorCount < 1;
  co_await Save(run);
  if (downloadInfo->errorCount < 1) {
    m_Folder.DropParts();
    downloadInfo->DownloadMesssage = "Download completed..";
    NeedUpdate = false;
  }
  downloadInfo->Downloading = false;
}

Routine ZarnPatcherSystem::DownloadFile(std::string name, Progress downloadInfo) {
  if (!downloadInfo || !IsUse()) co_return;
  m_DownloadInfo = downloadInfo;
  downloadInfo->Downloading = true;
  std::shared_ptr<Run> run;
  while (!(run = TryBegin(downloadInfo))) co_await engine::NextFrame();
  co_await ReadManifest(run);
  const std::vector<PatchFile>& files = run->Manifest.Files;
  const auto found = std::find_if(files.begin(), files.end(), [&](const PatchFile& file) {
    return file.Name == name && !file.Valid;
  });
  if (found != files.end()) {
    downloadInfo->DownloadMesssage = "Downloading File...";
    downloadInfo->DownloadedPercent = 0;
    co_await Fetch(run, std::size_t(found - files.begin()));
    co_await Save(run);
  }
  downloadInfo->Downloading = false;
}

Routine ZarnPatcherSystem::RecheckAllAsset() {
  if (!m_DownloadInfo) co_return;
  std::shared_ptr<Run> run;
  while (!(run = TryBegin(m_DownloadInfo))) co_await engine::NextFrame();
  run->Info->DownloadMesssage = "Checking all resources..";
  co_await ReadManifest(run);
  if (!run->HasManifest && !m_Bundles.empty()) co_return;
  bool hasFailed = false;
  for (std::size_t i = 0; i < run->Manifest.Files.size(); ++i) {
    if (!m_Bundles.contains(run->Manifest.Files[i].RelativeName())) continue;
    co_await Repair(run, i);
    hasFailed = hasFailed || !run->Manifest.Files[i].Valid;
  }
  if (hasFailed) {
    NeedUpdate = true;
    run->Manifest.Valid = false;
  }
  if (run->HasChanged) co_await Save(run);
  if (!hasFailed) run->Info->DownloadMesssage = "Patch completed..";
}

Routine ZarnPatcherSystem::Repair(std::shared_ptr<Run> run, std::size_t index) {
  PatchFile& file = run->Manifest.Files[index];
  const auto check = engine::StartTask(
      [run, folder = m_Folder, file] { return folder.Holds(file.RelativeName(), file.Crc); });
  co_await check;
  const bool isSound = !check->HasFailed() && check->Result();
  if (std::exchange(file.Valid, isSound) != isSound) run->HasChanged = true;
  if (!isSound) co_await Fetch(run, index);
}

bool ZarnPatcherSystem::DeleteEntireData() {
  if (IsWorking()) return false;
  m_Folder.Wipe();
  std::filesystem::create_directories(m_Folder.Path());
  return true;
}

void ZarnPatcherSystem::DeleteChildFolder(const std::string& parentfolder) {
  std::error_code missing;
  for (const auto& entry : std::filesystem::directory_iterator(parentfolder, missing)) {
    if (entry.is_directory()) std::filesystem::remove_all(entry.path());
  }
}

bool ZarnPatcherSystem::DeleteChildFolderMode() {
  if (IsWorking()) return false;
  if (ModeCache() != framework::CacheMode::Cache) DeleteChildFolder(m_Folder.Path());
  return true;
}

Routine ZarnPatcherSystem::ReadManifest(std::shared_ptr<Run> run) {
  const auto reading = engine::StartTask([folder = m_Folder] { return folder.ReadManifest(); });
  co_await reading;
  if (reading->Result()) {
    run->Manifest = std::move(*reading->Result());
    run->HasManifest = true;
  } else if (!m_Bundles.empty()) {
    NeedUpdate = true;
    run->CountError("the list of downloaded files is gone");
  }
}

Routine ZarnPatcherSystem::FetchOneOfMany(std::shared_ptr<Run> run, std::size_t index,
                                          std::string place) {
  co_await Fetch(run, index);
  const PatchFile& file = run->Manifest.Files[index];
  --run->FilesOnTheirWay;
  run->BytesDone += double(file.Byte);
  run->Info->DownloadMesssage = place + " " + file.Name;
  if (!run->IsSaving) co_await Save(run);
}

Routine ZarnPatcherSystem::Fetch(std::shared_ptr<Run> run, std::size_t index) {
  const PatchFile file = run->Manifest.Files[index];
  const auto request =
      engine::HttpRequest::Send({.Address = GetAssetBundlePath(file.RelativeName()),
                                 .File = m_Folder.PartOf(file),
                                 .MaxBytes = std::max(file.Byte, MinAnswerBytes),
                                 .SilentSeconds = SilentSeconds});
  run->Requests.push_back({request, double(file.Byte)});
  co_await request;
  std::string problem = request->Error();
  if (problem.empty()) {
    const auto check =
        engine::StartTask([run, folder = m_Folder, file] { return folder.Accept(file); });
    co_await check;
    problem = check->HasFailed() ? ProblemOf(check) : check->Result();
  }
  std::erase_if(run->Requests, [&](const Run::Request& other) { return other.Http == request; });
  if (!problem.empty()) {
    run->CountError(file.RelativeName() + ": " + problem);
    co_return;
  }
  run->Manifest.Files[index].Valid = true;
  run->HasChanged = true;
}

Routine ZarnPatcherSystem::Save(std::shared_ptr<Run> run) {
  run->IsSaving = true;
  do {
    run->HasChanged = false;
    const auto saving = engine::StartTask([run, folder = m_Folder, manifest = run->Manifest] {
      return folder.SaveManifest(manifest);
    });
    co_await saving;
    if (saving->HasFailed() || !saving->Result()) run->CountError("cannot keep what has come");
  } while (run->HasChanged);
  run->IsSaving = false;
}

}  // namespace online
