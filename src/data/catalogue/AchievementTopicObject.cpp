/*
 * Registers the topic picture asset with the reflection system.
 */
#include "data/catalogue/AchievementTopicObject.h"

#include "engine/reflect/Describe.h"

namespace data {

REGISTER_CLASS(AchievementTopicObject, "Zarn.Vorn.Achievement.AchievementTopicObject");

}  // namespace data
