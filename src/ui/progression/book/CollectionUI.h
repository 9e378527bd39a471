#pragma once

#include <string>

#include "data/catalogue/VornActorItemRarityObject.h"
#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "ui/progression/book/Topic.h"
#include "ui/widgets/rewards/LatestIcon.h"

namespace engine {
class Image;
class Sprite;
class Toggle;
}  // namespace engine

namespace ui::book {

class StarRow;

// An entry of a collection, as a cell with its stars. It is grey until the player has found it.
class CollectionUI : public engine::Component {
 public:
  engine::Callback<const std::string&> OnToggled;

  void Initialize(const Topic& topic, bool isChosen);

  void OnCreate() override;

  FIELDS(m_Icon, m_TopicToggle, Notification, m_Stars, m_ProgressBar)

 protected:
  // Called when the cell gets another topic.
  virtual void SetSubject(const Topic& /*topic*/) {}
  virtual void UpdateProgress(const Topic& /*topic*/) {}

  engine::Ref<engine::Image> m_Icon;

 private:
  engine::Ref<engine::Toggle> m_TopicToggle;
  engine::Ref<engine::Object> Notification;
  engine::Ref<StarRow> m_Stars;
  engine::Ref<engine::Image> m_ProgressBar;
  std::string m_Topic;
};

class MonsterCompendiumUI : public CollectionUI {
 public:
  FIELDS(BASE(CollectionUI), m_Type, m_BossSprites, m_MiniBossSprites)

 protected:
  void UpdateProgress(const Topic& topic) override;

 private:
  using Sprites = std::vector<engine::Shared<engine::Sprite>>;

  engine::Ref<engine::Image> m_Type;  // badge of bosses
  Sprites m_BossSprites;              // unknown, known
  Sprites m_MiniBossSprites;
};

class MaterialCollectionUI : public CollectionUI {
 public:
  FIELDS(BASE(CollectionUI), m_Frame, m_RarityObject)

 protected:
  void SetSubject(const Topic& topic) override;
  void UpdateProgress(const Topic& topic) override;

 private:
  engine::Ref<engine::Image> m_Frame;
  engine::Shared<data::VornActorItemRarityObject> m_RarityObject;
  LatestIcon m_Loader;
};

class CardCollectionUI : public CollectionUI {
 public:
  FIELDS(BASE(CollectionUI), m_Frame, m_Type, m_RarityObject)

 protected:
  void SetSubject(const Topic& topic) override;
  void UpdateProgress(const Topic& topic) override;

 private:
  engine::Ref<engine::Image> m_Frame;
  engine::Ref<engine::Image> m_Type;  // part on which the card is worn
  engine::Shared<data::VornActorItemRarityObject> m_RarityObject;
  LatestIcon m_Loader;
};

}  // namespace ui::book
