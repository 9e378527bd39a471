#include "boot/start/BundledPatch.h"

#include <filesystem>

#include "engine/content/ZipArchive.h"
#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/Worker.h"
#include "engine/device/Files.h"
#include "engine/http/HttpRequest.h"

namespace boot {
namespace {

namespace fs = std::filesystem;

constexpr const char* STREAMING_DATA_FILE = "data.zip";

}  // namespace

engine::Routine UnpackBundledPatch(std::string manifest) {
  const std::string folder = engine::Application::Current().PersistentFolder();
  // The archive is deleted after unpacking, so one that is still here means an interrupted run.
  const std::string archive = folder + "/" + STREAMING_DATA_FILE;
  if (fs::exists(manifest) && !fs::exists(archive)) co_return;

  const auto copying = engine::HttpRequest::Send(
      {.Address = "file:///" + engine::StreamingFolder() + "/" + STREAMING_DATA_FILE,
       .File = archive,
       .MaxBytes = int64_t(engine::UnpackLimits().MaxBytes)});
  co_await copying;
  if (copying->HasFailed()) co_return;  // Most builds include no archive.

  const auto unpacking = engine::StartTask([=] {
    std::string problem = engine::UnpackZip(archive, folder);
    std::error_code ignored;
    // Deleting the manifest makes the patcher download the partly unpacked files again.
    if (!problem.empty()) fs::remove(manifest, ignored);
    fs::remove(archive, ignored);
    return problem;
  });
  co_await unpacking;
  if (!unpacking->Result().empty()) {
    engine::LogWarning("the patches that came with the program cannot be used: " +
                       unpacking->Result());
  }
}

}  // namespace boot
