#pragma once

#include <initializer_list>
#include <vector>

#include "client/ui/windows/WidgetBase.h"

namespace game {

// Widgets of which one is shown at a time.
class SelectiveView {
public:
    SelectiveView(std::initializer_list<WidgetBase*> args) : items_(args.begin(), args.end()) {}

    void select(const WidgetBase* item) { // none hides them all
        for (const auto& each : items_) {
            if (each) each->Show(each == item);
        }
    }

private:
    std::vector<Ref<WidgetBase>> items_;
};

} // namespace game
