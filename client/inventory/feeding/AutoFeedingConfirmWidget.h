#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "client/app/storage/AutoFeedSetting.h"
#include "client/ui/windows/Parts.h"

namespace game {

class ItemSchema;

// What a setting would feed at once: the player has to agree.
class AutoFeedingConfirmWidget : public WidgetBase {
public:
    using Items = std::vector<std::shared_ptr<ItemSchema>>;
    using Callback = std::function<void(const AutoFeedSetting& setting)>;

    Ref<SmartGrid> itemGrid;
    Ref<Button> Btn_Confirm;

    void Set(const AutoFeedSetting& setting, const Items& itemsToFeed, Callback callback);

    void onCreate() override;
    COMPONENT

private:
    AutoFeedSetting setting_;
    Items items_;
    Callback callback_;
};

} // namespace game
