#pragma once

#include <string>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "core/text/LanguageType.h"

namespace game {

// Lets the operators reach the player's device while the game does not run, as long as he wants that: all
// devices, and those of his language.
class NotificationSystem : public ModuleBase<NotificationSystem> {
public:
    // The name by which the operators reach this device. Empty when it cannot be reached.
    static std::string getPushToken();
    static void optionControl(bool useNotification); // what the player wants

    Routine DoInit(TaskToken) override;
    Routine ReInit() override;
    void DoRelease() override {}

private:
    void SetOption(bool useNotification);
    void ChangeLang(LanguageType language);
    void OnTokenReceived(const std::string& token);

    void begin();
    Routine ChangeTopics();
    Routine processGetToken();

    bool prevOption_ = false;
    LanguageType prevLang_ = LanguageType::None;
    std::string curPushToken_;
    Running work_; // with the service: the last wish counts
};

} // namespace game
