#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/settings/BuildStage.h"
#include "core/settings/Platform.h"
#include "engine/objects/SceneObject.h"

namespace game {

// A button that leads to a web page. Once a second it looks whether that is for this player, and now.
class WebLinkAction : public Component {
public:
    bool ApplyToAllStages = false; // else it is there only in these editions
    std::vector<BuildStage> ApplyBuildStages;
    bool ApplyToAllPlatforms = true; // else only on these devices
    std::vector<Platform> ApplyPlatforms;
    Ref<SceneObject> linkBtn;
    std::string linkUrl;
    bool useWebView = false;             // within the game, else in the system's browser
    uint32_t startUSec = 0, endUSec = 0; // both 0: at any time
    bool useCheckLevel = false;
    int32_t checkLevel = 0; // from which on

    bool TimeHasSet() const { return startUSec != 0 || endUSec != 0; }

    void onCreate() override;
    void onFrame() override { judgeRefresh(); }
    COMPONENT

private:
    void onClick();
    void judgeRefresh();
    bool judgeBuild(); // once
    bool judgeTime(uint32_t now) const { return !TimeHasSet() || (startUSec <= now && now <= endUSec); }
    bool judgeLevel() const;

    std::optional<bool> isForBuild_;
    uint32_t prevCheckTime_ = 0;
};

} // namespace game
