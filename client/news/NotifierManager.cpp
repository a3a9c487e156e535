#include "client/news/NotifierManager.h"

#include <algorithm>
#include <map>

#include "client/net/session/Session.h"
#include "client/ui/windows/WidgetBase.h"

namespace game {

namespace {

struct Listed {
    std::vector<std::unique_ptr<Notifier>> sources;
    std::vector<Ref<WidgetBase>> widgets;
};

std::map<NotifyType, Listed> listed;
std::vector<NotifyType> notified;

} // namespace

void NotifierManager::Notify(NotifyType type) {
    if (std::ranges::count(notified, type) == 0) notified.push_back(type);
}

void NotifierManager::CheckAll() {
    for (const auto& [type, entry] : listed) {
        if (!entry.sources.empty()) Notify(type);
    }
}

void NotifierManager::Update() {
    std::vector<Ref<WidgetBase>> widgets;
    for (std::size_t i = 0; i < notified.size(); ++i) { // a source may notify
        Listed& entry = listed[notified[i]];
        for (const auto& source : entry.sources) source->Check();
        std::erase_if(entry.widgets, [](const auto& widget) { return !widget; });
        for (const auto& widget : entry.widgets) {
            if (std::ranges::count(widgets, widget.get(), &Ref<WidgetBase>::get) == 0)
                widgets.push_back(widget);
        }
    }
    for (const auto& widget : widgets) widget->Invalidate();
    notified.clear();
}

int32_t NotifierManager::check(const std::vector<NotifyType>& types) {
    if (!Session::getTeamInfo()) return 0;
    int32_t count = 0;
    for (const NotifyType type : types) {
        for (const auto& source : listed[type].sources) count += source->Count();
        if (count > 0) break;
    }
    return count;
}

void NotifierManager::RegisterSource(NotifyType type, std::unique_ptr<Notifier> notifier) {
    listed[type].sources.push_back(std::move(notifier));
}

void NotifierManager::RegisterWidget(NotifyType type, WidgetBase* widget) {
    listed[type].widgets.emplace_back(widget);
}

void NotifierManager::Clear() {
    listed.clear();
    notified.clear();
}

} // namespace game
