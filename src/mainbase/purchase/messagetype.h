#pragma once
// How a purchase, or anything else in the main menu, has turned out. The player reads the text of the key
// "msg_" and the name. Names that begin with an underscore only mark ranges.
#include "basics/names.h"

namespace Tavik::VoPurchase {

// clang-format off
NAMED_ENUM(MessageType, std::uint16_t, None,
    _IAP_START,
        IAP_Success, IAP_NotReady, IAP_StoreIDNotFound, IAP_PurchasingUnavailable, IAP_ExistingPurchasePending,
        IAP_ProductUnavailable, IAP_SignatureInvalid, IAP_UserCancelled, IAP_PaymentDeclined,
        IAP_DuplicateTransaction, IAP_Unknown, IAP_NotSupportedMessage,
    _IAP_END,
    OutOfStock, OutOfStock_LimitedBundle, InStock, ProductNotFound, GachaNotFound, IsRestorePurchase,
    CostUnknown, NetWorkNotReachable, TimeSynchronizeFailed,
    _INSUFFICIENT_START,
        InSufficient_SoftCurrency, InSufficient_HardCurrency, InSufficient_Item, InSufficient_AdsCoolDown,
    _INSUFFICIENT_END,
    _SUFFICIENT_START,
        Sufficient_SoftCurrency, Sufficient_HardCurrency, Sufficient_Item, Sufficient_AdsCoolDown,
    _SUFFICIENT_END,
    _SERVICE_ERROR_START,
        ServiceError_Wallet, ServiceError_Shop, ServiceError_Inventory, ServiceError_Purchase, ServiceError_Ads,
    _SERVICE_ERROR_END,
    _SUCCESS_START,
        Paid_Ads, Paid_DailyClick, Paid_SoftCurrency, Paid_HardCurrency,
    _SUCCESS_END,
    _STAGE_START,
        StageLocked,
    _STAGE_END,
    Patrol_Unlock, Patrol_Quick_InSufficient_Times, OutOfStamina, TeamSlot_NotUnlocked);
// clang-format on

}
