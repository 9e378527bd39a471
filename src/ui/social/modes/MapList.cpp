/*
 * Builds the map cells once by copying a template, and later changes modes by switching existing
 * cells on and off. AddMapsOf must have run for a mode before Show can offer its maps, and a
 * second run for the same mode would add its cells twice. A click on a cell, the template
 * included, goes through Select to OnMapSelected. Pictures arrive on their own, after the cells
 * exist.
 */
#include "ui/social/modes/MapList.h"

#include "battle/world/VornWorldMapObject.h"
#include "data/localize/LocalizeSystem.h"
#include "data/masterdata/DatabaseSystem.h"
#include "data/tables/MapTables.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/core/ZarnFramework.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"

namespace ui {
namespace {

using engine::Ref;
using engine::Shared;
using framework::ZarnFramework;

void LoadPicture(Ref<VornMapSelectionCell> cell, const data::WorldMap& map) {
  const auto loader = ZarnFramework::GetSystem<framework::ZarnResourceSystem>()->Loader();
  const std::string path = framework::Settings()->GetPathVariantsQuality(map.AssetPath);
  loader->StartLoadAssetBundleAssetAsync<battle::VornWorldMapObject>(
      path, true, [cell, loader, path](Shared<battle::VornWorldMapObject> asset) {
        // The load ends later, so the cell and the asset are both tested before use. The bundle is
        // unloaded in either case, even when no picture was set.
        if (cell && asset) cell->SetMapSprite(asset->MapSelectionSprite);
        loader->UnloadAssetBundle(engine::ToLower(path));
      });
}

}  // namespace

REGISTER_CLASS(MapList, "Zarn.Vorn.Layer.MapList");

void MapList::AddMapsOf(int32_t modeId) {
  const auto database = ZarnFramework::GetSystem<data::DatabaseSystem>();
  engine::Object& random = m_MapSelectionTemplate->GetObject();
  m_MapSelectionTemplate->OnMapSelected = {this, &MapList::Select};
  // The modes share one template, so each call repeats this set-up with the same result.
  m_MapSelectionTemplate->MapNameText->Text = data::LocalizeSystem::Get("GAME_MODE_RANDOM_MAP");
  database->ForEachRow<data::ModeMap>([&](const Shared<data::ModeMap>& row) {
    if (row->ModeId != modeId) return;
    const auto map = database->GetMasterData<data::WorldMap>(row->MapId);
    // The copy starts inactive and is filled before anyone sees it. It appears only when Show
    // offers its mode.
    const auto copy = engine::Object::CopyInactive(&random, random.Parent());
    const auto cell = copy->GetComponent<VornMapSelectionCell>();
    copy->SetName("Map" + std::to_string(row->Id));
    cell->SetData(*map, row->Id);
    cell->OnMapSelected = {this, &MapList::Select};
    LoadPicture(cell, *map);
    m_Cells.push_back({modeId, cell});
  });
}

void MapList::Show(int32_t modeId, int32_t chosenModeMapId, bool offersRandom) {
  const auto show = [&](VornMapSelectionCell& cell, bool isOffered) {
    // The cell is switched off during the change, so that the toggle group does not react.
    cell.GetObject().SetActive(false);
    cell.ToggleButton->SetSilently(cell.ModeMapId == chosenModeMapId);
    cell.GetObject().SetActive(isOffered);
  };
  show(*m_MapSelectionTemplate, offersRandom);
  // Cells of other modes are visited too, which hides those that an earlier call had shown.
  for (const Entry& entry : m_Cells) show(*entry.Cell, entry.ModeId == modeId);
}

Shared<engine::Sprite> MapList::PictureOf(int32_t modeMapId) const {
  for (const Entry& entry : m_Cells) {
    // Returns what the cell's image holds at this moment, which may be from before its picture was
    // loaded. An id without a cell gets the template's picture.
    if (entry.Cell->ModeMapId == modeMapId) return entry.Cell->MapImage->Sprite;
  }
  return m_MapSelectionTemplate->MapImage->Sprite;
}

}  // namespace ui
