#pragma once

#include <string>

#include "client/app/modules/ModuleBase.h"

namespace game {

// A link from outside, such as "vexa://store?package_7", leads to an entry of the store as soon as the player
// has come to a field. It waits for that also over a restart.
class DeepLinkModule : public ModuleBase<DeepLinkModule> {
public:
    static void actionDeepLink(); // he has come to one

    Routine DoInit(TaskToken) override;
    void DoRelease() override {}

private:
    static void onDeepLinkActivated(const std::string& url);
};

} // namespace game
