#pragma once

#include "engine/reflect/Enum.h"

namespace data {

// The animations of actors. Max is the number of regular ones; IsWalkToFront follows it.
ENUM(AnimationType, int32_t, None, IdleNormal, IdleCombat, IdleCombatStart, IdleCombatEnd,
     IdleCrawl, Attack1, Attack2, Attack3, Attack4, Walk, Run, Crawl, Sprint, Sit, SitDown, StandUp,
     Skill1, Skill2, Skill3, Skill4, Skill5, Skill6, Skill7, Skill8, SkillSpawn, SkillLoop1,
     SkillLoop2, SkillContinue1, SkillContinue2, LoopEnd, Hit, Die, Dive, Resurrection, Appear,
     UseItemDrink, UseItemEat, UseItem, Collect, Interact, ReviveFriend, Down, CastStart, CastEnd,
     Landing, Emote1, Emote2, Emote3, Emote4, Emote5, Emote6, Emote7, OnBattle, Max, IsWalkToFront);

}  // namespace data
