#pragma once
// Asks the player to rate the game: with the store's own prompt or, where that fails, on its store page.
#include "platform/services/outside/storesdk.h"

namespace Tavik {

class IZephStoreManager {
public:
    virtual ~IZephStoreManager() = default;
    virtual void init(const std::string& appID) = 0;
    virtual void openStoreReviewURL() = 0;  // only warns before `init`
    virtual Future<bool> openInAppReview() = 0;
};

class GooglePlayStoreManager final : public IZephStoreManager {
public:
    void init(const std::string& appID) override { _appID = appID; }
    void openStoreReviewURL() override;
    // Fails while a prompt is up. Once the store has refused to make one, it fails for the rest of the run.
    Future<bool> openInAppReview() override;

private:
    Future<bool> launch(const ReviewSdk::ReviewInfo& info);

    std::string _appID;
    Future<ReviewSdk::ReviewInfo> _request;
    Future<bool> _launch;
};

struct VoStoreManager {
    static IZephStoreManager& instance();
};

}
