/*
 * Checks the way of a table from a server or folder into typed rows, with a local copy in between.
 * The fixture runs a small HTTP server in its own thread, publishes texts under paths and records
 * what is asked for, so tests can tell a download from a cached read. Each test publishes a
 * version file first and then calls Restart, which compares local and server versions. Only then
 * does it load a table in a language. Cached files outlast a restart, while the rows in memory do
 * not.
 */
#include "data/masterdata/DatabaseSystem.h"

#include <gmock/gmock.h>
#include <httplib.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/rsa.h>

#include <chrono>
#include <mutex>
#include <thread>

#include "../../engine/content/ContentTest.h"
#include "engine/core/Object.h"
#include "engine/device/Files.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Base64.h"
#include "engine/text/Format.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace data {
namespace {

using namespace std::chrono_literals;
using engine::Shared;
using testing::ElementsAre;

struct Fruit : ZarnDataModel {
  // The defaults differ from empty, zero and false, so a column that was left out can be told from
  // one that was read as nothing.
  std::string Name = "unnamed";
  int32_t Price = 7;
  bool IsSweet = true;
  FIELDS(BASE(ZarnDataModel), AS("name", Name), AS("price", Price), AS("is_sweet", IsSweet))
};
// Shares all columns with Fruit but is a table of its own. Rows read for one must not appear in
// the other.
struct Apple : Fruit {
  FIELDS(BASE(Fruit))
};
REGISTER_CLASS(Fruit, "Test.Database.Fruit");
REGISTER_CLASS(Apple, "Test.Database.Apple");

// The key pair of a publisher who encrypts tables.
class KeyPair {
 public:
  std::string PublicKey() const {
    const std::unique_ptr<BIO, decltype(&BIO_free)> pem(BIO_new(BIO_s_mem()), &BIO_free);
    PEM_write_bio_PUBKEY(pem.get(), m_Key.get());
    char* text = nullptr;
    const long size = BIO_get_mem_data(pem.get(), &text);
    // The bytes belong to the BIO, so they are copied into the string before it is freed.
    return {text, std::size_t(size)};
  }
  // Without a digest set, signing pads the raw bytes and applies the private key, so the public
  // key can recover the text. The padding needs at least 11 of the 128 bytes in a block, which
  // leaves room for 117. Parts of 100 therefore fit, and the last one may be shorter.
  std::string Encrypt(const std::string& text) const {
    const std::unique_ptr<EVP_PKEY_CTX, decltype(&EVP_PKEY_CTX_free)> context(
        EVP_PKEY_CTX_new(m_Key.get(), nullptr), &EVP_PKEY_CTX_free);
    EVP_PKEY_sign_init(context.get());
    EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_PKCS1_PADDING);
    std::string blocks;
    for (std::size_t start = 0; start < text.size(); start += 100) {
      const std::string part = text.substr(start, 100);
      // The call reads this as the room in the buffer and overwrites it with the length written,
      // so it is set anew for each block.
      std::size_t size = 128;
      uint8_t block[128];
      EVP_PKEY_sign(context.get(), block, &size, reinterpret_cast<const uint8_t*>(part.data()),
                    part.size());
      blocks.append(reinterpret_cast<char*>(block), size);
    }
    return blocks;
  }

 private:
  // 1024 bits make blocks of 128 bytes. Another key size needs another buffer in Encrypt.
  std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> m_Key{EVP_RSA_gen(1024), &EVP_PKEY_free};
};

class DatabaseSystemTest : public engine::ContentTest {
 protected:
  DatabaseSystemTest() {
    m_Server.Get("/.*", [this](const httplib::Request& request, httplib::Response& response) {
      // Handlers run on the server's threads while the test publishes and reads, so both members
      // are used under the lock.
      std::lock_guard lock(m_Lock);
      // The path is recorded before the file is looked up, so requests that end in 404 count too.
      m_Requests.push_back(request.path);
      const auto file = m_Published.find(request.path);
      if (file == m_Published.end()) {
        response.status = 404;
      } else {
        response.set_content(file->second, "application/json");
      }
    });
    // A connection closes after one request. No idle connection then holds up the end of the
    // server.
    m_Server.set_keep_alive_max_count(1);
    // Binding comes before the thread starts, because the port the system picks is needed for the
    // Url.
    const int port = m_Server.bind_to_any_port("127.0.0.1");
    m_Thread = std::thread([this] { m_Server.listen_after_bind(); });
    while (!m_Server.is_running()) std::this_thread::sleep_for(1ms);
    m_Config->LocalPath = "MasterData";
    m_Config->VersionFileName = "version.json";
    m_Config->Url = engine::Format("http://127.0.0.1:{0}/data/", port);
  }
  ~DatabaseSystemTest() override {
    // listen_after_bind returns only once the server is stopped, so joining first would wait
    // forever.
    m_Server.stop();
    m_Thread.join();
  }

