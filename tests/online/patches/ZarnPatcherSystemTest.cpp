/*
 * Runs the patcher against a real HTTP server on the loopback address and checks what ends up on
 * disk. A test publishes files and a manifest with Put and Offer, then plays one run of the
 * program with a Device: Analyze fetches the manifest and works out what is lacking, and Download
 * fetches it. The fixture keeps the folder and the host while Devices come and go, so a second
 * Device in a test stands for a restart. A Device has to analyze before its first download.
 * TakeAsked tells which files were requested since it was last called.
 */
#include "online/patches/ZarnPatcherSystem.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include <atomic>
#include <chrono>
#include <filesystem>
#include <map>
#include <mutex>
#include <thread>

#include "../../engine/content/ContentTest.h"
#include "engine/core/Object.h"
#include "engine/device/Files.h"
#include "engine/text/Format.h"
#include "engine/text/Hash.h"

namespace online {
namespace {

using namespace std::chrono_literals;
using framework::ZarnPatcherConfig;

// A patch host that can interrupt its answers.
class PatchHost {
 public:
  PatchHost() {
    m_Server.set_keep_alive_max_count(1);
    m_Server.Get("/Android/.*", [this](const httplib::Request& request, httplib::Response& answer) {
      Answer(request, answer);
    });
    // The port is bound before the thread starts, so Address() is valid as soon as the constructor
    // returns. The loop below waits for the server to run, so that neither a request nor stop()
    // can come too early.
    m_Port = m_Server.bind_to_any_port("127.0.0.1");
    m_Thread = std::thread([this] { m_Server.listen_after_bind(); });
    while (!m_Server.is_running()) std::this_thread::sleep_for(1ms);
  }
  ~PatchHost() {
    // stop() makes listen_after_bind() return, which lets the thread end. Destroying a thread that
    // has not been joined would terminate the program.
    m_Server.stop();
    m_Thread.join();
  }

  std::string Address() const { return engine::Format("http://127.0.0.1:{0}", m_Port); }
  // The version given here belongs to the whole patch, the one given to Put to a single file.
  // Files has no lock although the server's threads read it, so call Offer and Put only while no
  // request is under way.
  void Offer(const std::string& files, int version = 1, int action = 0) {
    Files["PatcherServer.xml"] = engine::Format(
        "<Patch Project='School' Action='{0}' Version='{1}'>{2}</Patch>", action, version, files);
  }
  // Publishes a file and returns its line in the manifest.
  std::string Put(const std::string& path, const std::string& name, const std::string& bytes,
                  int version = 1) {
    // The version comes first in the key: path "ui/hall", name "shop" and version 1 give
    // "1/ui/hall/shop", and an empty path gives "1/shop".
    const std::string relative = path.empty() ? name : path + "/" + name;
    Files[engine::Format("{0}/{1}", version, relative)] = bytes;
    return engine::Format(
        "<File Path='{0}' Name='{1}' Version='{2}' Byte='{3}' Crc='{4}' State='Basic'/>", path,
        name, version, bytes.size(), engine::Crc32(bytes));
  }
  // Returns the requested names, each followed by a space, and empties the record. A "+" after a
  // name marks a request for a part of the file, as in "1/maps/cut10+ ".
  std::string TakeAsked() {
    std::lock_guard guard(m_Lock);
    return std::exchange(m_Asked, {});
  }

  std::map<std::string, std::string> Files;
  // A negative value sends files whole. Otherwise each file breaks off before this offset, which
  // must not be greater than the file's size, because Answer copies up to it unchecked.
  std::atomic<int64_t> CutAt = -1;
  // The highest number of requests answered at the same time, those for the manifest included.
  std::atomic<int> MostAtOnce = 0;

