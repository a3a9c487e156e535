#pragma once

#include <vector>

#include "client/guild/window/GuildPage.h"

namespace game {

// What the store of the player's guild has for its level.
class GuildStoreWidget : public GuildPage {
public:
    Ref<SmartGrid> grid; // of StoreListItem

    void sell(const StoreData& entry) override; // once he agrees to the price
    void DoInvalidate() override;
    COMPONENT

protected:
    virtual std::vector<const StoreData*> goods() const;
};

// What guilds with a castle can buy besides.
class GuildCastleStoreWidget : public GuildStoreWidget {
public:
    COMPONENT

protected:
    std::vector<const StoreData*> goods() const override;
};

} // namespace game
