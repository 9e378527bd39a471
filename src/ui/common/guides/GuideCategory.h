#pragma once

#include <cstdint>

#include "engine/reflect/Enum.h"

namespace ui {

ENUM(GuideCategory, int32_t, AcademyHall, Battleground, Department, Facilities, Glossary);

// The pages of the screen guide, sorted by category. The pages of the glossary have no names.
ENUM(GuideSubCategory, int32_t, BattleIntroduction, HallGuide, PartyInvite, MatchMaking, GameMode,
     RankBattleRating, NoviceGuide, BattleLobby, GameplayGuide, EvaluationScore, MapEncounters,
     Equipment, ConsumableItems, Fencer, Marksman, Trickster, Trader, Healer, Conjurer, Freshman,
     FittingRoom, Classroom, FriendMailGift, AcademyShop, Gachapon, Assignment);

GuideCategory CategoryOf(GuideSubCategory subCategory);
// The index of the page in its category; always 0 for the glossary.
int PageOf(GuideCategory category, GuideSubCategory subCategory);

}  // namespace ui
