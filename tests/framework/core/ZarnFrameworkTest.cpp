/*
 * Checks the life of the services, the two kinds of single instance, and the helpers for classes,
 * text and numbers. Logging services append their events to one string, so a test can compare the
 * whole order of calls at once. The fixture gives each test its own application, and Start fills
 * in the list of services while the object is still switched off. The helper tests at the end need
 * no application.
 */
#include "framework/core/ZarnFramework.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "engine/reflect/Describe.h"
#include "framework/core/InstanceObject.h"
#include "framework/core/ZarnClassUtility.h"
#include "framework/core/ZarnFrameConvert.h"
#include "framework/core/ZarnReflectionHelpers.h"

namespace framework {
namespace {

using engine::Object;
using engine::Ref;

// The recorded events of the services.
std::string& Log() {
  // The text belongs to the current application, so each test of the fixture begins with an empty
  // log.
  return engine::Local<std::string>();
}

class LoggedSystem : public ZarnBaseSystem {
 public:
  void OnCreate() override { Log() += "create" + Name() + " "; }
  void Init(engine::Shared<ZarnBaseConfig> config) override {
    ZarnBaseSystem::Init(config);
    Log() += "init" + Name() + " ";
  }
  void SysRelease() override { Log() += "release" + Name() + " "; }
  void Shutdown() override { Log() += "shut" + Name() + " "; }
  // The first letter of the registered short name stands for the service, so BetterBSystem logs as
  // B, just like its base.
  std::string Name() const { return std::string(GetClass()->ShortName()).substr(0, 1); }
};
class ASystem : public LoggedSystem {};
class BSystem : public LoggedSystem {};
class BetterBSystem : public BSystem {};
class CSystem : public LoggedSystem {
 public:
  // Throws before anything is logged, so a failed initialisation leaves no entry.
  void Init(engine::Shared<ZarnBaseConfig>) override { throw std::runtime_error("on purpose"); }
};

REGISTER_CLASS(ASystem, "Test.ASystem");
REGISTER_CLASS(BSystem, "Test.BSystem");
REGISTER_CLASS(BetterBSystem, "Test.BetterBSystem");
REGISTER_CLASS(CSystem, "Test.CSystem");

class ZarnFrameworkTest : public testing::Test {
 protected:
  Ref<ZarnFramework> Start(std::vector<std::string> services) {
    Ref<Object> object = Object::Create("Framework");
    object->SetActive(false);
    Ref<ZarnFramework> framework = object->AddComponent<ZarnFramework>();
    framework->m_SystemNameList = std::move(services);
    object->SetActive(true);
    return framework;
  }

