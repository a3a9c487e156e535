#pragma once

#include <cstdint>

#include "client/net/Network.h"
#include "client/widgets/popups/PopUpBase.h"
#include "engine/ui/Label.h"

namespace game {

class SfxHandle;

// The hero has fallen. It is there until he lives again, whoever has revived him.
class RevivePopUp : public PopUpBase, public Network::IReceiveFilter {
public:
    Ref<Label> formatter; // how many seconds are left

    virtual void Show();
    void SetRemainTime(int32_t sec); // after so many seconds he is revived by himself
    virtual void OnRevive();         // where the server wants it

    void DoClose() override;
    void OnMsg(const NetMsgResult& message) override;
    void onEnable() override;
    void onFrame() override;
    void onDisable() override;
    COMPONENT

protected:
    virtual void reviveByItself() { OnRevive(); }
    virtual void showRemainTime(int32_t sec);
    virtual void onUnanswered(); // the server has refused, or said nothing for some seconds: ask again

    void ask(bool crystalRevive);
    bool waitReviveReponse() const { return patience_ > 0; } // nothing else may be asked meanwhile
    void stopCountdown() { countdown_.stop(); }

private:
    Routine countDown(int32_t sec);

    Ref<SfxHandle> dieLoopSfx_;
    Running countdown_;
    int32_t countFrom_ = 0; // seconds; 0: nothing happens by itself
    float patience_ = 0;    // seconds for which it still waits for an answer
};

// For battles where nobody chooses where he lives again: the hero is back after a moment.
class DiePopUp : public RevivePopUp {
public:
    void Show() override;
    COMPONENT
};

} // namespace game
