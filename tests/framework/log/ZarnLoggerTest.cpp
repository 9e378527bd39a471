/*
 * Checks the path of a log line from the engine or the game through the hub to its loggers and
 * files. The hub keeps recent messages, filters and colours them and passes them on, while the
 * file logger writes them and sets older files aside. Tests open files in the application's
 * persistent folder and read them back as text. The last test covers the reading of source
 * positions from messages and stack traces.
 */
#include "framework/log/ZarnLogger.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <thread>

#include "engine/core/Application.h"
#include "framework/log/ZarnLoggerFile.h"

namespace framework {
namespace {

class ZarnLoggerTest : public testing::Test {
 protected:
  // Initialises the logger within the scope of the given application. It is not connected to the
  // hub; that takes AddLogger.
  std::shared_ptr<ZarnLoggerFile> OpenFile(engine::Application& application) {
    engine::Application::Scope scope(application);
    ZarnLogConfig config;
    config.FileName = "test.log";
    auto logger = std::make_shared<ZarnLoggerFile>();
    logger->Init(config);
    return logger;
  }
  // A file that cannot be opened reads as empty, just like one without content.
  static std::string Read(const std::string& path) {
    std::ifstream file(path);
    return {std::istreambuf_iterator<char>(file), {}};
  }

  engine::Application m_Application;
  engine::Application::Scope m_Scope{m_Application};
  ZarnLogger& m_Hub = ZarnLogger::Current();
};

// Writes to the log while it handles a log line. That must not cause an endless loop.
class Chatterbox : public ZarnILogger {
 public:
  void Log(const ZarnLogInfo& info) override {
    ++Heard;
    engine::LogMessage("I heard " + info.Message);
  }
  int Heard = 0;
};

TEST_F(ZarnLoggerTest, WritesOneLineAMessage) {
  engine::LogMessage("before");
  // The message logged before this call must reach the file too: the new logger is given the
  // earlier ones.
  m_Hub.AddLogger(OpenFile(m_Application), true);
  // The thread opens its own scope before it logs. It is joined at once, so its line has been
  // written before the file is read.
  std::thread([this] {
    engine::Application::Scope scope(m_Application);
    engine::LogError("two\nlines");
  }).join();
  const std::string text = Read(m_Application.PersistentFolder() + "/test.log");
  // The line break within the message has become a space, which keeps one line for each message.
  // The breaks inside the raw string are part of the pattern.
  EXPECT_TRUE(
      std::regex_match(text, std::regex(R"([-\d]{10} [:\d]{8}\.\d{3} \[Engine\] \d+\.\d{4} : before
[-\d]{10} [:\d]{8}\.\d{3} \[Engine\] \d+\.\d{4} : two lines
)"))) << text;
}

TEST_F(ZarnLoggerTest, EarlierLogsStayUntilTheyAreTooLarge) {
  namespace fs = std::filesystem;
  const fs::path folder = m_Application.PersistentFolder();
  const auto write = [&](const char* name, const std::string& text) {
    std::ofstream(folder / name) << text;
  };
  write("test.log", "yesterday's complaint");
  write("test-2020-01-02-000000.log", "later");
  write("test-2020-01-01-000000.log", "older");
  // This file alone fills the limit. Together with the newer logs it exceeds it, so the oldest has
  // to go.
  fs::resize_file(folder / "test-2020-01-01-000000.log", ZarnLoggerFile::MostKeptBytes);
  write("other.log", "");
  // Opening moves the old test.log to a name that begins with "test-" and starts an empty one. The
  // logger is not kept, so the file is free for the next opening.
  OpenFile(m_Application);

  std::string kept;
  for (const auto& entry : fs::directory_iterator(folder)) {
    const std::string name = entry.path().filename();
    if (name.starts_with("test-")) kept += Read(entry.path()) + ";";
    EXPECT_NE(name, "test-2020-01-01-000000.log");
  }
  EXPECT_THAT(kept, testing::HasSubstr("yesterday's complaint;"));
  EXPECT_THAT(kept, testing::HasSubstr("later;"));
  EXPECT_EQ(Read(folder / "test.log"), "");

  // Now the latest log is over the limit by itself, and it must still be kept when it is set
  // aside.
  fs::resize_file(folder / "test.log", ZarnLoggerFile::MostKeptBytes + 1);
  OpenFile(m_Application);
  std::uintmax_t largest = 0;
  for (const auto& entry : fs::directory_iterator(folder)) {
    largest = std::max(largest, entry.file_size());
  }
  EXPECT_GT(largest, ZarnLoggerFile::MostKeptBytes) << "the latest one always stays";
}

TEST_F(ZarnLoggerTest, ProcessesDoNotShareAFile) {
  const auto first = OpenFile(m_Application);
  // first is still open, so second has to write elsewhere, and test.log ends with the line of
  // first. The info was filled in by hand without a time, hence 0.0000.
  const auto second = OpenFile(m_Application);
  ZarnLogInfo info;
  info.Message = "first";
  first->Log(info);
  info.Message = "second";
  second->Log(info);
  EXPECT_THAT(Read(m_Application.PersistentFolder() + "/test.log"),
              testing::EndsWith(" 0.0000 : first\n"));
}

TEST_F(ZarnLoggerTest, KeepsTheLastThousandAndSurvivesLoggersThatLog) {
  auto chatterbox = std::make_shared<Chatterbox>();
  m_Hub.AddLogger(chatterbox, false);
  // Adding the same logger again has no effect; otherwise it would hear every message twice.
  m_Hub.AddLogger(chatterbox, false);
  EXPECT_EQ(m_Hub.GetLogger<Chatterbox>(), chatterbox);
  EXPECT_FALSE(m_Hub.GetLogger<ZarnLoggerFile>());
  engine::Local<engine::Log>().PrintsToConsole = false;
  for (int i = 0; i <= 1000; ++i) engine::LogMessage(std::to_string(i));
  // The loop sends 0 to 1000, which is 1001 messages. The logger's own replies do not come back to
  // it.
  EXPECT_EQ(chatterbox->Heard, 1001);
  EXPECT_EQ(m_Hub.RecentMessages().size(), 1000u);
  // Of 1001 messages the oldest, "0", was dropped. Had the replies been kept as well, the list
  // would begin much later.
  EXPECT_EQ(m_Hub.RecentMessages().front().Message, "1");
}

TEST_F(ZarnLoggerTest, ColoursAndFiltersTheGamesOwnMessages) {
  m_Hub.SetChannelColor({{ZarnLogChannel::Dialog, engine::Color::Red}});
  // A message for which the filter returns false is not even kept among the recent ones.
  m_Hub.AddFilter(
      [](const ZarnLogInfo& info) { return info.Severity != ZarnLogSeverity::Message; });
  m_Hub.Log(ZarnLogChannel::Dialog, nullptr, ZarnLogSeverity::Message, "dropped");
  m_Hub.Log(ZarnLogChannel::Dialog, nullptr, ZarnLogSeverity::Error, "kept");
  ASSERT_EQ(m_Hub.RecentMessages().size(), 1u);
  // The colour encloses the text and leaves out the channel in front.
  EXPECT_EQ(m_Hub.RecentMessages()[0].GetMessage(false, true),
            "[Dialog] : <color=#FF0000>kept</color>");
}

TEST(ZarnLogStackFrameTest, IsReadFromCompilersAndPlatforms) {
  const auto frame = ZarnLogStackFrame::FromMessage("Hall.xml(12,5): there is no such member");
  ASSERT_TRUE(frame);
  // Keeps the file and the line, 12, and drops the column, 5.
  EXPECT_EQ(frame->GetFormattedFileName(), "Hall.xml,12");
  // Brackets without a position in them give no frame.
  EXPECT_FALSE(ZarnLogStackFrame::FromMessage("nothing (to see) here"));
  const auto frames = ZarnLogStackFrame::FromText("battle.Hall.Open () (at src/Hall.cpp:7)\nodd\n");
  // The line "odd" fits no known form but still gets a frame, so no line of a trace is lost.
  ASSERT_EQ(frames.size(), 2u);
  // The last dot separates the class, battle.Hall, from the method, Open.
  EXPECT_EQ(frames[0].GetFormattedMethodNameWithFileName(),
            "battle.Hall,Open, (at src/Hall.cpp,7)");
}

}  // namespace
}  // namespace framework
