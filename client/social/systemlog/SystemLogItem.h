#pragma once

#include <any>

#include "client/news/SystemMsgStore.h"
#include "client/ui/lists/SmartGridEx.h"
#include "client/ui/windows/Parts.h"

namespace game {

// A line of the log. A tap leads to what it tells of.
class SystemLogItem : public Component, public SmartGridEx::ILayoutItem {
public:
    Ref<Label> elapsed, msg;
    Ref<Image> imgBg, img; // the icon, and its frame
    float MaxWidth = 300, height = 40;

    void Set(SystemMsgLog::Entry log); // null: an empty one
    Vector2 getLayoutSize(const std::any&) override { return {MaxWidth, height}; }

    void onCreate() override;
    COMPONENT

private:
    SystemMsgLog::Entry log_;
};

// Lists a log in a SmartGridEx, as long as that log is there.
class SystemLogDataProvider : public SmartGridEx::IDataGetter {
public:
    explicit SystemLogDataProvider(SystemMsgLog& log) : log_(&log) {}

    int32_t count() const override { return log_ ? log_->GetCount() : 0; }
    std::any Get(int32_t) const override { return {}; } // all are of one size
    void Set(int32_t idx, SceneObject& obj) override;

private:
    Ref<SystemMsgLog> log_;
};

} // namespace game
