#include "client/platform/AppReviewMgr.h"

#include "engine/device/Preferences.h"
#include "engine/device/ServiceKits.h"

namespace game {

// The store decides whether the player sees anything of it.
static Routine askForReview() {
    if (co_await ReviewPrompt::get().prepare()) co_await ReviewPrompt::get().show();
}

void AppReviewMgr::callAppReview() {
    constexpr const char* asked = "alreadyappreview";
    if (!Instance || Preferences::number(asked) != 0) return;
    Preferences::set(asked, 1);
    Preferences::save();
    Instance->startForLife(askForReview());
}

} // namespace game