  void Publish(const std::string& path, const std::string& text) {
    std::lock_guard lock(m_Lock);
    m_Published["/data/" + path] = text;
  }
  // Returns the paths that were requested since the last call.
  std::vector<std::string> Requests() {
    std::lock_guard lock(m_Lock);
    std::vector<std::string> paths;
    // Takes the list and leaves an empty one, then cuts off the six characters of "/data/".
    for (const std::string& path : std::exchange(m_Requests, {})) paths.push_back(path.substr(6));
    return paths;
  }
  // Creates the service again, as at the next start, and reads both version files.
  void Restart() {
    // The new component starts without rows, but the files saved by the one before are still
    // there.
    m_Database = engine::Object::Create("Services")->AddComponent<DatabaseSystem>();
    m_Database->Init(m_Config);
    Run(m_Database->LoadLocalVersionFile());
    Run(m_Database->LoadServerVersionFile());
    // Drops the request for the version file, so that tests see only the requests for tables.
    Requests();
  }
  void Run(engine::Routine routine) {
    const engine::RoutineHandle running = m_Database->StartRoutine(std::move(routine));
    // The routine needs the application to go on, and the server answers from another thread, so
    // this waits for its end instead of stepping a fixed number of times.
    ASSERT_TRUE(WaitFor([&] { return !running.IsRunning(); }));
  }
  void Load(const std::string& lang) { Run(m_Database->ReadMasterData<Fruit>(lang)); }
  std::string NameOfFirst() { return m_Database->GetMasterData<Fruit>(1)->Name; }
  std::string CacheFile(const std::string& path) {
    return m_Application.PersistentFolder() + "/MasterData/" + path;
  }

  Shared<DatabaseConfig> m_Config = engine::New<DatabaseConfig>();
  engine::Ref<DatabaseSystem> m_Database;

 private:
  // Guards m_Published and m_Requests.
  std::mutex m_Lock;
  std::map<std::string, std::string> m_Published;
  std::vector<std::string> m_Requests;
  httplib::Server m_Server;
  std::thread m_Thread;
};

TEST_F(DatabaseSystemTest, FindsRowsByClassAndId) {
  Restart();
  EXPECT_FALSE(m_Database->GetMasterDataDict<Fruit>());
  // Unknown columns are skipped, null keeps the default, and a number may be given as text. The
  // second row with id 3 replaces the first but keeps its place, so the ids come out as 3, 1.
  Run(m_Database->ReadMasterDataFromString<Fruit>(R"([
      {"id": 3, "name": "plum", "price": 0, "is_sweet": false, "taste": [1]},
      {"id": 1, "name": null, "price": "12"},
      {"id": 3, "name": "late plum"}])"));
  ASSERT_TRUE(m_Database->IsDataReady<Fruit>());

  const Shared<Fruit> plum = m_Database->GetMasterData<Fruit>(3);
  EXPECT_EQ(plum->Name, "late plum");
  EXPECT_EQ(plum, m_Database->GetMasterData<Fruit>(3));
  EXPECT_EQ(m_Database->GetMasterData<Fruit>(1)->Name, "unnamed");
  EXPECT_EQ(m_Database->GetMasterData<Fruit>(1)->Price, 12);

  const Shared<Fruit> missing = m_Database->GetMasterData<Fruit>(2);
  EXPECT_EQ(missing->Id, 0);
  // A missing row is a new object on each call, with Id 0 and never null. Callers have to test the
  // Id.
  EXPECT_NE(missing, m_Database->GetMasterData<Fruit>(2));
  EXPECT_FALSE(m_Database->IsDataReady<Apple>());
  EXPECT_EQ(m_Database->GetMasterData<Apple>(3)->Id, 0);

  const auto copy = m_Database->GetMasterDataDict<Fruit>();
  std::vector<int32_t> ids;
  for (const auto& [id, row] : copy) ids.push_back(id);
  EXPECT_THAT(ids, ElementsAre(3, 1));
  // The dictionary handed out is a copy, so clearing it leaves both rows in the table.
  copy.Clear();
  EXPECT_EQ(m_Database->GetMasterDataDict(typeid(Fruit)).Count(), 2);

  // A cut-off list, a single object and an empty text are all refused, and the former rows stay.
  // The valid empty list below does replace them.
  for (const std::string text : {"[{\"id\": 4}", "{\"id\": 4}", ""}) {
    Run(m_Database->ReadMasterDataFromString<Fruit>(text));
    EXPECT_EQ(m_Database->GetMasterData<Fruit>(3), plum) << text;
  }
  Run(m_Database->ReadMasterDataFromString<Fruit>("[]"));
  EXPECT_TRUE(m_Database->GetMasterDataDict<Fruit>().IsEmpty());
}

