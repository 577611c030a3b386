/*
 * Translates the names by which the server refuses a request into numbers. The error dialog shows
 * such a number when it has no text of its own for the refusal, so the names must match the
 * server's spelling to the letter.
 */
#include "client/errors/errors.h"

namespace Tavik {

// The first two digits tell the area: 10 claims and objectives, 11 profile, 13 items, 14 features, 15
// missions, 18 calendar, 20 shop, 99 authorisation and all else.
constexpr std::pair<int, std::string_view> ERROR_CODES[] = {
    {10100, "NOT_FOUND"},
    {10101, "ALREADY_CLAIMED"},
    {10102, "ALREADY_UNLOCKED"},
    {10103, "OBJECTIVE_NOT_FOUND"},
    {10104, "OBJECTIVE_LOCKED"},
    {10105, "CONDITION_FAILED"},
    {10110, "NOT_ENOUGH_COSTS"},
    {10111, "NO_CLAIMABLE_ITEM"},
    {11001, "PROFILE_SAME_LOBBY_PORTRAIT_ALREADY_SET"},
    {11002, "PROFILE_SAME_USERNAME_ALREADY_SET"},
    {13001, "ITEM_NOT_FOUND"},
    {13002, "ITEM_NO_ACTION"},
    {13010, "INVALID_ITEM_ID"},
    {13011, "ALREADY_SELECTED"},
    {13012, "INVALID_SELECTION"},
    {13021, "LOCKED_ITEM_FOUND"},
    {13022, "DUPLICATED_ITEM_DETECTED"},
    {14001, "FEATURE_INACTIVE"},
    {15001, "MISSION_NOT_FOUND"},
    {15002, "MISSION_LOCKED"},
    {15003, "MISSION_NOT_CLEARED"},
    {15004, "MISSION_TRANSACTION_NOT_FOUND"},
    {18001, "CALENDAR_UNKNOWN"},
    {18002, "CALENDAR_NOT_AVAILABLE"},
    {20001, "PRODUCT_NOT_FOUND"},
    {20002, "PRODUCT_NOT_AVAILABLE"},
    {20003, "MAXIMUM_BUY_LIMIT_REACHED"},
    {20004, "MULTIPLE_PURCHASE_DISALLOWED"},
    {20011, "SHOP_REFRESH_NOT_SUPPORTED"},
    {20012, "SHOP_REFRESH_IN_COOLDOWN"},
    {20021, "RECEIPT_NOT_EXIST"},
    {20030, "TRANSACTION_NOT_AVAILABLE"},
    {20031, "TRANSACTION_PENDING"},
    {20032, "TRANSACTION_CANCELLED"},
    {20033, "TRANSACTION_REFUNDED"},
    {20034, "TRANSACTION_EXPIRED"},
    {20035, "TRANSACTION_ERROR"},
    {20036, "TRANSACTION_ALREADY_AWARDED"},
    {99001, "Unauthorized"},
    {99002, "User is not authorized to access this resource with an explicit deny"},
    {99999, "SERVER_UNKNOWN_ERROR"},
};

// Searches the table from the top and returns the first exact match. "SHOP_REFRESH_IN_COOLDOWN"
// gives 20012, and "SERVER_UNKNOWN_ERROR", which ZephServerException puts in for an empty reason,
// gives 99999.
int ErrorCode::getErrorCode(std::string_view name) {
    for (auto [code, known] : ERROR_CODES)
        if (known == name) return code;
    // Callers test for code >= 0, so no entry may have a negative number. "BANNED", for one, is
    // not listed and ends here.
    return -1;
}

}
