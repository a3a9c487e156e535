#pragma once

#include <deque>
#include <string>

#include "client/ui/lists/SmartGrid.h"

namespace game {

// The latest lines of a text in a grid of labels. It shows them when the grid is refreshed: after some Adds
// call grid->Refresh(true).
class TextList : public Component, public SmartGrid::IDataProvider {
public:
    Ref<SmartGrid> grid;
    int32_t MaxCount = 100; // then the oldest line goes

    void Add(std::string p);
    void Clear() { msgs_.clear(); }

    int32_t count() const override { return static_cast<int32_t>(msgs_.size()); }
    void Set(int32_t idx, SceneObject& obj, bool force) override;
    void onCreate() override { grid->SetData(this, true); }
    COMPONENT

private:
    std::deque<std::string> msgs_;
};

} // namespace game
