#pragma once

#include "engine/reflect/Enum.h"

namespace tutorial {

// The steps of the tour. The two numbers in a name are the state and its step, starting with 0.
ENUM(OnboardingSequence, int32_t, SQ_0_0_DialogNpcWelcome = 0, SQ_0_1_OpenGacha = 1,
     SQ_0_2_DialogGotoTeacher = 2, SQ_0_3_ScreenGuideAcademyHall = 3,

     SQ_1_0_DialogNpc = 25, SQ_1_1_QuestPopup = 26, SQ_1_2_PlayPointer = 27, SQ_1_3_FindMatch = 28,
     SQ_1_4_ScreenGuideBattleLobby = 29, SQ_1_5_EndMatchResult = 30, SQ_1_6_InventoryPointer = 31,
     SQ_1_7_SlotItemPointer = 32, SQ_1_8_OpenBoxPointer = 33, SQ_1_9_BackToComhallPointer = 34,
     SQ_1_10_DialogNpcLootBox = 35, SQ_1_11_QuestRewardPointer = 36,

     SQ_2_0_QuestPopup = 50, SQ_2_1_MoveToNpc = 51, SQ_2_2_DialogNpc = 52, SQ_2_3_ShopPointer = 53,
     SQ_2_4_ScreenGuideShop = 54, SQ_2_5_ShopCategoryPointer = 55, SQ_2_6_SlotItemPointer = 56,
     SQ_2_7_CraftPointer = 57, SQ_2_8_BackToComhallPointer = 58, SQ_2_9_FittingRoomPointer = 59,
     SQ_2_10_ScreenGuideFittingRoom = 60, SQ_2_11_FittingRoomCategoryPointer = 61,
     SQ_2_12_SlotItemPointer = 62, SQ_2_13_EquipPointer = 63, SQ_2_14_BackToComhallPointer = 64,
     SQ_2_15_QuestRewardPointer = 65,

     SQ_3_0_QuestPopup = 75, SQ_3_1_MoveToNpc = 76, SQ_3_2_DialogNpc = 77,
     SQ_3_3_ClassRoomPointer = 78, SQ_3_4_ScreenGuideClassRoom = 79, SQ_3_5_SlotItemPointer = 80,
     SQ_3_6_ConfirmPointer = 81, SQ_3_7_BackToComhallPointer = 82, SQ_3_8_QuestRewardPointer = 83,

     SQ_4_0_QuestPopup = 100, SQ_4_1_InventoryPointer = 101, SQ_4_2_SlotItemPointer = 102,
     SQ_4_3_OpenBoxPointer = 103, SQ_4_4_BackToComhallPointer = 104, SQ_4_5_MoveToNpc = 105,
     SQ_4_6_DialogNpc = 106, SQ_4_7_FittingRoomPointer = 107, SQ_4_8_SlotItemPointer = 108,
     SQ_4_9_PointerEquip = 109, SQ_4_10_MultiPointer = 110, SQ_4_11_BackToComhallPointer = 111,
     SQ_4_12_QuestRewardPointer = 112,

     SQ_5_0_QuestPopup = 125, SQ_5_1_MoveToNpc = 126, SQ_5_2_DialogNpc = 127);

}  // namespace tutorial
