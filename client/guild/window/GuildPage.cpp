/*
 * Checks the player's rank for a page, and makes and keeps the pages of a window. GuildPages::get
 * returns a page already made, or builds it from its template, adds it to the owner and stores it
 * by name; made only looks it up.
 */
#include "client/guild/window/GuildPage.h"

#include "client/ui/windows/Window.h"
#include "engine/loop/FrameLoop.h"
#include "records/guild/GuildJoinStateSchema.h"

namespace game {

AUTHORED(GuildPage, WidgetWindow)

bool GuildPage::checkAuthority(GuildMemberType atLeast) const {
    const auto* const state = Session::instance() ? Session::instance()->guildJoinState.get() : nullptr;
    return GuildJoinStateSchema::hasJoinedGuild(state, atLeast, guildId_);
}

GuildPage* GuildPages::made(std::string_view page) const {
    const auto found = made_.find(page);
    return found == made_.end() ? nullptr : found->second.get();
}

GuildPage* GuildPages::get(std::string_view page) {
    if (GuildPage* const there = made(page)) return there;
    if (!place_) return nullptr;
    const std::string path = format("Ui/Windows/{0}", page);
    SceneObject* const unseen = SceneObject::create("unseen", place_); // or it would begin, and end at once
    unseen->setActive(false);
    FrameLoop::guarded(path.c_str(), [&] {
        SceneObject* const object = Templates::make(path, unseen);
        GuildPage* const made = object ? object->get<GuildPage>() : nullptr;
        if (!made) return;
        object->setActive(false);
        object->setParent(place_, false);
        Rect::of(*object).place("left 0 right 0 top 0 bottom 0");
        owner_.addChildWindow(made);
        // Stored last, so a page that failed on the way is not found later, and the next get tries
        // again. The key is a view, so the name's text must outlive the map.
        made_[page] = made;
    });
    unseen->destroy();
    return made(page);
}

} // namespace game