TEST_F(DatabaseSystemTest, ReadsSingleRecordsAndServersThatAreFolders) {
  Write("data/version.json", R"({"Fruit": "1"})");
  Write("data/1/en/Fruit.json", R"([{"id": 1, "name": "apple"}])");
  // This address is a folder and has no slash at its end, unlike the one in the fixture. Both
  // forms must work.
  m_Config->Url = "file://" + m_Folder + "/data";
  Restart();
  Load("th");
  EXPECT_EQ(NameOfFirst(), "apple");

  std::vector<std::string> names;
  const auto keepName = [&](Fruit& fruit) { names.push_back(fruit.Name); };
  // The callback runs for a complete record only, so the cut-off "fig" adds nothing. A record read
  // this way does not enter the table either.
  Run(m_Database->DeserializeObject<Fruit>(R"({"id": 2, "name": "pear"})", keepName));
  Run(m_Database->DeserializeObject<Fruit>(R"({"id": 2, "name": "fig")", keepName));
  EXPECT_THAT(names, ElementsAre("pear"));
  EXPECT_EQ(m_Database->GetMasterData<Fruit>(2)->Id, 0);
}

TEST_F(DatabaseSystemTest, DownloadsOnlyWhatHasChanged) {
  Publish("version.json", R"({"Fruit": "a", "Tool": "1"})");
  Publish("a/en/Fruit.json", R"([{"id": 1, "name": "apple"}])");
  Publish("a/kr/Fruit.json", R"([{"id": 1, "name": "sagwa"}])");
  Restart();
  // Every name in the server's file is compared, even Tool, for which no class exists here.
  EXPECT_THAT(m_Database->GetOutdatedMetadata(), ElementsAre("Fruit", "Tool"));
  Load("en");
  Load("kr");
  EXPECT_THAT(Requests(), ElementsAre("a/en/Fruit.json", "a/kr/Fruit.json"));
  EXPECT_EQ(NameOfFirst(), "sagwa");

  Restart();
  // Fruit was saved with its version. Tool was not downloaded, so it remains outdated.
  EXPECT_THAT(m_Database->GetOutdatedMetadata(), ElementsAre("Tool"));
  Load("en");
  EXPECT_EQ(NameOfFirst(), "apple");
  // Both languages have their own copy, so loading kr last did not replace the English one.
  EXPECT_THAT(Requests(), ElementsAre());

  // A new version in one language also makes the copies in all other languages outdated.
  Publish("version.json", R"({"Fruit": "A"})");
  Publish("A/en/Fruit.json", R"([{"id": 1, "name": "new apple"}])");
  Publish("A/kr/Fruit.json", R"([{"id": 1, "name": "new sagwa"}])");
  Restart();
  // "a" and "A" are different versions, since they are compared exactly.
  EXPECT_THAT(m_Database->GetOutdatedMetadata(), ElementsAre("Fruit"));
  Load("en");
  EXPECT_EQ(NameOfFirst(), "new apple");
  // The English copy is up to date by now, but the Korean one still stems from version "a" and
  // must not be taken for current.
  Restart();
  Load("kr");
  EXPECT_EQ(NameOfFirst(), "new sagwa");

  m_Config->IsForceLoadData = true;
  // The copy is current, yet the setting makes the service ask the server again.
  Restart();
  Load("en");
  EXPECT_THAT(Requests(), ElementsAre("A/en/Fruit.json"));

  m_Config->IsForceLoadData = false;
  // Copies are kept apart by build mode, as the Dev folder in the cache paths shows, so this mode
  // starts without any.
  framework::ZarnFrameWorkStatic::Current().ModeBuild = framework::ZarnBuildMode::Qa;
  Restart();
  EXPECT_THAT(m_Database->GetOutdatedMetadata(), ElementsAre("Fruit"));
}

