#pragma once

#include <vector>

#include "engine/content/Asset.h"
#include "engine/content/TextAsset.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Vector4.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "framework/sound/VornSoundObject.h"

namespace battle {

// The parts of a battle map. The map's row has the path of this asset in AssetPath.
class VornWorldMapObject : public engine::Asset {
 public:
  // Templates that both server and clients copy. Only the first is required.
  engine::Ref<engine::Object> NavMeshTemplate;
  engine::Ref<engine::Object> AreaEffectTemplate;
  engine::Ref<engine::Object> HidingAreaTemplate;

  // The members below are used only by clients.
  std::vector<engine::Ref<engine::Object>> MapStreamers;  // templates with a streamer on top
  engine::Shared<engine::TextAsset> jsonMapObjs;
  engine::Shared<engine::Sprite> DropoutSprite;
  engine::Shared<engine::Sprite> FullMapSprite;
  engine::Shared<engine::Sprite> MinimapSprite;
  engine::Vector4 MinimapPadding;
  engine::Ref<engine::Object> MapColorGrading;  // not used at the lowest quality
  engine::Ref<engine::Object> MapAmbientSound;
  engine::Ref<engine::Object> MapBGMSound;
  engine::Shared<engine::Sprite> MapSelectionSprite;
  engine::Shared<framework::VornSoundObject> UISoundObject;

  FIELDS(NavMeshTemplate, AreaEffectTemplate, HidingAreaTemplate, MapStreamers, jsonMapObjs,
         DropoutSprite, FullMapSprite, MinimapSprite, MinimapPadding, MapColorGrading,
         MapAmbientSound, MapBGMSound, MapSelectionSprite, UISoundObject)
};

}  // namespace battle
