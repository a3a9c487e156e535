#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string_view>

#include "client/net/stores/DataStore.h"
#include "client/ui/windows/Parts.h"

namespace game {

class GuildUnionSchema;
class StoreData;

// A page of the guild's window. The window knows it by the name of its class alone, and has a tab for it as
// soon as there is that class: see the lists in GuildWindow.cpp and GuildInfoWindow.cpp. Its template, where
// it has one, is in Ui/Windows/; it fills the room that the window gives it.
//
//     class GuildMembersWidget : public GuildPage {
//     public:
//         Ref<SmartGrid> grid;
//         void DoInvalidate() override { ... guild()->members ... }
//         COMPONENT
//     };
class GuildPage : public WidgetWindow {
public:
    // The guild that it shows. It is there whenever the page is drawn, and drawn anew when something in it
    // has changed.
    std::shared_ptr<DataStore::Guild> guild() const { return DataStore::instance().getGuild(guildId_); }
    uint64_t guildId() const { return guildId_; }
    void Set(uint64_t guildId) { guildId_ = guildId; }
    // Whether the player has that rank in it, or a higher one.
    bool checkAuthority(GuildMemberType atLeast) const;

    virtual void onChosen() {}             // the player has come to it by its tab: it is about to be shown
    virtual void sell(const StoreData&) {} // it is a store, and he wants to buy that
    // Before the window closes or shows another page. False when something lay over it, which is closed now.
    // bool Close() override;
    COMPONENT

private:
    uint64_t guildId_ = 0;
};

// What the guild's messages tell certain pages: these derive from it, too.
class IGuildUnionPage {
public:
    virtual void clearUnions() = 0; // the player's guild has none any more
    virtual void PopupUnionDestroy(uint64_t guildId, const std::shared_ptr<GuildUnionSchema>& ended,
                                   std::function<void()> onDone) = 0;

protected:
    ~IGuildUnionPage() = default;
};
class IGuildSiegePage {
public:
    virtual void OnCastleBattle_StartNotify() = 0;
    virtual void OnCastleBattle_Enter() = 0;

protected:
    ~IGuildSiegePage() = default;
};

// The pages of a window, and other parts that it knows by name. Each is made when it is first asked for.
class GuildPages {
public:
    GuildPages(WidgetWindow& owner, const Ref<SceneObject>& place) : owner_(owner), place_(place) {}

    GuildPage* get(std::string_view page);        // none when its template is damaged
    GuildPage* made(std::string_view page) const; // none before it was made
    template <class T>
    T* find() const { // the one that is also this, if it was made
        for (const auto& [name, page] : made_) {
            if (auto* const found = dynamic_cast<T*>(page.get())) return found;
        }
        return nullptr;
    }

private:
    WidgetWindow& owner_;
    const Ref<SceneObject>& place_; // that they fill
    std::map<std::string_view, Ref<GuildPage>> made_;
};

} // namespace game
