/*
 * Registers the records for leaderboards, the ranked season and its rewards, and reports about
 * players, so that the reflection layer knows them by type.
 */
#include "net/protocol/social/LeaderboardRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(UserLeaderboardDetail);
REGISTER_RECORD(LeaderboardViewRequest);
REGISTER_RECORD(LeaderboardViewResponse);
REGISTER_RECORD(RankReward);
REGISTER_RECORD(RankSeasonData);
REGISTER_RECORD(GameModeRankDataResponse);
REGISTER_RECORD(RankedRewardClaimRequest);
REGISTER_RECORD(RankedRewardClaimResponse);
REGISTER_RECORD(ReportPlayerRequest);
REGISTER_RECORD(ReportPlayerResponse);

}  // namespace net
