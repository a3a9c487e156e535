#pragma once

#include <map>
#include <vector>

#include "client/app/modules/ModuleBase.h"

namespace game {

class UILinkActionElement;

// Draws the player to something: effects on controls of the interface play by what they are for.
//
//     UILinkActionManager::Instance->actionUILink(UILinkActionManager::LinkUIType::Select_NoWear);
class UILinkActionManager : public ModuleBase<UILinkActionManager> {
public:
    GAME_NESTED_ENUM(LinkUIType, None, Select_NoWear)

    // Plays the effects of that type that are on the screen, by their delays: each counts from the one
    // before. An effect that comes or goes meanwhile ends the row.
    void actionUILink(LinkUIType type);

    void registerUILink(UILinkActionElement& element);
    void unregisterUILink(UILinkActionElement& element);

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}

private:
    struct Links {
        std::vector<Ref<UILinkActionElement>> elements;
        int32_t changes = 0;
    };
    Routine actionUiLink(LinkUIType type);

    std::map<LinkUIType, Links> links_;
};

} // namespace game
