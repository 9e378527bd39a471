#pragma once

#include <string>
#include <vector>

#include "data/catalogue/VornActorItemRarityObject.h"
#include "data/catalogue/VornActorSoundObject.h"
#include "engine/core/Object.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/player/CharacterModel.h"

namespace data {

// How the particles of an item are played.
ENUM(ZarnPlayback, int32_t, Once, Loop, LoopAndWaitForNextStep);
// Bit flags for the kinds of targets that a monster detects.
ENUM(TargetStatusDetectionType, int32_t, Normal = 1, Dead = 2, Incapacitated = 4, Hiding = 8,
     Invisibility = 16);

// The look and the sounds of a kind of actor or item. The table row has its other properties. All
// actors of a kind share the asset.
class VornActorBaseObject : public engine::Asset {
 public:
  int32_t Uid = 0;
  int32_t ObjectId = 0;  // id of its row
  net::eActorType ActorType = {};
  std::string ObjectName;
  int32_t WeaponId = 0;  // set only for classes
  engine::Shared<engine::Sprite> ClassIcon;
  std::vector<net::CharacterModel> CharacterModelList;
  // Templates worn at the head, the hands, the back, the tail and the cart. An empty path means
  // nothing.
  std::string ModelHeadTop;
  std::string ModelHeadMid;
  std::string ModelHeadBot;
  std::string ModelHandR;
  std::string ModelHandL;
  std::string ModelBack;
  std::string ModelTail;
  std::string ModelCart;
  // The scale of each part. Tails have none.
  float ScaleHeadTop = 0;
  float ScaleHeadMid = 0;
  float ScaleHeadBot = 0;
  float ScaleHandR = 0;
  float ScaleHandL = 0;
  float ScaleBack = 0;
  float ScaleCart = 0;
  engine::Shared<VornActorSoundObject> SoundObject;
  bool IsShowDamageReceive = true;
  bool IsHideUI = false;  // no bars above the actor
  FIELDS(Uid, ObjectId, ActorType, ObjectName, WeaponId, ClassIcon, CharacterModelList,
         ModelHeadTop, ModelHeadMid, ModelHeadBot, ModelHandR, ModelHandL, ModelBack, ModelTail,
         ModelCart, ScaleHeadTop, ScaleHeadMid, ScaleHeadBot, ScaleHandR, ScaleHandL, ScaleBack,
         ScaleCart, SoundObject, IsShowDamageReceive, IsHideUI)
};

struct SubClassIcon {
  int32_t SubClassId = 0;
  engine::Shared<engine::Sprite> SubClassSprite;
  engine::Shared<engine::Sprite> SubClassItemSprite;
  FIELDS(SubClassId, SubClassSprite, SubClassItemSprite)
};

// A class that players take.
class VornActorCharacterObject : public VornActorBaseObject {
 public:
  engine::Shared<engine::Sprite> BigClassIconWithBg;
  engine::Shared<engine::Sprite> ClassIconBg;
  engine::Shared<engine::Sprite> SpIcon;
  engine::Shared<engine::Sprite> PartyIcon;
  std::vector<SubClassIcon> SubClassIconList;
  engine::Shared<engine::Sprite> EnemyIcon;
  FIELDS(BASE(VornActorBaseObject), BigClassIconWithBg, ClassIconBg, SpIcon, PartyIcon,
         SubClassIconList, EnemyIcon)
};

class VornActorMonsterObject : public VornActorBaseObject {
 public:
  std::string BaseObject;
  std::string BodyObject;
  engine::Shared<engine::Sprite> EnableIcon;
  engine::Shared<engine::Sprite> DisableIcon;
  engine::Shared<engine::Sprite> Icon;
  engine::Shared<engine::Sprite> Frame;
  TargetStatusDetectionType TargetStatusDetectionType = TargetStatusDetectionType::Normal;
  FIELDS(BASE(VornActorBaseObject), BaseObject, BodyObject, EnableIcon, DisableIcon, Icon, Frame,
         TargetStatusDetectionType)
};

struct ItemParticle {
  engine::Ref<engine::Object> Object;
  net::ItemRarity ItemRarity = {};
  ZarnPlayback Playback = {};
  FIELDS(Object, ItemRarity, Playback)
};

// An item, a piece of equipment or a class's weapon.
class VornActorItemObject : public VornActorBaseObject {
 public:
  engine::Shared<engine::Sprite> ItemSprite;
  engine::Ref<engine::Object> ItemTemplate;  // the object that lies on the map
  std::vector<ItemParticle> Particles;
  std::string ParticleName;  // Names a pooled effect.
  engine::Shared<engine::AudioClip> ItemSound;
  engine::Shared<engine::Sprite> StatType;
  bool DisableUpperHairMesh = false;
  bool DisableLowerHairMesh = false;
  bool IsShape = false;  // a part of the body, and not something worn
  engine::Shared<VornActorItemRarityObject> RarityObject;
  FIELDS(BASE(VornActorBaseObject), ItemSprite, ItemTemplate, Particles, ParticleName, ItemSound,
         StatType, DisableUpperHairMesh, DisableLowerHairMesh, IsShape, RarityObject)

  engine::Ref<engine::Object> GetParticle(ZarnPlayback playback, net::ItemRarity itemRarity) const;
  engine::Ref<engine::Object> GetParticle(ZarnPlayback playback) const;
  // The common icon, or the one for this gender if the item has different icons. None if that one
  // is missing.
  engine::Shared<engine::Sprite> GetItemSpriteByGender(net::CharacterGender gender) const;
};

}  // namespace data
