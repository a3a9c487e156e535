#pragma once

#include "client/platform/social/SocialProvider.h"

namespace game {

// The social networks of this device. It stays when scenes change.
class SocialManager : public Component {
public:
    using InitCallback = std::function<void()>;

    static SocialManager& instance(); // made when it is first asked for
    static SocialProvider& Default() { return *instance().providers_.front(); }

    // Prepares one after the other, once; one that fails keeps none from its turn.
    void Init(InitCallback callback) { startForLife(tellWhenReady(std::move(callback))); }

    void onCreate() override;

private:
    Routine tellWhenReady(InitCallback callback);
    Routine RecurseInitProvider();

    std::vector<Ref<SocialProvider>> providers_;
    bool initialized_ = false;
    Running preparing_;
};

} // namespace game
