/*
 * Opens a folder, an archive file or downloaded bytes as a content source and puts it in front of
 * the other sources of Assets while the bundle is open. Loads find the path of a name in that
 * source and pass it to Assets, which does the reading and caching. A BundleRequest does its work
 * when polled: the first IsDone call that finds the data ready checks the checksum and opens the
 * bundle.
 */
#include "engine/content/Bundle.h"

#include <filesystem>

#include "engine/content/ContentSource.h"
#include "engine/content/ZipArchive.h"
#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/device/Files.h"
#include "engine/http/HttpRequest.h"
#include "engine/text/Hash.h"

namespace engine {

std::shared_ptr<Bundle> Bundle::Open(const std::string& file, std::string& problem) {
  namespace fs = std::filesystem;
  std::error_code error;
  if (fs::is_directory(file, error)) return Make(std::make_shared<ContentFolder>(file));
  // The write time goes into the string given to ContentArchive, so a changed file gets a
  // different one. OpenBytes uses the checksum of the bytes for this.
  const auto changed = fs::last_write_time(file, error).time_since_epoch().count();
  std::unique_ptr<ZipArchive> archive = ZipArchive::Open(file, problem);
  if (!archive) return nullptr;
  return Make(
      std::make_shared<ContentArchive>(file + "@" + std::to_string(changed), std::move(archive)));
}

std::shared_ptr<Bundle> Bundle::OpenBytes(const std::string& name, std::string bytes,
                                          std::string& problem) {
  const std::string version = name + "@" + std::to_string(Crc32(bytes));
  std::unique_ptr<ZipArchive> archive = ZipArchive::OpenBytes(std::move(bytes), problem);
  return archive ? Make(std::make_shared<ContentArchive>(version, std::move(archive))) : nullptr;
}

std::shared_ptr<Bundle> Bundle::Make(std::shared_ptr<ContentSource> source) {
  std::shared_ptr<Bundle> bundle(new Bundle(std::move(source)));
  // LoadLater locks this pointer to keep the bundle alive until its callback has run. It is weak,
  // because a bundle that owned itself would never be destroyed.
  bundle->m_Self = bundle;
  return bundle;
}

Bundle::Bundle(std::shared_ptr<ContentSource> source)
    : m_Assets(&Assets::Current()), m_Source(std::move(source)) {
  m_Assets->AddSource(m_Source);
}

void Bundle::Close(bool dropsAssets) {
  // The exchange makes a second call do nothing, such as the one from the destructor after an
  // explicit Close. The local pointer keeps the source alive while RemoveSource uses it.
  const std::shared_ptr<ContentSource> source = std::exchange(m_Source, nullptr);
  if (source && m_Assets) m_Assets->RemoveSource(*source, dropsAssets);
}

std::shared_ptr<Asset> Bundle::Load(std::string_view name, const std::type_info& type) {
  const std::string path = m_Source ? m_Source->FindNamed(name) : std::string();
  return path.empty() ? nullptr : m_Assets->LoadFrom(*m_Source, path, type);
}

Ref<Object> Bundle::LoadTemplate(std::string_view name) {
  const std::string path = m_Source ? m_Source->FindNamed(name) : std::string();
  return path.empty() ? nullptr : m_Assets->LoadTemplateFrom(*m_Source, path);
}

std::shared_ptr<SceneOperation> Bundle::LoadScene(std::string_view name, SceneMode mode) {
  std::string text;
  const std::string file = m_Source ? m_Source->FindNamed(name) + ".xml" : std::string();
  if (!m_Source || !m_Source->Read(m_Source->FindFile(file), text)) {
    LogError("the bundle holds no scene " + std::string(name));
  }
  return Scenes::Current().LoadText(std::string(name), std::move(text), mode);
}

void Bundle::Later(std::function<void()> load) {
  Application::Current().Post(std::move(load));
}

std::shared_ptr<BundleRequest> BundleRequest::Get(std::string address, uint32_t checksum) {
  auto request = std::make_shared<BundleRequest>();
  request->m_Checksum = checksum;
  request->m_StartFrame = Time::Frame();
  constexpr std::string_view OnDevice = "file://";
  if (address.starts_with(OnDevice)) {
    const std::size_t start = address.find_first_not_of('/', OnDevice.size());
    request->m_File = "/" + (start == std::string::npos ? "" : address.substr(start));
  } else {
    request->m_Download = HttpRequest::Get(address);
  }
  // The address is moved last, because both branches above still read it.
  request->m_Address = std::move(address);
  return request;
}

bool BundleRequest::IsDone() {
  // In the frame of the call, m_IsDone is still false, so even a local file has to wait for a
  // later frame.
  if (m_IsDone || Time::Frame() == m_StartFrame) return m_IsDone;
  if (m_Download && !m_Download->IsDone()) return false;
  m_IsDone = true;
  if (m_Download) {
    OpenDownload();
  } else {
    OpenFile();
  }
  return true;
}

float BundleRequest::Progress() const {
  return m_IsDone ? 1.0f : m_Download ? m_Download->Progress() : 0.0f;
}

void BundleRequest::OpenFile() {
  std::string problem;
  if (!std::filesystem::exists(m_File)) {
    m_Error = "there is no file " + m_File;
  } else if (m_Checksum != 0 && Crc32(ReadWholeFile(m_File).value_or("")) != m_Checksum) {
    m_Error = "the checksum is wrong";
  } else {
    // The problem text is dropped on purpose: for an invalid bundle, m_Error stays empty and only
    // the result is none.
    m_Result = Bundle::Open(m_File, problem);
  }
}

void BundleRequest::OpenDownload() {
  std::string problem;
  m_Error = m_Download->Error();
  if (!m_Error.empty()) return;
  if (m_Checksum != 0 && Crc32(m_Download->Bytes()) != m_Checksum) {
    m_Error = "the checksum is wrong";
  } else {
    m_Result = Bundle::OpenBytes(m_Address, m_Download->Bytes(), problem);
  }
  // The download can go once its bytes are used, since IsDone and Progress check m_IsDone before
  // it.
  m_Download = nullptr;
}

}  // namespace engine
