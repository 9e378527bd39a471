/*
 * Shows a topic's picture at once if the loader returns it directly; otherwise hides the image and
 * loads the asset asynchronously. The ticket ties a late arrival to the request that started it.
 */
#include "ui/progression/TopicPicture.h"

#include "data/catalogue/AchievementTopicObject.h"
#include "engine/ui/Image.h"
#include "framework/core/ZarnFramework.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"
#include "ui/widgets/Elements.h"

namespace ui {

void TopicPicture::Load(engine::Ref<engine::Image> image, const std::string& assetPath) {
  using Topic = data::AchievementTopicObject;
  // Counted before the path is examined, so a request with an empty path also outdates a load
  // under way.
  ++m_Ticket;
  const auto loader =
      framework::ZarnFramework::GetSystem<framework::ZarnResourceSystem>()->Loader();
  const auto topic =
      assetPath.empty() ? nullptr : loader->LoadAssetBundleAsset<Topic>(assetPath, true);
  ShowSprite(image, topic ? topic->EnableIcon : nullptr);
  if (topic || assetPath.empty()) return;
  loader->StartLoadAssetBundleAssetAsync<Topic>(
      assetPath, true,
      [self = engine::Ref(this), image, ticket = m_Ticket](engine::Shared<Topic> arrived) {
        // The owner may be gone when the asset arrives, so self is tested before its ticket is
        // read.
        if (arrived && self && self->m_Ticket == ticket) ShowSprite(image, arrived->EnableIcon);
      });
}

}  // namespace ui
