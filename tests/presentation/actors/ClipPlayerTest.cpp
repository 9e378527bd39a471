/*
 * Plays clips and what hangs on them: timed events, texture shifts, uv edits of a mesh and random
 * fidgets. Each test gets its own folder of XML content, an application that reads from it and
 * simulated time in steps of 0.02 seconds. A test places a copy of a template, lets time pass or
 * samples directly, and then reads the state of the components.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/animation/Animator.h"
#include "engine/content/Assets.h"
#include "engine/content/Json.h"
#include "engine/core/Application.h"
#include "engine/core/Time.h"
#include "engine/device/Files.h"
#include "engine/reflect/Describe.h"
#include "presentation/actors/NPCAnimationController.h"
#include "presentation/actors/VornActorAnimation.h"
#include "presentation/actors/uv/UVAnimation.h"
#include "presentation/actors/uv/UVCustomMapper.h"
#include "presentation/actors/uv/UVTextureAnimation.h"

namespace presentation {
namespace {

using engine::Object;
using engine::Ref;
using engine::Vector2;
using testing::ElementsAre;

// The keys are paths below the content folder. Clip, events and texture frames share the one name
// ani_Cat in three folders. Equal bounds of 5 make the teacher's random pause predictable, and
// whichever of the three idle triggers is drawn leads to Fidget.
const std::map<std::string, std::string> Files = {
    {"ani_Cat.xml", R"xml(<AnimationClip Length="1"/>)xml"},
    {"AnimationEvents/ani_Cat.xml", R"xml(<AnimationEvent><events>
       <item time="0.01" type="ATTACKBEGIN"/><item time="0.41" type="ATTACKTIMEEND"/>
       <item time="0.61" type="ATTACKTIMEEND"/><item time="0.81" type="SKILLCOOLTIMEEND"/>
     </events></AnimationEvent>)xml"},
    {"UVAnimations/ani_Cat.xml", R"xml(<UVAnimation length="1"><frames>
       <item time="0.25" offset="1,0"/><item time="0.75" offset="2,0"/><item time="1" offset="3,0"/>
     </frames></UVAnimation>)xml"},
    {"Cat.xml", R"xml(<object><Animation Clips="ani_Cat"/><VornActorAnimation clipAnimation="."/>
       <MeshRenderer Shape="Quad"/></object>)xml"},
    {"Teacher.xml", R"xml(<object>
       <NPCAnimationController IsRandomSecondaryIdle="true" MinRandomTime="5" MaxRandomTime="5"/>
       <Animator><Controller Parameters="trigger Interact2, trigger secondaryidle1, trigger secondaryidle2, trigger secondaryidle3">
         <States><State Name="Idle" Clip="ani_Cat"/><State Name="Fidget" Clip="ani_Cat"/></States>
         <Transitions>
           <Way To="Fidget" When="secondaryidle1 or secondaryidle2 or secondaryidle3"/>
         </Transitions>
       </Controller></Animator></object>)xml"}};

class ClipPlayerTest : public testing::Test {
 protected:
  ~ClipPlayerTest() override { std::filesystem::remove_all(m_Folder); }

  static std::string WriteContent() {
    std::string folder = testing::TempDir() + "clips-XXXXXX";
    // mkdtemp overwrites the six X in place, so it needs a writable string that ends with them.
    mkdtemp(folder.data());
    for (const auto& [name, text] : Files) {
      const std::filesystem::path file = folder + "/" + name;
      std::filesystem::create_directories(file.parent_path());
      engine::ReplaceFile(file.string(), text);
    }
    return folder;
  }
  static Ref<Object> Place(const char* path) {
    return Object::Copy(engine::Assets::Current().LoadTemplate(path));
  }
  static float OffsetOf(const Object& object) {
    return object.GetComponent<engine::Renderer>()->Overrides.GetVector("_MainTex_ST").z;
  }
  void Run(double seconds) {
    // Starting at half a step keeps rounding from adding or losing one: Run(0.5) makes 25 steps,
    // the last at 0.49.
    for (double run = 0.01; run < seconds; run += 0.02) m_Application.Step(0.02);
  }

  // Members are initialised in this order: the folder must be filled before the application gets
  // its path, and the scope needs a finished application.
  std::string m_Folder = WriteContent();
  engine::Application m_Application{{.ContentFolders = {m_Folder}}};
  engine::Application::Scope m_Scope{m_Application};
};

TEST_F(ClipPlayerTest, TellsTheMomentsOfANamedClip) {
  using Type = AnimationEvent::TYPE;
  const Ref<Object> cat = Place("Cat");
  VornActorAnimation& body = *cat->GetComponent<VornActorAnimation>();
  std::vector<Type> heard;
  body.animationEventCallback = [&](const AnimationEvent::Event& event) {
    heard.push_back(event.type);
  };
  body.CacheCharacterAnimationNames("Cat");
  body.PlayAnimation(data::AnimationType::IsWalkToFront);
  EXPECT_FALSE(body.IsPlaying());
  body.PlayAnimation(data::AnimationType::Attack1);
  EXPECT_FLOAT_EQ(body.GetCooltime(), 0.81f);
  Run(0.5);
  EXPECT_THAT(heard, ElementsAre(Type::ATTACKBEGIN, Type::ATTACKTIMEEND));
  EXPECT_EQ(OffsetOf(*cat), 1);
  // The end at 0.41 has passed, but the attack lasts until the last ATTACKTIMEEND at 0.61.
  EXPECT_TRUE(body.IsAttackTime());
  Run(0.2);
  EXPECT_FALSE(body.IsAttackTime());
  Run(2);
  // After 2.7 seconds the clip of one second has told its four events only once.
  EXPECT_EQ(heard.size(), 4);
}

TEST_F(ClipPlayerTest, ShiftsATextureByTheFrameThatIsDue) {
  const Ref<Object> cat = Place("Cat");
  const auto shifts = UVAnimation::Get("ani_Cat");
  shifts->renderer = cat->GetComponent<engine::Renderer>();
  // A frame holds until the next one is due, and longer times wrap: 2.5 counts as 0.5 and shows
  // the frame of 0.25. Exactly 1.0 does not wrap to 0, and before the first frame the offset is 0.
  for (const auto& [time, offset] : {std::pair(0.1f, 0), {2.5f, 1}, {1.0f, 3}, {1.8f, 2}}) {
    shifts->SampleAnimation(time);
    EXPECT_EQ(OffsetOf(*cat), offset) << time;
  }
  UVAnimation::Return(shifts);
  EXPECT_FALSE(shifts->renderer);
  // The returned animation is lent again. While it is out, a second request gets another one.
  EXPECT_EQ(UVAnimation::Get("ani_Cat"), shifts);
  EXPECT_NE(UVAnimation::Get("ani_Cat"), shifts);
  EXPECT_FALSE(UVAnimation::Get("ani_Dog"));

  cat->AddComponent<UVTextureAnimation>();
  m_Application.Step(0.25);
  EXPECT_EQ(cat->GetComponent<engine::Renderer>()->SharedMaterial()->TextureOffset,
            Vector2(0.75f, 0.5f));
}

TEST_F(ClipPlayerTest, SkinsOnlyItsOwnCopyOfAMesh) {
  const auto renderer = Place("Cat")->GetComponent<engine::MeshRenderer>();
  const auto shared = renderer->SharedMesh = renderer->ShownMesh();
  const std::vector<Vector2> before = shared->Uvs;
  FileMapper file = FileMapper::Of(*shared, 1, 3);
  file.mapper_data.Set(7, {.uv_Offset = {0.5f, 0}});
  const auto texture = engine::New<engine::Texture>(1, 1);
  UVCustomMapper mapper(renderer, engine::WriteJson(file), {texture});
  mapper.DrawUV(7);
  // An unknown key throws and leaves the drawing of 7 in place, as the next check shows.
  EXPECT_ANY_THROW(mapper.DrawUV(8));
  const Vector2 shift(0.5f, 0);
  EXPECT_THAT(renderer->ShownMesh()->Uvs,
              ElementsAre(before[0], before[1] + shift, before[2] + shift, before[3]));
  EXPECT_EQ(renderer->SharedMaterial()->MainTexture, texture);
  EXPECT_EQ(shared->Uvs, before);
}

TEST_F(ClipPlayerTest, LetsAFigureFidgetAfterAPauseThatTriggersPostpone) {
  const Ref<Object> teacher = Place("Teacher");
  Run(3);
  teacher->GetComponent<NPCAnimationController>()->SetTrigger(NPCAnimationType::Interact2);
  // The pause of 5 seconds starts anew at the trigger. Without that the figure would fidget before
  // this run ends, 8.8 seconds after the start. Now it does so between 5.8 and 6.2 seconds after
  // the trigger.
  Run(5.8);
  EXPECT_EQ(teacher->GetComponent<engine::Animator>()->CurrentState(), "Idle");
  Run(0.4);
  EXPECT_EQ(teacher->GetComponent<engine::Animator>()->CurrentState(), "Fidget");
}

}  // namespace
}  // namespace presentation
