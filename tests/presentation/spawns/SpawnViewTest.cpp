/*
 * Drops one airdrop again and again onto a single pooled object and checks what SpawnView makes of
 * it as time passes: collider, glow, burst and warp-in effect. DropParcel hands over a fresh
 * record, after which a test lets time pass and looks at the object. A separate test measures the
 * box and shop templates.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>

#include "../BodyStage.h"
#include "battle/client/spawns/VornSpawnObject.h"
#include "data/catalogue/VornActorObjects.h"
#include "data/config/GameConfigModel.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/physics/BoxCollider.h"
#include "presentation/effects/ParticleEffect.h"
#include "presentation/spawns/SpawnViews.h"

namespace presentation {
namespace {

class SpawnViewTest : public testing::Test, public BodyStage {
 protected:
  // Runs after the test body, so an entry left in Problems fails a test whose own expectations all
  // held.
  ~SpawnViewTest() override { EXPECT_EQ(Problems, std::vector<std::string>()); }

  // Always reuses the same object, as a pool does.
  void DropParcel(bool isOpened) {
    const auto record = engine::New<net::SpawnData>();
    record->ObjectType = framework::ObjectType::AlertDrop;
    record->DropItemType = net::ZarnDropItemType::AirDropBox;
    record->Position = engine::New<net::Position>();
    record->IsOpened = isOpened;
    // The object may still carry its previous life, so it is disposed of before it takes the new
    // record.
    m_Parcel->Dispose();
    m_Parcel->Init(record, m_Asset);
    m_Object->GetOrAddComponent<SpawnView>()->Show(*m_Parcel);
  }
  bool CanBeTapped() const { return m_Object->GetComponent<engine::BoxCollider>()->IsEnabled(); }
  bool Shows(const std::string& particle) const { return bool(m_Object->Find(particle)); }

  // The order of these three fields matters: the copy needs the asset, and the parcel component
  // needs the copy.
  const engine::Shared<data::VornActorItemObject> m_Asset =
      engine::Assets::Current().Load<data::VornActorItemObject>(
          "ScriptableObject/Reward/ParcelFromHome");
  const engine::Ref<engine::Object> m_Object = engine::Object::Copy(m_Asset->ItemTemplate);
  const engine::Ref<battle::client::VornSpawnObject> m_Parcel =
      m_Object->GetOrAddComponent<battle::client::VornSpawnObject>();
};

// Their buttons appear at a distance from the middle.
TEST_F(SpawnViewTest, BoxesAndShopsAreInReachOfWhoeverStandsAgainstThem) {
  constexpr float Body = 0.3F;
  // The setting is a squared distance: a value of 4 would give a reach of 2.
  const float reach = std::sqrt(data::GameConfigModel::I().VisibleTriggerDistance);
  for (const char* folder : {"Reward", "Shop"}) {
    for (const auto& file :
         std::filesystem::directory_iterator(std::string("content/ScriptableObject/") + folder)) {
      const auto asset = engine::Assets::Current().Load<data::VornActorItemObject>(
          std::string("ScriptableObject/") + folder + "/" + file.path().stem().string());
      if (!asset->ItemTemplate) continue;
      const auto thing = engine::Object::Copy(asset->ItemTemplate);
      const auto mesh = thing->Find("Body")->GetComponent<engine::MeshRenderer>();
      // Height is ignored. A corner at x 0.9 and z 1.2 is 1.5 away, so with the body's 0.3 it
      // needs a reach of 1.8.
      for (const auto& corner : {mesh->WorldBounds().Min(), mesh->WorldBounds().Max()})
        EXPECT_LE(corner.XZ().Length() + Body, reach) << file.path();
    }
  }
}

TEST_F(SpawnViewTest, AnAirdropFallsGlowsAndOpensInEachOfItsLives) {
  // The second round fails if the first leaves its burst, glow or disabled collider behind.
  for (int life = 0; life < 2; ++life) {
    DropParcel(false);
    Pass(0.1);
    EXPECT_FALSE(CanBeTapped());
    Pass(0.1);
    EXPECT_TRUE(CanBeTapped() && Shows("BoxGlow"));
    EXPECT_EQ(engine::FindFirst<ParticleEffect>()->GetObject().Name(), "P_WarpIn");

    m_Parcel->ActiveBox();
    Pass(0.9);
    EXPECT_FALSE(CanBeTapped());
    EXPECT_TRUE(Shows("BoxBurst"));
    Pass(0.2);
    EXPECT_FALSE(Shows("BoxGlow") || Shows("BoxBurst"));
  }
}

TEST_F(SpawnViewTest, AnAirdropThatIsOpenAlreadyStaysDark) {
  DropParcel(true);
  Pass(0.5);
  EXPECT_FALSE(CanBeTapped() || Shows("BoxGlow"));
  EXPECT_FALSE(engine::FindFirst<ParticleEffect>());
}

}  // namespace
}  // namespace presentation
