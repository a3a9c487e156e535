#pragma once

#include <string>

#include "client/ui/windows/Parts.h"

namespace game {

class MonsterInfo;
class SummonEffect;

// Presents a new creature. Players see all of it before a tap closes the window:
//
//     WindowManager::open<SummonWindow>()->Set(info);
class SummonWindow : public WidgetWindow {
public:
    std::string resPath = "effect/summonEff"; // the stage, which stands in the scene
    Ref<SceneObject> msg;                     // that a tap closes it
    Ref<SceneObject> bg;                      // takes the tap

    void Set(const MonsterInfo& monsterInfo);
    void OnClick();

    bool shouldBeOnCloseBtnList() const override { return true; }
    void Show(bool show) override;
    bool Close() override; // not before all has been seen
    void onCreate() override;
    COMPONENT

private:
    void onPlayed();

    Ref<SummonEffect> summonEff_; // made when it is first needed
    bool playing_ = false;
};

} // namespace game
