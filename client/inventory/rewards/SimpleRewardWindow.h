#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "client/ui/windows/Parts.h"
#include "core/text/Format.h"

namespace game {

class RewardInfo;

// Shows a reward under a text of the game until the player has seen it:
//
//     auto* const window = WindowManager::get<SimpleRewardWindow>(true);
//     window->Show(reply.reward, "randompick", "rewardtitle", {}, true, {3});
//
// One without anything to show closes at once, and nobody is called.
class SimpleRewardWindow : public ModalWindow {
public:
    Ref<SmartGrid> smartGrid;
    Ref<Button> btnConfirm, backgroundButton;
    Ref<Label> title;

    void Show(std::shared_ptr<RewardInfo> info, const std::string& category, const std::string& key,
              std::function<void()> confirmCallback, bool show, const std::vector<FormatArg>& params = {});

    void Show(bool show) override;
    bool Close() override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    std::shared_ptr<RewardInfo> reward_;
    std::function<void()> confirmCallback_; // may be empty; once, however the player closes it
};

} // namespace game