 private:
  void Answer(const httplib::Request& request, httplib::Response& answer) {
    const std::string name = request.path.substr(std::string("/Android/").size());
    MostAtOnce = std::max(MostAtOnce.load(), ++m_AtOnce);
    // The manifest is left out of the record, so tests compare only the files that were requested.
    if (name != "PatcherServer.xml") {
      std::lock_guard guard(m_Lock);
      m_Asked += name + (request.has_header("Range") ? "+ " : " ");
    }
    const auto found = Files.find(name);
    // The manifest is sent whole even while CutAt is set, so an analysis succeeds when the
    // downloads after it are meant to break off.
    if (found == Files.end()) {
      answer.status = 404;
    } else if (name == "PatcherServer.xml" || CutAt < 0) {
      answer.set_header("ETag", "\"1\"");
      answer.set_content(found->second, "application/octet-stream");
    } else {
      answer.set_header("ETag", "\"1\"");
      // The answer announces the full size, sends the bytes before the cut and then returns false,
      // which makes the server drop the connection. With 20 bytes and a cut at 10, the client
      // expects 20 and receives 10. A request that starts at or behind the cut receives no bytes.
      answer.set_content_provider(found->second.size(), "application/octet-stream",
                                  [bytes = found->second, end = std::size_t(CutAt)](
                                      std::size_t from, std::size_t, httplib::DataSink& sink) {
                                    if (from < end) sink.write(bytes.data() + from, end - from);
                                    return false;
                                  });
    }
    --m_AtOnce;
  }

  httplib::Server m_Server;
  int m_Port = 0;
  std::thread m_Thread;
  std::mutex m_Lock;
  std::string m_Asked;
  std::atomic<int> m_AtOnce = 0;
};

// One run of the program. The folder is kept for the next one.
class Device {
 public:
  Device(const std::string& folder, const PatchHost& host,
         framework::CacheMode mode = framework::CacheMode::Patch)
      : m_Application{{.PersistentFolder = folder}} {
    engine::Local<engine::Log>().PrintsToConsole = false;
    auto config = engine::New<ZarnPatcherConfig>();
    config->isUse = true;
    config->modeCache = mode;
    config->PatcherServerUrl = host.Address();
    Patcher = engine::Object::Create("Services")->AddComponent<ZarnPatcherSystem>();
    Patcher->Init(config);
  }

  engine::Shared<ZarnPatcherDownload> Analyze() {
    auto info = engine::New<ZarnPatcherDownload>();
    // AnalyzePatch is a routine that moves on as the application steps, so Wait has to drive it to
    // its end.
    const engine::RoutineHandle routine = Patcher->StartRoutine(Patcher->AnalyzePatch(info));
    Wait([&] { return !routine.IsRunning(); });
    return info;
  }
  engine::Shared<ZarnPatcherDownload> Download() {
    auto info = engine::New<ZarnPatcherDownload>();
    Patcher->PatchDownload(info);
    // PatchDownload must set Downloading before it returns. Otherwise the wait below would end at
    // once and the caller would look at an unfinished download.
    EXPECT_TRUE(info->Downloading);
    Wait([&] { return !info->Downloading; });
    return info;
  }
  // Gives up after 10,000 steps of at least a millisecond each and records a failure without
  // leaving the test. The condition is evaluated once more at the end, so it must still hold when
  // it is called again after having been true.
  void Wait(const std::function<bool()>& condition) {
    for (int i = 0; i < 10'000 && !condition(); ++i) {
      m_Application.Step(0.001);
      std::this_thread::sleep_for(1ms);
    }
    EXPECT_TRUE(condition());
  }

 private:
  engine::Application m_Application;
  // Members are destroyed in reverse order, so Patcher lets go of its component first, then the
  // scope ends, and the application goes last.
  engine::Application::Scope m_Scope{m_Application};

 public:
  engine::Ref<ZarnPatcherSystem> Patcher;
};

class ZarnPatcherSystemTest : public engine::ContentTest {
 protected:
  // A missing file reads as "none", which lets one comparison cover contents and absence: "new
  // mapnone" means that the first file is there and the second is gone.
  std::string Read(const std::string& name) {
    return engine::ReadWholeFile(m_Folder + "/Download/Android/" + name).value_or("none");
  }
  // Returns all files on the device with their contents.
  std::map<std::string, std::string> Everything() {
    std::map<std::string, std::string> all;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(m_Folder)) {
      if (entry.is_regular_file()) all[entry.path()] = *engine::ReadWholeFile(entry.path());
    }
    return all;
  }

