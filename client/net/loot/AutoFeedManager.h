#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/app/storage/AutoFeedSetting.h"

namespace game {

class ItemSchema;
class TeamUniqueElementSchemaBase;

// Feeds equipment that the hero finds, and that is worse than his own, to one pet or vehicle.
class AutoFeedManager : public ModuleBase<AutoFeedManager> {
public:
    using Items = std::vector<std::shared_ptr<ItemSchema>>;

    // None while nothing is fed.
    const std::optional<AutoFeedSetting>& GetSetting() const { return setting_; }
    void StartAutoFeed(const AutoFeedSetting& setting) { setting_ = setting; }
    void StopAutoFeed() { setting_ = std::nullopt; }

    // Feeds the item if it may be. Gives who gets it, or null.
    std::shared_ptr<TeamUniqueElementSchemaBase> OnGetEquip(const ItemSchema& item);
    static bool IsItemToFeed(const ItemSchema& item, const AutoFeedSetting& setting);
    static Items GetItemsToFeed(const Items& inven, const AutoFeedSetting& setting);

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}
    void OnLogOut() override { StopAutoFeed(); }

private:
    std::optional<AutoFeedSetting> setting_;
};

} // namespace game
