/*
 * Registers the marketplace records, from search criteria and offers to the answers for buying,
 * posting and claiming. Each is registered by itself, including the small ones that are only sent
 * inside lists of others.
 */
#include "net/protocol/gacha/MarketplaceRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(SearchParameter);
REGISTER_RECORD(MarketplaceSearchPostRequest);
REGISTER_RECORD(PostData);
REGISTER_RECORD(MarketplaceSearchPostResponse);
REGISTER_RECORD(MarketplacePostListResponse);
REGISTER_RECORD(MarketplaceBuyRequest);
REGISTER_RECORD(MarketplaceBuyResponse);
REGISTER_RECORD(MarketplaceCreatePostRequest);
REGISTER_RECORD(UserPostData);
REGISTER_RECORD(MarketplaceCreatePostResponse);
REGISTER_RECORD(MarketplaceGetUserPostResponse);
REGISTER_RECORD(MarketplaceClaimPostRequest);
REGISTER_RECORD(MarketplaceResponse);

}  // namespace net
