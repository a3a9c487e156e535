#pragma once

#include "client/hud/popups/deaths/RevivePopUp.h"
#include "engine/ui/Button.h"

namespace game {

class MessageWindow;
class Monster;

// The player chooses where his hero lives again. Fields and dungeons offer different places.
class ReviveChoicePopUp : public RevivePopUp {
public:
    Ref<Button> btnStartRevive;     // where one arrives in the field
    Ref<Button> btnImmediateRevive; // where he lies, for crystals
    Ref<Label> reviveCostUI;
    Ref<Button> btnReviveInField;          // out of the dungeon
    Ref<Button> btnReviveRecommendedField; // in another field, when this one is too hard for him

    void Show() override;
    void OnRevive() override;
    void onCreate() override;
    void onDisable() override;
    COMPONENT

protected:
    virtual bool mayReviveImmediately() const { return true; }
    virtual void OnReviveAndMoveRecommendedField();
    void reviveByItself() override;
    void showRemainTime(int32_t sec) override;
    void onUnanswered() override;

private:
    void processImmediateRevive();
    void onPaid();

    Ref<MessageWindow> question_;  // about the price, or none
    bool immediateRevive_ = false; // he has paid for it
    bool killedByPlayer_ = false;  // this time, however often he is asked
    bool goRecommendedField_ = false;
};

// In the dungeon of a quest: it has also failed when somebody fell whom the hero protects.
class DieQuestDungeonPopUp : public ReviveChoicePopUp {
public:
    Ref<Label> NPC_dead, PC_dead;

    using ReviveChoicePopUp::Show;
    void Show(Monster& deadMonster);
    COMPONENT
};

} // namespace game