  engine::Application m_Application;
  engine::Application::Scope m_Scope{m_Application};
};

TEST_F(ZarnFrameworkTest, CreatesAllThenInitialisesInOrderAndEndsInReverse) {
  Start({"Test.ASystem", "Test.BetterBSystem"});
  EXPECT_TRUE(ZarnFrameWorkStatic::Current().SystemInit);
  // The lookup accepts a base class: the list names only BetterBSystem, and asking for BSystem
  // finds it.
  EXPECT_TRUE(ZarnFramework::GetSystem<BSystem>());
  EXPECT_FALSE(ZarnFramework::GetSystem<CSystem>());
  ZarnFramework::I().OnQuit();
  // All services are released in reverse before the first is shut down, so a service can still
  // reach the others while it is released.
  EXPECT_EQ(Log(), "createA createB initA initB releaseB releaseA shutB shutA ");
  m_Application.Step(0);
  EXPECT_FALSE(ZarnFramework::GetSystem<BSystem>());
}

TEST_F(ZarnFrameworkTest, StopsAtAFailingService) {
  Start({"Test.ASystem", "Test.CSystem", "Test.BSystem"});
  EXPECT_FALSE(ZarnFrameWorkStatic::Current().SystemInit);
  // All three are created before A is initialised. C then throws, B is never initialised, and the
  // exception does not leave Start.
  EXPECT_EQ(Log(), "createA createC createB initA ");
}

TEST_F(ZarnFrameworkTest, AnUnknownServiceStopsBeforeAnyIsInitialised) {
  Start({"Test.ASystem", "Test.NoSystem"});
  // The unknown name turns up while services are being created, when A exists but nothing has been
  // initialised.
  EXPECT_EQ(Log(), "createA ");
  EXPECT_FALSE(ZarnFrameWorkStatic::Current().SystemInit);
}

TEST_F(ZarnFrameworkTest, ASecondApplicationObjectRemovesItself) {
  Ref<ZarnFramework> first = Start({"Test.ASystem"});
  Ref<ZarnFramework> second = Start({"Test.BSystem"});
  // The second object goes away only with the next step, but its service is never created, as the
  // log shows.
  m_Application.Step(0);
  EXPECT_TRUE(first);
  EXPECT_FALSE(second);
  EXPECT_EQ(Log(), "createA initA ");
}

class Manager : public ZarnSingleton<Manager> {
 public:
  // Asking for the instance inside Init shows that it is already known by then, so a singleton may
  // use itself here.
  void Init() override { Log() += &I() == this ? "init " : "another "; }
};

TEST_F(ZarnFrameworkTest, ASingletonIsFoundOrMade) {
  EXPECT_FALSE(Manager::Existing());
  Manager& made = Manager::I();
  EXPECT_EQ(made.GetObject().Name(), "Temp Instance of framework.(anonymous namespace).Manager");
  // While the first manager lives, the second is neither chosen nor initialised, so the log holds
  // one entry. Once the first is destroyed, the next request finds the second instead of making a
  // new object.
  Object::Create("second")->AddComponent<Manager>();
  EXPECT_EQ(&Manager::I(), &made);
  EXPECT_EQ(Log(), "init ");
  made.GetObject().DestroyNow();
  EXPECT_EQ(Manager::I().GetObject().Name(), "second");
}

class Marker : public InstanceObject<Marker> {};

TEST_F(ZarnFrameworkTest, AnInstanceObjectIsRememberedButNotMade) {
  EXPECT_FALSE(Marker::Instance());
  const Ref<Marker> first = Object::Create("first")->AddComponent<Marker>();
  // The first component stays the instance; a later one does not replace it.
  Object::Create("second")->AddComponent<Marker>();
  EXPECT_EQ(Marker::Instance(), first);
}

TEST(ZarnReflectionHelpersTest, OnlyLeavesCount) {
  const auto leaves = ZarnReflectionHelpers::GetAllDerivedTypes(typeid(LoggedSystem));
  // Four registered classes derive from LoggedSystem, but BSystem has a class below it and is left
  // out.
  ASSERT_EQ(leaves.size(), 3u);
  EXPECT_EQ(leaves[1]->FullName(), "Test.BetterBSystem");
  // The short name alone is not enough without the Test. in front.
  EXPECT_EQ(ZarnReflectionHelpers::GetTypeFromAssembly("BetterBSystem", ""), nullptr);
}

TEST(ZarnClassUtilityTest, ReadsConfigurationText) {
  // Comments are removed before lines are split into keys and values, except where the marks stand
  // inside quotes. In the last case the doubled quote belongs to the string, so only the final
  // slashes begin a comment. A comment that is never closed stays as text, lines without an equals
  // sign are dropped, and spaces around the sign are kept.
  const std::pair<const char*, std::string> cases[] = {
      {"ServerMode=Client// the phone\nOther=1", "ServerMode:Client Other:1 "},
      {"/* a=1\r\n b=2 */c=3", "c:3 "},
      {"url=\"http://x\"", "url:\"http://x\" "},
      {"a=1=2\na=3\nnothing\n\nb = 4", "a:3 b : 4 "},
      {"x=/* open", "x:/* open "},
      {"x=@\"a//b\"\"c\"//d", "x:@\"a//b\"\"c\" "},
  };
  for (const auto& [text, expected] : cases) {
    std::string found;
    for (const auto& [key, value] : ZarnClassUtility::DeserializeConfigFile(text)) {
      found += key + ":" + value + " ";
    }
    EXPECT_EQ(found, expected) << text;
  }
  EXPECT_EQ(ZarnClassUtility::DNSLookup("localhost"), "127.0.0.1");
  // A name that can't be resolved comes back unchanged.
  EXPECT_EQ(ZarnClassUtility::DNSLookup("no such host"), "no such host");
}

// Must keep its own place on the call stack: level 0 is this function and level 1 its caller. If
// it were inlined, its name could be missing.
[[gnu::noinline]] std::string AskForNames() {
  return ZarnClassUtility::GetCurrentMethod(0) + " " + ZarnClassUtility::GetCurrentMethod(1);
}

TEST(ZarnClassUtilityTest, NamesTheFunctionsThatCallIt) {
  EXPECT_THAT(AskForNames(), testing::MatchesRegex(".*AskForNames.* .*NamesTheFunctions.*"));
  EXPECT_EQ(ZarnClassUtility::GetCurrentMethod(1000), "");
}

TEST(ZarnClassUtilityTest, SplitsNamesAndReadsNumbers) {
  const std::pair<const char*, const char*> names[] = {{"MaxHitPoint", "Max Hit Point"},
                                                       {"BonusAGI", "BonusAGI"},
                                                       {"BaseBonusAGI", "Base BonusAGI"},
                                                       {"OCDCRate", "OCDCRate"}};
  // In these names a space goes between a small letter and a capital that is followed by another
  // small letter. BaseBonusAGI is therefore split once, and a run of capitals stays joined to its
  // neighbours.
  for (const auto& [name, text] : names) EXPECT_EQ(ZarnClassUtility::SplitCamelCase(name), text);
  EXPECT_EQ(ZarnDatabaseUtility::ConvertIntFromString("-70000"), -70000);
  // A value outside the range of the type gives 0 instead of wrapping: -70000 is below -32768.
  EXPECT_EQ(ZarnDatabaseUtility::ConvertShortFromString("-70000"), 0);
  EXPECT_EQ(ZarnDatabaseUtility::ConvertSbyteFromString("-128"), -128);
  EXPECT_EQ(ZarnDatabaseUtility::ConvertFloatFromString("1.5"), 1.5f);
  EXPECT_EQ(ZarnDatabaseUtility::ConvertFloatFromString("much"), 0);
}

TEST(ZarnFrameConvertTest, DatesAndDurationsAndSizes) {
  const auto date = *engine::DateTime::FromCalendar(2024, 1, 31, 23, 59, 59, 123);
  // The digits are year, month, day, hour, minute, second and milliseconds, each padded to full
  // width.
  EXPECT_EQ(ZarnFrameConvert::MSec_DateToInt(date), 20240131235959123u);
  EXPECT_EQ(ZarnFrameConvert::MSec_IntToDate(20240131235959123u), date);
  // Month 13 does not exist, so the default date comes back.
  EXPECT_EQ(ZarnFrameConvert::Sec_IntToDate(20231301000000u), engine::DateTime());
  // 3725 is 3600 + 2 * 60 + 5. Minutes are padded to two digits only after an hour, and less than
  // a second gives no text.
  EXPECT_EQ(ZarnFrameConvert::Sec_FloatToString(3725), "1시 02분 05초");
  EXPECT_EQ(ZarnFrameConvert::Sec_FloatToString(125), "2분 05초");
  EXPECT_EQ(ZarnFrameConvert::Sec_FloatToString(0.5f), "");
  // Units step by 1024, so 1536 is 1.5 KB. A negative size counts as 0.
  const std::pair<double, const char*> sizes[] = {
      {1048576, "1 MB"}, {1536, "1.5 KB"}, {512, "512 BT"}, {0, "0 BT"}, {-5, "0 BT"}};
  for (const auto& [size, text] : sizes) EXPECT_EQ(ZarnSize::ByteToString(size), text);
}

}  // namespace
}  // namespace framework
