/*
 * Prepares the social providers one after the other and calls back everybody who asked. The first
 * tellWhenReady starts the shared run, and callers that come during it wait for the same
 * preparing_.
 */
#include "client/platform/social/SocialManager.h"

#include "client/app/helpers/Singleton.h"
#include "client/platform/social/SocialFacebookForPC.h"

namespace game {

SocialManager& SocialManager::instance() {
    static Singleton<SocialManager> manager(SingletonFindOption::FindAlways,
                                            SingletonCreateOption::CreateSimple);
    return *manager.GetInstance();
}

void SocialManager::onCreate() {
    object()->keepAcrossScenes();
    providers_ = {SceneObject::create("SocialDefault", object())->add<SocialFacebookForPC>()};
}

Routine SocialManager::tellWhenReady(InitCallback callback) {
    if (!initialized_ && !preparing_) preparing_ = startForLife(RecurseInitProvider());
    co_await preparing_;
    callback();
}

Routine SocialManager::RecurseInitProvider() {
    for (const Ref<SocialProvider>& provider : providers_) {
        const Answer<SocialErrorType> answer;
        // The result only wakes the loop and is then dropped, so a failure does not stop the next
        // provider. Returning true keeps tellResult from showing a notice.
        provider->Init([=](SocialErrorType result) {
            answer(result);
            return true;
        });
        co_await answer;
    }
    initialized_ = true;
}

} // namespace game