TEST_F(DatabaseSystemTest, FallsBackToOtherLanguages) {
  // Thai falls back to English and then to the file without a language, and English to the latter.
  // Korean has no fallback: it asks once and gives up, even though an English file is published.
  // Each case lists the requests in the order they must arrive.
  const struct {
    std::string Language;
    std::string Published;
    std::vector<std::string> Requests;
  } cases[] = {
      {"th", "1/en/Fruit.json", {"1/th/Fruit.json", "1/en/Fruit.json"}},
      {"en", "2/Fruit.json", {"2/en/Fruit.json", "2/Fruit.json"}},
      {"kr", "3/en/Fruit.json", {"3/kr/Fruit.json"}},
      {"th", "", {"4/th/Fruit.json", "4/en/Fruit.json", "4/Fruit.json"}},
  };
  int version = 0;
  for (const auto& expected : cases) {
    SCOPED_TRACE(expected.Requests.front());
    // A new version for each case makes the copy from the case before outdated. The doubled braces
    // stand for single ones in the format.
    Publish("version.json", engine::Format("{{\"Fruit\": \"{0}\"}}", ++version));
    Publish(expected.Published, R"([{"id": 1, "name": "apple"}])");
    Restart();
    Load(expected.Language);
    const std::vector<std::string> requests = Requests();
    EXPECT_EQ(requests, expected.Requests);
    // The search stops at the first file found, so the table is ready exactly when the last
    // request was for the published path.
    EXPECT_EQ(m_Database->IsDataReady<Fruit>(), requests.back() == expected.Published);
    if (!m_Database->IsDataReady<Fruit>()) {
      EXPECT_EQ(Logged.back(), "the table Fruit cannot be loaded");
    } else {
      // The result is saved as the English version.
      Load("en");
      EXPECT_THAT(Requests(), ElementsAre());
    }
  }
}

TEST_F(DatabaseSystemTest, SurvivesDamagedTexts) {
  Publish("version.json", R"({"Fruit": "1"})");
  // The server answers with success but not with a table, so the text itself has to be checked.
  Publish("1/en/Fruit.json", "<html>busy</html>");
  Restart();
  Load("en");
  EXPECT_FALSE(m_Database->IsDataReady<Fruit>());

  // Nothing of that was saved.
  Publish("1/en/Fruit.json", R"([{"id": 1, "name": "apple"}])");
  Restart();
  Load("en");
  EXPECT_EQ(NameOfFirst(), "apple");

  // The version still matches, so only reading the copy shows that it is broken. The service then
  // has to download it again.
  ASSERT_TRUE(engine::ReplaceFile(CacheFile("Dev/en/Fruit.txt"), "[{\"id\""));
  Restart();
  Load("en");
  EXPECT_EQ(NameOfFirst(), "apple");
  EXPECT_THAT(Requests(), ElementsAre("1/en/Fruit.json"));

  ASSERT_TRUE(engine::ReplaceFile(CacheFile("Dev/version.json"), "{"));
  Publish("version.json", "[]");
  Restart();
  // A broken local file leaves an empty dictionary, but a broken server file leaves none at all.
  // Without server versions the table is not loaded.
  EXPECT_TRUE(m_Database->LocalVersionDict.IsEmpty());
  EXPECT_FALSE(m_Database->ServerVersionDict);
  Load("en");
  EXPECT_FALSE(m_Database->IsDataReady<Fruit>());
}

TEST_F(DatabaseSystemTest, ReadsWhatIsEncryptedForItsKey) {
  const KeyPair keys;
  // The text has 273 bytes and so spans three blocks of 100, 100 and 73 bytes. The service must
  // join them again.
  const std::string text = R"([{"id": 1, "name": ")" + std::string(250, 'a') + "\"}]";
  Publish("version.json", keys.Encrypt(R"({"Fruit": "1"})"));
  Publish("1/en/Fruit.json", keys.Encrypt(text));
  m_Config->PublicKey = engine::New<engine::TextAsset>();
  m_Config->PublicKey->Text = keys.PublicKey();
  Restart();
  Load("en");
  EXPECT_EQ(NameOfFirst(), std::string(250, 'a'));
  // The copy is saved as it arrived, still encrypted, and as Base64 since the bytes are not text.
  // The padding used for signing has no random part, so encrypting again gives the same bytes to
  // compare with.
  EXPECT_EQ(engine::ReadWholeFile(CacheFile("Dev/en/Fruit.txt")),
            engine::EncodeBase64(keys.Encrypt(text)));
  Restart();
  Load("en");
  EXPECT_EQ(NameOfFirst(), std::string(250, 'a'));
  EXPECT_THAT(Requests(), ElementsAre());

  // The text comes from another key pair and cannot be read with the configured key. Loading is
  // forced, as the good copy would otherwise be used.
  Publish("1/en/Fruit.json", KeyPair().Encrypt(text));
  m_Config->IsForceLoadData = true;
  Restart();
  Load("en");
  EXPECT_FALSE(m_Database->IsDataReady<Fruit>());
}

}  // namespace
}  // namespace data
