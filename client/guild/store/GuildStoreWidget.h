#pragma once

#include "client/guild/window/GuildPage.h"
#include "client/store/window/StorePanel.h"

namespace game {

// What the store of the player's guild has for its level.
class GuildStoreWidget : public GuildPage {
public:
    Ref<StorePanel> storePanel;

    void sell(const StoreData& entry) override;
    void DoInvalidate() override;
    COMPONENT

protected:
    virtual StoreHelper::Entries goods() const;
};

// What guilds with a castle can buy besides.
class GuildCastleStoreWidget : public GuildStoreWidget {
public:
    COMPONENT

protected:
    StoreHelper::Entries goods() const override;
};

} // namespace game
