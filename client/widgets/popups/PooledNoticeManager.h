#pragma once

#include <functional>
#include <vector>

#include "engine/templates/Templates.h"

namespace game {

// Shows the same kind of notice as often as needed at once. A notice is free again when it has hidden itself:
//
//     PooledNoticeManager<KillNotice> notices{*killNotice}; // the template, which is hidden from now on
//     notices.Create([&](KillNotice& notice) { notice.Set(killer, victim); });
template <class WidgetType>
class PooledNoticeManager {
public:
    explicit PooledNoticeManager(WidgetType& comp) : templateObject_(comp.object()) {
        templateObject_->setActive(false);
    }

    void Create(const std::function<void(WidgetType&)>& init) {
        WidgetType& notice = getFree();
        notice.object()->setActive(true);
        if (init) init(notice);
    }

private:
    WidgetType& getFree() {
        for (const auto& each : notices_) {
            if (each && !each->object()->activeSelf()) return *each;
        }
        SceneObject* const made = Templates::copy(*templateObject_, templateObject_->parent());
        return *notices_.emplace_back(made->get<WidgetType>());
    }

    Ref<SceneObject> templateObject_;
    std::vector<Ref<WidgetType>> notices_;
};

} // namespace game
