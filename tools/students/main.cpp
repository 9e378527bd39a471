/*
 * Renders a picture of students side by side, each look once from the front and once from behind.
 * The names in a look are searched for in the design tables, and what is found becomes the clothes
 * or the weapon of a player on the stage. All players are added first, then the stage is dressed,
 * given time and drawn once before the frame is saved.
 */
#include <cstdio>
#include <sstream>

#include "../../tests/presentation/BodyStage.h"

using data::DatabaseSystem;
using Look = net::ClassAppearance;

namespace {

constexpr const char* Usage =
    "Usage: royale_students FILE.png [--far] LOOK...\n"
    "Shows students from the front and from behind; --far as in a match. A look names assets:\n"
    "  girl,Bob2,Fencer8,StrawHat,RoundGlasses,Foil1\n";

using Slot = int32_t Look::*;

// The caller must handle weapons beforehand, because a subtype without a case here ends up on the
// lower back.
Slot SlotOf(const data::Equipment& row) {
  switch (row.SubType) {
    case net::EquipmentSubType::UpperHead:
      return &Look::HeadTopId;
    case net::EquipmentSubType::MiddleHead:
      return &Look::HeadMidId;
    case net::EquipmentSubType::LowerHead:
      return &Look::HeadLowId;
    case net::EquipmentSubType::UpperBody:
      return &Look::BodyId;
    case net::EquipmentSubType::Back:
      return &Look::UpperBackId;
    default:
      return &Look::LowerBackId;
  }
}

// The slash makes the whole last part of the path count, so Hat does not find a path that ends in
// /StrawHat.
bool IsNamed(const std::string& path, const std::string& name) {
  return path.ends_with("/" + name);
}

void PutOn(presentation::BodyStage::Player& player, const std::string& name,
           DatabaseSystem& tables) {
  bool isKnown = name == "girl";
  if (isKnown) player.GenderId = 2;
  for (const auto& [id, row] : tables.GetMasterDataDict<data::ObjectColor>()) {
    if (!IsNamed(row->AssetPath, name)) continue;
    const bool isHair = row->AssetPath.find("/Hair/") != std::string::npos;
    player.Wears.push_back({isHair ? &Look::HairStyleId : &Look::UniformId, row->ObjectId});
    player.Wears.push_back({isHair ? &Look::HairColorId : &Look::UniformColorId, row->ColorId});
    isKnown = true;
  }
  for (const auto& [id, row] : tables.GetMasterDataDict<data::Equipment>()) {
    // The first match wins, and a name that is already known from above is not looked up among the
    // equipment.
    if (isKnown || !IsNamed(row->AssetPath, name)) continue;
    if (row->SubType == net::EquipmentSubType::Weapon) {
      player.WeaponId = id;
    } else {
      player.Wears.push_back({SlotOf(*row), id});
    }
    isKnown = true;
  }
  if (!isKnown) std::fprintf(stderr, "Nothing is called %s.\n", name.c_str());
}

}  // namespace

int main(int count, char** arguments) {
  std::vector<std::string> looks(arguments + 1, arguments + count);
  const bool isFar = std::erase(looks, "--far") > 0;
  if (looks.size() < 2) {
    std::fputs(Usage, stderr);
    return 2;
  }
  const std::string picture = looks.front();
  looks.erase(looks.begin());

  presentation::BodyStage stage;
  if (!isFar) {
    stage.Camera->IsOrthographic = true;
    // The view grows from the seventh look on: 0.38 * 7 = 2.66, whereas six looks give 2.28 and
    // keep the minimum of 2.5.
    stage.Camera->OrthographicSize = std::max(2.5f, 0.38f * float(looks.size()));
  }
  const float distance = isFar ? 1.6f : 1.25f;
  const float row = isFar ? 2.2f : 3;
  int32_t id = 0;
  for (const bool isTurned : {false, true}) {
    for (std::size_t i = 0; i < looks.size(); ++i) {
      // Centres the row on x = 0: three looks at a distance of 1.25 stand at -1.25, 0 and 1.25.
      const float x = (float(i) - float(looks.size() - 1) / 2) * distance;
      presentation::BodyStage::Player player{.Id = ++id, .At = {x, 0, isTurned ? 0 : -row}};
      std::istringstream names(looks[i]);
      for (std::string name; std::getline(names, name, ',');) {
        PutOn(player, name, presentation::BodyStage::Tables());
      }
      // The angles are 180 degrees apart, so the two copies of a look show opposite sides.
      stage.Add(player).GetObject().SetEulerAngles({0, isTurned ? 20.0f : 200.0f, 0});
    }
  }
  stage.Dress();
  stage.Pass(0.5);
  stage.Draw();
  for (const std::string& problem : stage.Problems) std::fprintf(stderr, "%s\n", problem.c_str());
  // Inverted because a process reports success with 0. The problems printed above do not change
  // the result.
  return !engine::SaveFrame(picture);
}
