#pragma once

#include <cstdint>

#include "engine/reflect/Enum.h"

namespace ui {

ENUM(GuideCategory, int32_t, AcademyHall, Battleground, Department, Facilities, Glossary);

// The single pages of the screen guide, category after category. The glossary's have no names.
ENUM(GuideSubCategory, int32_t, BattleIntroduction, HallGuide, PartyInvite, MatchMaking, GameMode,
     RankBattleRating, NoviceGuide, BattleLobby, GameplayGuide, EvaluationScore, MapEncounters,
     Equipment, ConsumableItems, Fencer, Marksman, Trickster, Trader, Healer, Conjurer, Freshman,
     FittingRoom, Classroom, FriendMailGift, AcademyShop, Gachapon, Assignment);

GuideCategory CategoryOf(GuideSubCategory subCategory);
// Counted from the category's first page; always 0 in the glossary.
int PageOf(GuideCategory category, GuideSubCategory subCategory);

}  // namespace ui
