/*
 * Keeps, for each type, the sources that count and the widgets that show, and recounts only types
 * that were notified. Sources enter and leave the list with their constructor and destructor.
 * Notify merely collects types; Update then runs the checks of all of them before it invalidates a
 * widget, so that a badge drawn anew finds fresh counts.
 */
#include "client/news/NotifierManager.h"

#include <algorithm>
#include <map>

#include "client/net/session/Session.h"
#include "client/news/badges/NotifierWidget.h"
#include "engine/device/Application.h"
#include "engine/loop/FrameLoop.h"

namespace game {

namespace {

struct Listed {
    std::vector<const Notifier*> sources;
    std::vector<Ref<NotifierWidget>> widgets;
};

// The list is in a function, because sources register before main begins.
std::map<NotifyType, Listed>& listed() {
    static std::map<NotifyType, Listed> listed;
    return listed;
}
std::vector<NotifyType> notified;
// Changes that nobody has counted yet are dropped when the program ends.
[[maybe_unused]] const int listening = Application::quitting.add([] { notified.clear(); });

} // namespace

Notifier::Notifier(NotifyType type, std::function<int32_t(const TeamInfo&)> check)
    : type_(type), check_(std::move(check)) {
    listed()[type].sources.push_back(this);
}
Notifier::~Notifier() {
    std::erase(listed()[type_].sources, this);
}
void Notifier::Check() const {
    const TeamInfo* const mine = Session::getTeamInfo();
    // Without a character check_ is not called and the old count falls to 0.
    cached_ = mine ? check_(*mine) : 0;
}

void NotifierManager::Notify(NotifyType type) {
    if (std::ranges::count(notified, type) == 0) notified.push_back(type);
}

void NotifierManager::CheckAll() {
    for (const auto& [type, entry] : listed()) {
        if (!entry.sources.empty()) notified.push_back(type);
    }
}

void NotifierManager::Update() {
    std::vector<Ref<NotifierWidget>> widgets;
    // Goes by index and reads the size in each round, since a push_back from within a check may
    // move the vector's memory. Notify skips types already in it, so a source that notifies its
    // own type causes no endless loop.
    for (std::size_t i = 0; i < notified.size(); ++i) { // a source may notify
        // The reference stays valid when a check adds another type, as std::map does not move its
        // entries.
        Listed& entry = listed()[notified[i]];
        for (const Notifier* const source : entry.sources) {
            FrameLoop::guarded("Notifier", [source] { source->Check(); });
        }
        std::erase_if(entry.widgets, [](const auto& widget) { return !widget; });
        for (const auto& widget : entry.widgets) {
            // A widget listed under several notified types is invalidated once.
            if (std::ranges::count(widgets, widget.get(), &Ref<NotifierWidget>::get) == 0)
                widgets.push_back(widget);
        }
    }
    for (const auto& widget : widgets) {
        if (widget) FrameLoop::guarded("NotifierWidget", [&widget] { widget->Invalidate(); });
    }
    notified.clear();
}

int32_t NotifierManager::check(const std::vector<NotifyType>& types) {
    if (!Session::getTeamInfo()) return 0;
    int32_t count = 0;
    for (const NotifyType type : types) {
        for (const Notifier* const source : listed()[type].sources) count += source->Count();
        // Types that count 0, 3 and 5 give 3, not 8.
        if (count > 0) break;
    }
    return count;
}

void NotifierManager::RegisterWidget(NotifyType type, NotifierWidget& widget) {
    listed()[type].widgets.emplace_back(&widget);
}

} // namespace game