  PatchHost m_Host;
};

TEST_F(ZarnPatcherSystemTest, DownloadsWhatIsNewOrChanged) {
  const std::string shop = m_Host.Put("ui/hall", "shop", "goods");
  m_Host.Offer(shop + m_Host.Put("", "map", "old map") + m_Host.Put("", "empty", ""));
  {
    Device device(m_Folder, m_Host);
    // "goods" has 5 bytes, "old map" has 7 and the empty file none, which makes 12.
    EXPECT_EQ(device.Analyze()->DownloadedAmount, 12);
    EXPECT_TRUE(device.Patcher->NeedUpdate);
    EXPECT_EQ(device.Patcher->GetAssetBundlePath("map"), m_Host.Address() + "/Android/1/map");
    EXPECT_EQ(device.Patcher->GetAssetBundleCrc("ui/hall/shop"), engine::Crc32("goods"));
    // With one thread the files are requested in the order of the manifest, so the record below
    // can be compared as a whole.
    device.Patcher->MaxThread = 1;
    const auto info = device.Download();
    EXPECT_EQ(info->errorCount, 0) << info->errorMsg;
    EXPECT_EQ(info->DownloadedByte, 12);
    EXPECT_EQ(info->DownloadMesssage, "Download completed..");
    EXPECT_FALSE(device.Patcher->NeedUpdate);
  }
  EXPECT_EQ(m_Host.TakeAsked(), "1/ui/hall/shop 1/map 1/empty ");
  EXPECT_EQ(m_Host.MostAtOnce, 1);
  EXPECT_EQ(Read("ui/hall/shop") + Read("map") + Read("empty"), "goodsold map");

  Device device(m_Folder, m_Host);
  EXPECT_EQ(device.Analyze()->DownloadedPercent, 1);
  EXPECT_FALSE(device.Patcher->NeedUpdate);
  // The URL contains the version only while the file is still to be fetched. Once it is installed,
  // "/Android/1/map" becomes "/Android/map".
  EXPECT_EQ(device.Patcher->GetAssetBundlePath("map"), m_Host.Address() + "/Android/map");
  m_Host.Offer(shop + m_Host.Put("", "map", "new map", 2) +
               "<File Path='' Name='empty' Version='1' Byte='0' Crc='0' State='Delete'/>");
  // Only the 7 bytes of "new map" count, since shop has not changed and the empty file is marked
  // for deletion.
  EXPECT_EQ(device.Analyze()->DownloadedAmount, 7);
  device.Download();
  EXPECT_EQ(m_Host.TakeAsked(), "2/map ");
  EXPECT_EQ(Read("map") + Read("empty"), "new mapnone");
}

TEST_F(ZarnPatcherSystemTest, RepairsAndDeletesItsFilesInEveryMode) {
  using framework::CacheMode;
  m_Host.Offer(m_Host.Put("ui", "shop", "goods") + m_Host.Put("", "map", "roads"));
  for (const CacheMode mode : {CacheMode::Web, CacheMode::Patch, CacheMode::Cache}) {
    Device device(m_Folder, m_Host, mode);
    const std::string folder = device.Patcher->GetPatchPath();
    std::filesystem::create_directories(folder + "/old");
    engine::ReplaceFile(folder + "/old/shop", "of an earlier version");
    EXPECT_EQ(device.Analyze()->DownloadedAmount, 10);
    // The analysis removes files that the manifest does not name, except in Cache mode, where they
    // stay.
    EXPECT_EQ(std::filesystem::exists(folder + "/old/shop"), mode == CacheMode::Cache);
    const auto info = device.Download();
    // "toads" is as long as "roads", so the size does not give the damage away and only the
    // contents can.
    engine::ReplaceFile(folder + "/map", "toads");
    m_Host.TakeAsked();
    device.Patcher->StartRoutine(device.Patcher->RecheckAllAsset());
    // The recheck reports through the info object of the download before it, so that object has to
    // be kept.
    device.Wait([&] { return info->DownloadMesssage == "Patch completed.."; });
    EXPECT_EQ(m_Host.TakeAsked(), "1/map ");
    EXPECT_EQ(engine::ReadWholeFile(folder + "/map"), "roads");

    // Files in subfolders go and those directly in the patch folder stay, while Cache mode keeps
    // both. Wait calls this again after it has succeeded, so repeating it must do no harm.
    device.Wait([&] { return device.Patcher->DeleteChildFolderMode(); });
    EXPECT_EQ(std::filesystem::exists(folder + "/ui/shop"), mode == CacheMode::Cache);
    EXPECT_TRUE(std::filesystem::exists(folder + "/map"));
    device.Patcher->DeleteEntireData();
    EXPECT_TRUE(std::filesystem::is_empty(folder));
  }
}

TEST_F(ZarnPatcherSystemTest, LeavesAFailedRepairToTheNextDownloadAndDeletesNothingMeanwhile) {
  m_Host.Offer(m_Host.Put("", "map", "roads"));
  Device device(m_Folder, m_Host);
  device.Analyze();
  const auto info = device.Download();
  engine::ReplaceFile(device.Patcher->GetPatchPath() + "/map", "toads");
  m_Host.CutAt = 0;
  const engine::RoutineHandle recheck =
      device.Patcher->StartRoutine(device.Patcher->RecheckAllAsset());
  // The recheck is still running here, and deletion has to be refused until it has ended.
  EXPECT_FALSE(device.Patcher->DeleteEntireData());
  device.Wait([&] { return !recheck.IsRunning(); });
  EXPECT_EQ(info->errorCount, 1);
  EXPECT_NE(info->DownloadMesssage, "Patch completed..");
  EXPECT_TRUE(device.Patcher->NeedUpdate);

  m_Host.CutAt = -1;
  // No new analysis is needed: the failed repair left the file marked as lacking, so a plain
  // download fetches it.
  device.Download();
  EXPECT_EQ(Read("map"), "roads");
}

TEST_F(ZarnPatcherSystemTest, GoesOnWhereItWasCutOff) {
  const std::string bytes = "0123456789abcdefghij";
  // A remainder of up to one byte is requested again from the start, a longer one is continued:
  // the record shows "1/maps/cut1 " but "1/maps/cut2+ ". Each round has its own file name, so
  // nothing left by an earlier cut can be taken up.
  for (const int64_t cut : {0, 1, 2, 10, 19}) {
    m_Host.Offer(m_Host.Put("maps", engine::Format("cut{0}", cut), bytes));
    m_Host.CutAt = cut;
    {
      // This Device ends before the next one starts, so whatever is needed to go on must be on
      // disk.
      Device device(m_Folder, m_Host);
      device.Analyze();
      EXPECT_EQ(device.Download()->errorCount, 1);
      EXPECT_TRUE(device.Patcher->NeedUpdate);
    }
    m_Host.CutAt = -1;
    m_Host.TakeAsked();
    Device device(m_Folder, m_Host);
    // The amount is the full size of the file, even when a part of it is already there.
    EXPECT_EQ(device.Analyze()->DownloadedAmount, 20);
    EXPECT_EQ(device.Download()->errorCount, 0);
    EXPECT_EQ(m_Host.TakeAsked(), engine::Format("1/maps/cut{0}{1} ", cut, cut > 1 ? "+" : ""));
    EXPECT_EQ(Read(engine::Format("maps/cut{0}", cut)), bytes);
  }
}

TEST_F(ZarnPatcherSystemTest, RejectsFilesWithTheWrongSizeOrChecksum) {
  m_Host.Offer(m_Host.Put("", "map", "good map") + m_Host.Put("", "shop", "goods"));
  Device device(m_Folder, m_Host);
  device.Analyze();
  device.Download();

  m_Host.Offer(m_Host.Put("", "map", "next map", 2) + m_Host.Put("", "shop", "goods+", 2));
  // Put has already worked out the manifest lines from the right contents. "evil map" has the 8
  // bytes of "next map" and fails by its checksum, while "short" has 5 bytes where 6 are
  // announced. The old versions must remain readable.
  m_Host.Files["2/map"] = "evil map";
  m_Host.Files["2/shop"] = "short";
  device.Analyze();
  EXPECT_EQ(device.Download()->errorCount, 2);
  EXPECT_TRUE(device.Patcher->NeedUpdate);
  EXPECT_EQ(Read("map") + Read("shop"), "good mapgoods");

  const auto before = Everything();
  // One path that leads out of the folder makes the whole list invalid. Neither the valid entry
  // beside it nor the action and the new version may have any effect on the disk.
  m_Host.Offer(m_Host.Put("", "fine", "x") + m_Host.Put("../..", "outside", "x"), 9, 1);
  EXPECT_TRUE(device.Analyze()->error);
  m_Host.Files.erase("PatcherServer.xml");
  EXPECT_EQ(device.Analyze()->errorMsg, "HTTP status 404");
  EXPECT_EQ(Everything(), before);
}

TEST_F(ZarnPatcherSystemTest, StartsAfreshWhenTheHostSaysSo) {
  const std::string map = m_Host.Put("", "map", "a map");
  m_Host.Offer(map + m_Host.Put("", "old", "old"), 1, 1);
  Device device(m_Folder, m_Host);
  device.Analyze();
  device.Download();
  // Action 1 with a version the device already has deletes nothing that is still listed, so only
  // "old" goes. With version 2 below, map is deleted and fetched again, although its own line in
  // the manifest has not changed.
  m_Host.Offer(map, 1, 1);
  EXPECT_FALSE(device.Analyze()->error);
  EXPECT_FALSE(device.Patcher->NeedUpdate);
  EXPECT_EQ(Read("old") + Read("map"), "nonea map");
  m_Host.Offer(map, 2, 1);
  EXPECT_EQ(device.Analyze()->DownloadedAmount, 5);
  EXPECT_EQ(Read("old") + Read("map"), "nonenone");
  device.Download();
  EXPECT_EQ(Read("map"), "a map");
}

TEST_F(ZarnPatcherSystemTest, ReplacesABrokenList) {
  m_Host.Offer(m_Host.Put("", "map", "a map"));
  // The device's own list breaks off in the middle of an element. It has to count as no list at
  // all instead of making the analysis fail.
  Write("Download/Android/PatcherClient.xml", "<Patch Version='1' Valid='true'><File Pa");
  Device device(m_Folder, m_Host);
  EXPECT_FALSE(device.Analyze()->error);
  EXPECT_EQ(device.Download()->errorCount, 0);
  EXPECT_EQ(Read("map"), "a map");
}

TEST_F(ZarnPatcherSystemTest, ADiskThatTakesNothingMattersOnlyIfSomethingIsNew) {
  m_Host.Offer(m_Host.Put("", "map", "a map"));
  Device device(m_Folder, m_Host);
  device.Analyze();
  device.Download();
  // A folder with the name of the temporary file keeps that file from being written, even for a
  // user whom file permissions would not stop.
  for (const char* list : {"/PatcherClient.xml.new", "/PatcherServer.xml.new"}) {
    std::filesystem::create_directory(device.Patcher->GetPatchPath() + list);  // in the way
  }
  EXPECT_EQ(device.Analyze()->errorMsg, "");
  EXPECT_FALSE(device.Patcher->NeedUpdate);
  m_Host.Offer(m_Host.Put("", "map", "a new map", 2));
  EXPECT_TRUE(device.Analyze()->error);
}

TEST_F(ZarnPatcherSystemTest, AListThatIsGoneIsAnErrorUntilTheNextAnalysis) {
  m_Host.Offer(m_Host.Put("", "map", "a map"));
  Device device(m_Folder, m_Host);
  device.Analyze();
  // The list goes together with the folder, so the download has nothing to work from and reports
  // one error. The next analysis creates both again.
  std::filesystem::remove_all(device.Patcher->GetPatchPath());
  EXPECT_EQ(device.Download()->errorCount, 1);
  device.Analyze();
  EXPECT_EQ(device.Download()->errorCount, 0);
  EXPECT_EQ(Read("map"), "a map");
}

TEST_F(ZarnPatcherSystemTest, AStoppedRunKeepsWhatStillComes) {
  m_Host.Offer(m_Host.Put("", "first", "1") + m_Host.Put("", "second", "2"));
  Device device(m_Folder, m_Host);
  device.Analyze();
  device.Patcher->MaxThread = 1;
  device.Patcher->PatchDownload(engine::New<ZarnPatcherDownload>());
  std::string asked;
  // The wait ends with the first request, so the stop comes while an answer may still be under
  // way. TakeAsked empties the record, hence the names are collected in a variable.
  device.Wait([&] { return !(asked += m_Host.TakeAsked()).empty(); });
  device.Patcher->StopPatchDownload();
  EXPECT_FALSE(device.Patcher->DownloadInfo()->Downloading);
  EXPECT_EQ(device.Download()->errorCount, 0);
  // Each file is requested once over both runs, so what arrived for the stopped run was kept and
  // not fetched again.
  EXPECT_EQ(asked + m_Host.TakeAsked(), "1/first 1/second ");
  EXPECT_EQ(Read("first") + Read("second"), "12");
}

}  // namespace
}  // namespace online
